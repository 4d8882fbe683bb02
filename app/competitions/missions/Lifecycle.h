#pragma once

#include "app/competitions/Timetable.h"
#include "base/Event.h"
#include "base/WireNames.h"

namespace Veltro::Missions {

enum class State : std::int32_t { Unknown, Pending, Running, Completed, Ended };

inline constexpr auto StateFactory = NamesOf<State>(
    {{State::Pending, "not_started"}, {State::Running, "in_progress"}, {State::Completed, "completed"}});

// Where a mission or quest stands between its start and its end. Only its owner can complete it.
class Lifecycle final {
 public:
  using GetTime = std::function<DateTime()>;

  Lifecycle(Ref<ITime> time, Ref<IDeferredCallFactory> calls, GetTime getStartTime, GetTime getEndTime);

  Event<> Completed;

  DateTime StartTime() const { return getStartTime_(); }
  DateTime EndTime() const { return getEndTime_(); }
  Missions::State State() const { return state_; }
  bool IsCompleted() const { return state_ == Missions::State::Completed; }

  void RefreshState(Missions::State requested = {});  // without a state it follows from the time
  // Refreshes the state at the start and at the end, as they are now.
  void ScheduleStateChangeEvents() { changes_.Set({StartTime(), EndTime()}); }
  void TeardownStateEvents() { changes_.Clear(); }

 private:
  Missions::State StateByTime() const;

  const Ref<ITime> time_;
  Timetable changes_;
  const GetTime getStartTime_;
  const GetTime getEndTime_;
  Missions::State state_ = Missions::State::Unknown;
};

}  // namespace Veltro::Missions
