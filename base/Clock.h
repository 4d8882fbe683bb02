#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <mutex>

#include "base/DateTime.h"

namespace Veltro {

// The only source of time. The real one runs on the system; tests put others in its place.
class Clock {
 public:
  using TimerId = std::uint64_t;

  static Clock& Current();

  virtual ~Clock() = default;

  virtual DateTime UtcNow() = 0;
  virtual TimeSpan UtcOffset(DateTime utc) = 0;  // of the device's zone at that time
  DateTime LocalNow() {
    const DateTime now = UtcNow();
    return now + UtcOffset(now);
  }
  DateTime ToUtc(DateTime local) { return local - UtcOffset(local - UtcOffset(local)); }

  // Never jumps, unlike the wall clock.
  virtual TimeSpan Steady() = 0;
  virtual void Sleep(TimeSpan length) = 0;

  // Calls back once, on a thread of the clock's. The callback must not throw. A callback that is already
  // under way isn't held back by StopTimer.
  virtual TimerId StartTimer(TimeSpan delay, std::function<void()> due) = 0;
  virtual void StopTimer(TimerId timer) = 0;
};

// Puts a clock in the place of the one before, for as long as this object lives. It's that clock's last
// member, since other threads ask for the time at once.
class ClockInPlace {
 public:
  explicit ClockInPlace(Clock& clock);
  ClockInPlace(const ClockInPlace&) = delete;
  ClockInPlace& operator=(const ClockInPlace&) = delete;
  ~ClockInPlace();

  Clock& Before() const { return before_; }

 private:
  Clock& before_;
};

// Stands still until it is told to move. It starts at 2020-01-01 00:00:00 UTC, in a zone without an offset.
class TestClock final : public Clock {
 public:
  // Moves wall clock and steady clock, and stops at each timer on the way. The callbacks run on another
  // thread, like those of the real clock, one at a time; this call returns when they have. A timer without
  // delay waits for the next call too, be it one of no length.
  void Advance(TimeSpan length);
  // The wall clock alone jumps, as when somebody sets the device's time.
  void SetUtcNow(DateTime now);
  void SetUtcOffset(TimeSpan offset);

  DateTime UtcNow() override;
  TimeSpan UtcOffset(DateTime utc) override;
  TimeSpan Steady() override;
  void Sleep(TimeSpan length) override { Advance(length); }
  TimerId StartTimer(TimeSpan delay, std::function<void()> due) override;
  void StopTimer(TimerId timer) override;

 private:
  struct Timer {
    TimerId id;
    std::function<void()> due;
  };

  using Timers = std::multimap<TimeSpan, Timer>;

  // Moves no further than to the end, and takes the timer out if there is one by then.
  Timers::node_type MoveToNextTimer(TimeSpan end);

  std::mutex mutex_;
  DateTime now_ = DateTime::Of(2020, 1, 1);
  TimeSpan offset_;
  TimeSpan steady_;
  Timers timers_;
  const ClockInPlace place_{*this};
};

}  // namespace Veltro
