/*
 * Carries work from other threads to the main thread through one queue for the whole process, and
 * runs delayed callbacks as routines on a component that is made on demand. The queue doesn't
 * belong to the component, so its actions outlast a destroyed scheduler and the next one runs
 * them. Actions that wait for the end of a pause are kept in the component and go with it.
 */
#include "games/kit/native/PavexScheduler.h"

#include "base/Classes.h"
#include "base/ProcessState.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"

namespace Veltro {

DESCRIBE(PavexScheduler, (Lumen::Component), ())

namespace {

Lumen::Handle<PavexScheduler> scheduler;

// Never destroyed, since engines call while the process ends.
ActionQueue& MainThreadActions() {
  static auto& actions = *new ActionQueue;
  return actions;
}

const ProcessState freshPavexScheduler([] { MainThreadActions().Clear(); });

// Takes both by value, because the routine goes on after its caller has returned and references
// would dangle.
Lumen::Routine CallAfter(Lumen::Wait wait, std::function<void()> callback) {
  co_yield wait;
  callback();
}

}  // namespace

Lumen::Handle<PavexScheduler> PavexScheduler::Instance() {
  // The handle turns false once its object is destroyed, so the next call makes a new one.
  if (!scheduler) scheduler = Lumen::Object::Make("PavexScheduler")->Add<PavexScheduler>();
  return scheduler;
}

void PavexScheduler::ScheduleActionOnMainThread(std::function<void()> action) {
  if (Lumen::World::OnMainThread()) return action();
  MainThreadActions().Add(std::move(action));
}

void PavexScheduler::ScheduleActionForAfterUnpaused(std::function<void()> action) {
  Instance()->afterUnpaused_.Add(std::move(action));
}

void PavexScheduler::EachFrame() {
  // The count is fixed before the loop, so what an action adds waits for the next frame: with 2
  // waiting and 1 added meanwhile, 2 run now.
  for (std::size_t count = MainThreadActions().Size(); count > 0; --count) {
    if (const auto action = MainThreadActions().Take()) action();
  }
}

void PavexScheduler::WhenPaused(bool paused) {
  if (paused) return;
  if (const auto action = afterUnpaused_.Take()) action();
}

Lumen::RoutineHandle PavexScheduler::AfterFrame(std::function<void()> callback) {
  return Immediately(CallAfter(Lumen::EndOfFrame{}, std::move(callback)));
}
Lumen::RoutineHandle PavexScheduler::AfterSeconds(double delay, std::function<void()> callback) {
  return Immediately(CallAfter(Lumen::Seconds{delay}, std::move(callback)));
}
Lumen::RoutineHandle PavexScheduler::NextFrame(std::function<void()> callback) {
  return Immediately(CallAfter(Lumen::NextFrame{}, std::move(callback)));
}

Lumen::RoutineHandle PavexScheduler::Immediately(Lumen::Routine routine) {
  return Instance()->StartRoutine(std::move(routine));
}
void PavexScheduler::Stop(const Lumen::RoutineHandle& routine) { Instance()->StopRoutine(routine); }

}  // namespace Veltro
