#pragma once

#include <vector>

#include "core/threads/IDeferredCall.h"
#include "framework/app/watchers/WatcherBehaviour.h"

namespace Veltro {

class IApplicationModel;
class IStateMachine;

// Carries out the restart that the application model asks for: the screens go, the models forget, and the
// screens begin anew. Without a network it waits for a minute at most, since whoever can't be pinged may
// still be there. What is asked for meanwhile is the same restart.
class RestartWatcher : public WatcherBehaviour {
 public:
  std::vector<Lumen::Handle<IStateMachine>> StateMachines;

  void OnStateMachineReset();  // for designers: the same without the screens

 protected:
  void Initialize() override;
  void Dispose() override;

  virtual void Restart();

 private:
  void WhenRequired();
  void WhenReachabilityChanged(bool isReachable);
  void WhenStopped(IStateMachine& machine);
  void StartOver();

  Lumen::Handle<IApplicationModel> application_;
  Ref<IDeferredCall> patience_;
  std::int32_t restartAttempts_ = 0;
  std::size_t runningStateMachines_ = 0;
  bool isRestarting_ = false;
};

}  // namespace Veltro
