#pragma once

#include <atomic>

#include "base/Clock.h"
#include "base/Event.h"

namespace Veltro {

// The server's time, as far as the device can tell.
class ITime {
 public:
  virtual ~ITime() = default;

  virtual DateTime Now() const = 0;        // UTC
  virtual DateTime LocalTime() const = 0;  // the device's, without the server's offset
  virtual DateTime LocalToday() const = 0;
  virtual TimeSpan GetUtcOffset() const = 0;
  virtual TimeSpan GetTimeOffset(DateTime time) const = 0;  // how far ahead of Now it lies
  virtual void Resync(DateTime serverTime) = 0;
};

class Time : public ITime {
 public:
  Time() : Time(Clock::Current().UtcNow()) {}
  explicit Time(DateTime serverTime) { Resync(serverTime); }

  // After every Resync. Not guarded: a listener's exception leaves Resync.
  Event<> ReferenceTimeUpdated;

  DateTime LastUpdate() const { return lastUpdate_; }
  TimeSpan Offset() const { return offset_; }

  DateTime Now() const override { return Clock::Current().UtcNow() + Offset(); }
  DateTime LocalTime() const override { return Clock::Current().LocalNow(); }
  DateTime LocalToday() const override { return LocalTime().Date(); }
  TimeSpan GetUtcOffset() const override { return Clock::Current().UtcOffset(Clock::Current().UtcNow()); }
  TimeSpan GetTimeOffset(DateTime time) const override { return time - Now(); }
  void Resync(DateTime serverTime) override;

 private:
  // Read from any thread.
  std::atomic<DateTime> lastUpdate_{};
  std::atomic<TimeSpan> offset_{};
};

// Since 1970, with the fraction. A local time counts as if it were UTC.
namespace TimeHelper {

inline double ToUnixTimeSeconds(DateTime time) {
  return (time - DateTime::FromUnixSeconds(0)).TotalSeconds();
}
inline double ToUnixTimeMilliseconds(DateTime time) {
  return (time - DateTime::FromUnixSeconds(0)).TotalMilliseconds();
}

}  // namespace TimeHelper
}  // namespace Veltro
