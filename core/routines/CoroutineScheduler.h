#pragma once

#include <functional>
#include <map>
#include <vector>

#include "core/routines/SingletonBehaviour.h"
#include "lumen/scene/Routine.h"

namespace Veltro::Framework {

using Callback = std::function<void()>;

// Runs the routines of one group. It stands on an object of its own.
class CoroutineGroup : public Lumen::Component {
 public:
  // The routine between two calls; stopped before its end, it never makes the second.
  static Lumen::Routine Run(Lumen::Routine routine, Callback onStart, Callback onEnd);
  Lumen::Routine RunCoroutine(Lumen::Routine routine, Callback onStart = {}, Callback onEnd = {});

  // Stops them all. A safe wait calls back after the end of the frame and one frame more, else at once.
  void StopCoroutines(bool safeWait, Callback callback);

  static Lumen::Routine WaitAndCall(Lumen::Wait wait, Callback callback);
  void WaitAndRaiseCallback(Lumen::Wait wait, Callback callback);
};

// Hosts routines in named groups, each of which can be stopped as a whole, with the groups that depend on it.
class CoroutineScheduler : public SingletonBehaviour<CoroutineScheduler> {
 public:
  enum class CoroutineGroupType { InitGroup, DefaultGroup, AppGroup, LobbyGroup, ProtectedGroup, Download };

  // None when the group's component has been destroyed.
  Lumen::Routine RunCoroutine(Lumen::Routine routine, CoroutineGroupType type, Callback onStart = {},
                              Callback onEnd = {});
  void StopCoroutine(const Lumen::Routine& routine, CoroutineGroupType type);

  void KillCoroutineGroup(CoroutineGroupType type, bool safeWait, Callback callback);
  // Also stops its dependents, and calls back after so many frames more.
  void StopAllCoroutineGroup(CoroutineGroupType type, int framesToWait, Callback callback);

  void AddDependency(CoroutineGroupType type, CoroutineGroupType related);
  void RemoveDependency(CoroutineGroupType type, CoroutineGroupType related);
  std::vector<CoroutineGroupType>& GetDependenciesGroup(CoroutineGroupType type) {
    return groupDependencies_[type];
  }

  Lumen::Handle<CoroutineGroup> GetGroup(CoroutineGroupType type);  // made on first use
  void RemoveGroup(CoroutineGroupType type);

  static Lumen::Routine WaitForANumberOfFrames(int frames, Callback callback);
  static Lumen::Routine WaitingSeconds(double seconds, Callback callback);
  static void SafeInvoke(const Callback& callback) {
    if (callback) callback();
  }

 private:
  std::map<CoroutineGroupType, Lumen::Handle<CoroutineGroup>> coroutines_;
  std::map<CoroutineGroupType, std::vector<CoroutineGroupType>> groupDependencies_;
};

}  // namespace Veltro::Framework
