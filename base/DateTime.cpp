/*
 * Turns calendar dates and texts into DateTime values and back, leaving the calendar itself to
 * std::chrono. Numbers from callers and from parsed text both go through At, which gives none for
 * an impossible time; Of turns that into an exception, Parse passes it on. Reader marks a missing
 * part with -1, so Parse can read on and let At refuse it. The way back goes over whole Unix
 * seconds to a day.
 */
#include "base/DateTime.h"

#include <chrono>
#include <cstdio>

#include "base/Exception.h"
#include "base/Format.h"

namespace Veltro {
namespace {

using Date = std::chrono::year_month_day;

std::chrono::sys_days DayOf(DateTime time) {
  const std::chrono::sys_seconds seconds(std::chrono::seconds(time.UnixSeconds()));
  // Rounds down, not towards zero, so that times before 1970 stay on their own day: second -1
  // belongs to day -1, 1969-12-31, and not to day 0.
  return std::chrono::floor<std::chrono::days>(seconds);
}

Date DateOf(DateTime time) { return DayOf(time); }

std::optional<DateTime> At(int year, int month, int day, int hour, int minute, int second) {
  const auto within = [](int value, int first, int last) { return value >= first && value <= last; };
  // The ranges come first because std::chrono::month and day hold only small unsigned values, so a
  // -1 from Reader must not get that far.
  if (!within(year, 1, 9999) || !within(month, 1, 12) || !within(day, 1, 31)) return {};
  if (!within(hour, 0, 23) || !within(minute, 0, 59) || !within(second, 0, 59)) return {};
  const Date date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
  // A day up to 31 can still be missing from its month, such as 29 February 1900.
  if (!date.ok()) return {};
  const std::int64_t days = std::chrono::sys_days(date).time_since_epoch().count();
  return DateTime::FromUnixSeconds(days * 86400 + hour * 3600 + minute * 60 + second);
}

// Takes a text apart from its front. A part that isn't there reads as -1.
struct Reader {
  std::string_view rest;

  bool Take(char letter) {
    if (!rest.starts_with(letter)) return false;
    rest.remove_prefix(1);
    return true;
  }

  int TakeNumber(std::size_t digits) {
    if (rest.size() < digits) return -1;
    int number = 0;
    for (const char digit : rest.substr(0, digits)) {
      if (digit < '0' || digit > '9') return -1;
      number = number * 10 + (digit - '0');
    }
    rest.remove_prefix(digits);
    return number;
  }

  // Two digits behind a separator, which the basic form of a date leaves out.
  int TakePart(char separator) {
    Take(separator);
    return TakeNumber(2);
  }

  std::optional<TimeSpan> TakeFraction() {
    std::int64_t ticks = 0;
    std::int64_t worth = TimeSpan::TicksPerSecond;
    int digit = TakeNumber(1);
    if (digit < 0) return {};
    // Each digit is worth a tenth of the one before: ".5" adds 5 * 1,000,000 ticks. From the
    // eighth digit on the worth is 0, so ".123456789" gives 1,234,567 ticks and the rest is read
    // but dropped.
    for (; digit >= 0; digit = TakeNumber(1)) ticks += digit * (worth /= 10);
    return TimeSpan::FromTicks(ticks);
  }

  std::optional<TimeSpan> TakeOffset() {
    if (Take('Z')) return TimeSpan();
    const bool west = Take('-');
    if (!west && !Take('+')) return {};
    const int hours = TakeNumber(2);
    // "+01" may end after its hours, but "+02:" goes on to TakePart, gets -1 and is refused.
    const int minutes = rest.empty() ? 0 : TakePart(':');
    if (hours < 0 || hours > 14 || minutes < 0 || minutes > 59) return {};
    const TimeSpan offset = TimeSpan::FromMinutes(hours * 60 + minutes);
    return west ? -offset : offset;
  }
};

}  // namespace

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
  if (const auto time = At(year, month, day, hour, minute, second)) return *time;
  throw ArgumentException(
      Format("There is no time {0}-{1}-{2} {3}:{4}:{5}", year, month, day, hour, minute, second));
}

std::optional<DateTime> DateTime::Parse(std::string_view text, bool* hasOffset) {
  if (hasOffset) *hasOffset = false;
  Reader reader{text};
  const int year = reader.TakeNumber(4);
  const int month = reader.TakePart('-');
  const int day = reader.TakePart('-');
  if (reader.rest.empty()) return At(year, month, day, 0, 0, 0);

  if (!reader.Take('T') && !reader.Take(' ')) return {};
  const int hour = reader.TakeNumber(2);
  const int minute = reader.TakePart(':');
  // Only peeks: a colon or digit promises seconds, so "05:06:" fails in At, while "05:06+02" goes
  // on to its offset.
  const bool hasSecond = reader.rest.find_first_of(":0123456789") == 0;
  const int second = hasSecond ? reader.TakePart(':') : 0;
  auto time = At(year, month, day, hour, minute, second);
  if (!time) return {};
  if (hasSecond && (reader.Take('.') || reader.Take(','))) {
    const auto fraction = reader.TakeFraction();
    if (!fraction) return {};
    time = *time + *fraction;
  }
  if (reader.rest.empty()) return time;

  reader.Take(' ');
  const auto offset = reader.TakeOffset();
  if (!offset || !reader.rest.empty()) return {};
  if (hasOffset) *hasOffset = true;
  // The offset says how far the written time is ahead of UTC, so it is subtracted: 07:06:07+02:00
  // becomes 05:06:07.
  return *time - *offset;
}

int DateTime::Year() const { return static_cast<int>(DateOf(*this).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(DateOf(*this).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(DateOf(*this).day())); }
int DateTime::DayOfWeek() const { return static_cast<int>(std::chrono::weekday(DayOf(*this)).c_encoding()); }

std::string DateTime::UniversalText() const {
  char date[32];
  std::snprintf(date, sizeof date, "%04d-%02d-%02d ", Year(), Month(), Day());
  return date + TimeText() + "Z";
}

std::string DateTime::GeneralText() const {
  char date[32];
  std::snprintf(date, sizeof date, "%02d/%02d/%04d ", Month(), Day(), Year());
  return date + TimeText();
}

std::string DateTime::TimeText() const {
  // Never negative, as ticks count from year 1; the fraction of a second is cut off, not rounded.
  const TimeSpan time = TimeOfDay();
  char text[32];
  std::snprintf(text, sizeof text, "%02d:%02d:%02d", time.Hours(), time.Minutes(), time.Seconds());
  return text;
}

}  // namespace Veltro
