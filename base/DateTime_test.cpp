/*
 * Checks DateTime at its edges: leap years, the seconds before 1970, the clamping at both ends of
 * the range, and the forms of text that Parse takes or refuses. Tables drive the calendar and
 * parsing tests, and a text that fails is printed with its expectation.
 */
#include "base/DateTime.h"

#include <gtest/gtest.h>

#include "base/Exception.h"

namespace Veltro {
namespace {

TEST(DateTimeTest, KnowsTheCalendar) {
  // The rows sit at the edges of the leap rule: 1600 divides by 400 and has a 29 February, 1900
  // doesn't and goes from the 28th to 1 March.
  const struct {
    int year, month, day;
    std::int64_t days;  // since the start of year 1
    int dayOfWeek;
  } rows[] = {{1, 1, 1, 0, 1},          {1600, 2, 29, 584'081, 2}, {1900, 3, 1, 693'654, 4},
              {1970, 1, 1, 719'162, 4}, {2024, 2, 29, 738'944, 4}, {9999, 12, 31, 3'652'058, 5}};
  for (const auto& row : rows) {
    // The last second of the day shows that Date() drops the time and that no part slips into the
    // next day.
    const DateTime date = DateTime::Of(row.year, row.month, row.day, 23, 59, 59);
    EXPECT_EQ(date.Date() - DateTime(), TimeSpan::FromDays(static_cast<double>(row.days)));
    EXPECT_EQ(date.Year(), row.year);
    EXPECT_EQ(date.Month(), row.month);
    EXPECT_EQ(date.Day(), row.day);
    EXPECT_EQ(date.DayOfWeek(), row.dayOfWeek);
  }
  EXPECT_THROW(DateTime::Of(1900, 2, 29), ArgumentException);
  EXPECT_THROW(DateTime::Of(2020, 1, 1, 24), ArgumentException);
}

TEST(DateTimeTest, CountsSecondsDownwardsBefore1970) {
  const DateTime epoch = DateTime::Of(1970, 1, 1);
  // One tick before the epoch divides to 0 seconds with a negative remainder, which takes off one
  // more; a whole second divides to -1 with no remainder.
  EXPECT_EQ((epoch - TimeSpan::FromTicks(1)).UnixSeconds(), -1);
  EXPECT_EQ((epoch - TimeSpan::FromSeconds(1)).UnixSeconds(), -1);
  EXPECT_EQ((epoch - TimeSpan::FromTicks(1)).UniversalText(), "1969-12-31 23:59:59Z");
}

TEST(DateTimeTest, StaysWithinItsLimits) {
  const DateTime milliseconds =
      DateTime::FromUnixSeconds(1'600'000'000'000);  // from a peer that means seconds
  // The sum ends at the last tick of 9999-12-31, which is later than the midnight that Of gives.
  EXPECT_GT(milliseconds, DateTime::Of(9999, 12, 31));
  EXPECT_GT(DateTime::Of(2020, 1, 1) + TimeSpan::FromSeconds(1e30), DateTime::Of(9999, 12, 31));
  EXPECT_EQ(DateTime::FromUnixSeconds(INT64_MIN), DateTime());
  EXPECT_EQ(DateTime() - TimeSpan::FromHours(2), DateTime());
}

TEST(DateTimeTest, ReadsDates) {
  const DateTime time = DateTime::Of(2021, 3, 4, 5, 6, 7);
  const struct {
    std::string_view text;
    DateTime time;
  } rows[] = {
      {"2021-03-04", time.Date()},
      {"2021-03-04 05:06:07Z", time},
      {"2021-03-04T05:06:07", time},
      {"2021-03-04 05:06:07 +0000", time},
      {"2021-03-04T07:06:07+02:00", time},
      {"2021-03-03T21:36:07-0730", time},
      {"2021-03-04T06:06:07+01", time},
      {"20210304", time.Date()},
      {"20210304T050607Z", time},
      {"20210304T060607,5+0100", time + TimeSpan::FromMilliseconds(500)},
      {"2021-03-04T05:06:07.5Z", time + TimeSpan::FromMilliseconds(500)},
      {"2021-03-04T05:06:07.123456789Z", time + TimeSpan::FromTicks(1'234'567)},
      {"2021-03-04T05:06", time - TimeSpan::FromSeconds(7)},
      {"0001-01-01T00:00:00+02:00", DateTime()},
  };
  for (const auto& row : rows) EXPECT_EQ(DateTime::Parse(row.text), row.time) << row.text;

  // "1614834367" reads as year 1614, month 83 and day 43, and "67" is left where a T or a space
  // must stand.
  for (const std::string_view text :
       {"", "2021", "2021-3-4", "2021-02-29", "0000-01-01", "2021-03-04T", "2021-03-04T05",
        "2021-03-04 24:00:00", "2021-03-04T05:06:", "2021-03-04T05:06.5", "2021-03-04T05:06:07.Z",
        "2021-03-04T05:06:07+2", "2021-03-04T05:06:07+02:", "2021-03-04T05:06:07+99:00",
        "2021-03-04T05:06:07Z ", "2021-03-04Z", "1614834367"}) {
    EXPECT_FALSE(DateTime::Parse(text)) << text;
  }
}

}  // namespace
}  // namespace Veltro
