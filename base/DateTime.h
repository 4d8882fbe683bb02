#pragma once

#include <algorithm>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Veltro {

// A length of time in ticks of 100 ns.
class TimeSpan {
 public:
  static constexpr std::int64_t TicksPerMillisecond = 10'000;
  static constexpr std::int64_t TicksPerSecond = 10'000'000;

  constexpr TimeSpan() = default;
  static constexpr TimeSpan FromTicks(std::int64_t ticks) { return TimeSpan(ticks); }
  static constexpr TimeSpan FromMilliseconds(double value) { return FromSeconds(value / 1e3); }
  static constexpr TimeSpan FromSeconds(double value) { return TimeSpan(Rounded(value * TicksPerSecond)); }
  static constexpr TimeSpan FromMinutes(double value) { return FromSeconds(value * 60); }
  static constexpr TimeSpan FromHours(double value) { return FromSeconds(value * 3600); }
  static constexpr TimeSpan FromDays(double value) { return FromSeconds(value * 86400); }

  constexpr std::int64_t Ticks() const { return ticks_; }
  constexpr double TotalMilliseconds() const { return static_cast<double>(ticks_) / TicksPerMillisecond; }
  constexpr double TotalSeconds() const { return static_cast<double>(ticks_) / TicksPerSecond; }
  constexpr double TotalMinutes() const { return TotalSeconds() / 60; }
  constexpr double TotalHours() const { return TotalSeconds() / 3600; }
  constexpr double TotalDays() const { return TotalSeconds() / 86400; }

  // The parts of "2 days, 03:04:05.006", all negative for a negative length.
  constexpr int Days() const { return static_cast<int>(ticks_ / (86400 * TicksPerSecond)); }
  constexpr int Hours() const { return static_cast<int>(ticks_ / (3600 * TicksPerSecond) % 24); }
  constexpr int Minutes() const { return static_cast<int>(ticks_ / (60 * TicksPerSecond) % 60); }
  constexpr int Seconds() const { return static_cast<int>(ticks_ / TicksPerSecond % 60); }
  constexpr int Milliseconds() const { return static_cast<int>(ticks_ / TicksPerMillisecond % 1000); }

  constexpr TimeSpan operator-() const { return TimeSpan() - *this; }
  constexpr TimeSpan operator+(TimeSpan other) const {
    std::int64_t sum = 0;
    return __builtin_add_overflow(ticks_, other.ticks_, &sum) ? Limit() : TimeSpan(sum);
  }
  constexpr TimeSpan operator-(TimeSpan other) const {
    std::int64_t difference = 0;
    return __builtin_sub_overflow(ticks_, other.ticks_, &difference) ? Limit() : TimeSpan(difference);
  }
  constexpr TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
  constexpr TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }
  constexpr auto operator<=>(const TimeSpan&) const = default;

 private:
  constexpr explicit TimeSpan(std::int64_t ticks) : ticks_(ticks) {}
  // Lengths beyond the 64 bits end at their limits: backends send them.
  constexpr TimeSpan Limit() const { return TimeSpan(ticks_ < 0 ? INT64_MIN : INT64_MAX); }
  static constexpr std::int64_t Rounded(double ticks) {
    if (ticks >= 9.2233720368547748e18) return INT64_MAX;
    if (ticks <= -9.2233720368547748e18) return INT64_MIN;
    return static_cast<std::int64_t>(ticks + (ticks < 0 ? -0.5 : 0.5));
  }

  std::int64_t ticks_ = 0;
};

// A point in time of the years 1 to 9999, counted in ticks of 100 ns from their start. Sums end at their
// limits, so the smallest date stays the smallest in every zone. It is UTC; whatever holds the device's local
// time instead says so where it is declared.
class DateTime {
 public:
  constexpr DateTime() = default;
  static constexpr DateTime FromTicks(std::int64_t ticks) { return DateTime(ticks); }
  static constexpr DateTime FromUnixSeconds(std::int64_t seconds) {
    constexpr std::int64_t limit = INT64_MAX / TimeSpan::TicksPerSecond;
    const std::int64_t within = std::clamp(seconds, -limit, limit);
    return DateTime(UnixEpochTicks) + TimeSpan::FromTicks(within * TimeSpan::TicksPerSecond);
  }
  static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

  // "2021-03-04", "2021-03-04 05:06:07Z", "20210304T050607,123+02", and the like; with an offset the result
  // is UTC. None when the text is anything else or names a day that doesn't exist.
  static std::optional<DateTime> Parse(std::string_view text, bool* hasOffset = nullptr);

  constexpr std::int64_t Ticks() const { return ticks_; }
  constexpr std::int64_t UnixSeconds() const {
    const std::int64_t ticks = (*this - DateTime(UnixEpochTicks)).Ticks();
    return ticks / TimeSpan::TicksPerSecond - (ticks % TimeSpan::TicksPerSecond < 0);
  }

  int Year() const;
  int Month() const;
  int Day() const;
  int DayOfWeek() const;  // 0 is Sunday
  constexpr TimeSpan TimeOfDay() const { return TimeSpan::FromTicks(ticks_ % TicksPerDay); }
  constexpr DateTime Date() const { return DateTime(ticks_ - ticks_ % TicksPerDay); }

  std::string UniversalText() const;  // "2021-03-04 05:06:07Z"
  std::string GeneralText() const;    // "03/04/2021 05:06:07", whatever the language
  std::string TimeText() const;       // "05:06:07"

  constexpr DateTime operator+(TimeSpan span) const { return DateTime((SinceYearOne() + span).Ticks()); }
  constexpr DateTime operator-(TimeSpan span) const { return DateTime((SinceYearOne() - span).Ticks()); }
  constexpr TimeSpan operator-(DateTime other) const { return SinceYearOne() - other.SinceYearOne(); }
  constexpr auto operator<=>(const DateTime&) const = default;

 private:
  static constexpr std::int64_t TicksPerDay = 86400 * TimeSpan::TicksPerSecond;
  static constexpr std::int64_t UnixEpochTicks = 719'162 * TicksPerDay;
  static constexpr std::int64_t LastTick = 3'652'059 * TicksPerDay - 1;

  constexpr explicit DateTime(std::int64_t ticks) : ticks_(std::clamp<std::int64_t>(ticks, 0, LastTick)) {}
  constexpr TimeSpan SinceYearOne() const { return TimeSpan::FromTicks(ticks_); }

  std::int64_t ticks_ = 0;
};

}  // namespace Veltro
