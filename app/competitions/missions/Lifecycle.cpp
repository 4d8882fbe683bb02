/*
 * Works out where a mission or quest stands, from a requested state or from the clock, and raises
 * Completed on entering that state. The timetable calls RefreshState without a state, so a
 * scheduled refresh goes by the time.
 */
#include "app/competitions/missions/Lifecycle.h"

#include "core/utilities/Given.h"
#include "core/utilities/Time.h"

namespace Veltro::Missions {

Lifecycle::Lifecycle(Ref<ITime> time, Ref<IDeferredCallFactory> calls, GetTime getStartTime,
                     GetTime getEndTime)
    : time_(Given(std::move(time), "time")),
      changes_(time_, Given(std::move(calls), "deferredCallFactory"), [this] { RefreshState(); }),
      getStartTime_(std::move(getStartTime)),
      getEndTime_(std::move(getEndTime)) {
  if (!getStartTime_) throw ArgumentException("Missing: getStartTime");
  if (!getEndTime_) throw ArgumentException("Missing: getEndTime");
}

void Lifecycle::RefreshState(Missions::State requested) {
  const Missions::State now = requested == State::Unknown ? StateByTime() : requested;
  // The new state is stored before the event, so listeners already see it, and repeating Completed
  // raises nothing.
  if (std::exchange(state_, now) != now && IsCompleted()) Completed.Raise();
}

Missions::State Lifecycle::StateByTime() const {
  const DateTime now = time_->Now();
  if (now < StartTime()) return State::Pending;
  if (now < EndTime()) return State::Running;
  // Time alone never completes anything: past the end, Completed stays and all else becomes Ended.
  return IsCompleted() ? State::Completed : State::Ended;
}

}  // namespace Veltro::Missions
