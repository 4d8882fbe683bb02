/*
 * Runs routines in groups, with one component per group type on an object under the scheduler's
 * own. RunCoroutine finds or makes the group, which starts a wrapper routine that puts the two
 * callbacks around the given one. Stopping a group ends its routines first and calls back
 * afterwards, at once or through a fresh routine on the same group. Dependencies reach one level:
 * the groups listed for a type are stopped with it, but not those listed for them in turn.
 */
#include "core/routines/CoroutineScheduler.h"

#include <algorithm>

#include "base/Classes.h"
#include "lumen/device/EngineLog.h"

namespace Veltro::Framework {

DESCRIBE(CoroutineGroup, (Lumen::Component), ())
DESCRIBE(CoroutineScheduler, (SingletonBehaviour<CoroutineScheduler>), ())

using Lumen::EndOfFrame;
using Lumen::NextFrame;
using Lumen::Routine;
using Lumen::Seconds;

Routine CoroutineGroup::Run(Routine routine, Callback onStart, Callback onEnd) {
  CoroutineScheduler::SafeInvoke(onStart);
  co_yield routine;
  CoroutineScheduler::SafeInvoke(onEnd);
}

Routine CoroutineGroup::RunCoroutine(Routine routine, Callback onStart, Callback onEnd) {
  return StartRoutine(Run(std::move(routine), std::move(onStart), std::move(onEnd)));
}

void CoroutineGroup::StopCoroutines(bool safeWait, Callback callback) {
  Lumen::EngineLog::Information(">> StopAllCoroutines on groupName " + Owner().Name());
  // Has to come before the wait below, which is itself a routine of this component and would be
  // stopped with the others.
  StopRoutines();
  if (safeWait) {
    WaitAndRaiseCallback(EndOfFrame{}, std::move(callback));
  } else {
    CoroutineScheduler::SafeInvoke(callback);
  }
}

Routine CoroutineGroup::WaitAndCall(Lumen::Wait wait, Callback callback) {
  co_yield wait;
  co_yield NextFrame{};
  CoroutineScheduler::SafeInvoke(callback);
}

void CoroutineGroup::WaitAndRaiseCallback(Lumen::Wait wait, Callback callback) {
  StartRoutine(WaitAndCall(std::move(wait), std::move(callback)));
}

namespace {

// The enum value is the index, so the names must keep the order of the enum: LobbyGroup is 3 and
// picks the fourth. A value past the end makes at() throw.
std::string NameOf(CoroutineScheduler::CoroutineGroupType type) {
  constexpr std::array names{"InitGroup",  "DefaultGroup",   "AppGroup",
                             "LobbyGroup", "ProtectedGroup", "Download"};
  return names.at(static_cast<std::size_t>(type));
}

}  // namespace

Lumen::Handle<CoroutineGroup> CoroutineScheduler::GetGroup(CoroutineGroupType type) {
  const auto known = coroutines_.find(type);
  // An entry is returned even when its component is gone, so callers test the handle. Only
  // RemoveGroup clears the entry and lets the group be made again.
  if (known != coroutines_.end()) return known->second;
  return coroutines_[type] = Lumen::Object::Make(NameOf(type), &Owner())->Add<CoroutineGroup>();
}

Routine CoroutineScheduler::RunCoroutine(Routine routine, CoroutineGroupType type, Callback onStart,
                                         Callback onEnd) {
  const auto group = GetGroup(type);
  return group ? group->RunCoroutine(std::move(routine), std::move(onStart), std::move(onEnd)) : Routine();
}

void CoroutineScheduler::StopCoroutine(const Routine& routine, CoroutineGroupType type) {
  // Looks the group up directly, because GetGroup would make one just to stop nothing in it.
  const auto known = coroutines_.find(type);
  if (known != coroutines_.end() && known->second) known->second->StopRoutine(routine);
}

void CoroutineScheduler::KillCoroutineGroup(CoroutineGroupType type, bool safeWait, Callback callback) {
  Lumen::EngineLog::Information(">> KillCoroutineGroup " + NameOf(type));
  if (const auto group = GetGroup(type)) {
    group->StopCoroutines(safeWait, std::move(callback));
  } else {
    SafeInvoke(callback);
  }
}

void CoroutineScheduler::StopAllCoroutineGroup(CoroutineGroupType type, int framesToWait, Callback callback) {
  // Loops over a copy, so a change to the dependents during the loop cannot invalidate it. They
  // stop without wait or callback; only the main group's end is reported.
  for (const auto dependent : std::vector(GetDependenciesGroup(type)))
    KillCoroutineGroup(dependent, false, {});
  // The safe wait comes first, then the count: with framesToWait 2 that is an end of frame, a next
  // frame and two more ends of frames. The handle covers a scheduler destroyed in the meantime.
  KillCoroutineGroup(type, true, [self = Lumen::Handle(this), framesToWait, callback = std::move(callback)] {
    if (self) self->StartRoutine(WaitForANumberOfFrames(framesToWait, callback));
  });
}

void CoroutineScheduler::AddDependency(CoroutineGroupType type, CoroutineGroupType related) {
  auto& dependents = GetDependenciesGroup(type);
  if (std::ranges::find(dependents, related) == dependents.end()) dependents.push_back(related);
}

void CoroutineScheduler::RemoveDependency(CoroutineGroupType type, CoroutineGroupType related) {
  std::erase(GetDependenciesGroup(type), related);
}

void CoroutineScheduler::RemoveGroup(CoroutineGroupType type) {
  const auto known = coroutines_.find(type);
  if (known == coroutines_.end()) return;
  if (known->second) known->second->Owner().Destroy();
  coroutines_.erase(known);
}

Routine CoroutineScheduler::WaitForANumberOfFrames(int frames, Callback callback) {
  // Zero or fewer frames calls back without any wait.
  for (; frames > 0; --frames) co_yield EndOfFrame{};
  SafeInvoke(callback);
}

Routine CoroutineScheduler::WaitingSeconds(double seconds, Callback callback) {
  if (seconds > 0) co_yield Seconds{seconds};
  // Comes even when seconds is 0 or less, so the callback never runs before the end of a frame.
  co_yield EndOfFrame{};
  SafeInvoke(callback);
}

}  // namespace Veltro::Framework
