#pragma once

#include "framework/app/watchers/WatcherBehaviour.h"

namespace Veltro {

class IStateMachine;
class TransitionInfo;

// A web page lies above all screens, so it opens only while the player is still on the one where she has
// asked for it, and closes when the screens begin anew.
class WebPageWatcher final : public WatcherBehaviour {
 public:
  Lumen::Handle<IStateMachine> StateMachine;

 private:
  void Initialize() override;
  void Dispose() override;

  void WhenTransitionStarted(const Ref<TransitionInfo>& transition);
  void WhenStopped(IStateMachine& machine);
};

}  // namespace Veltro
