/*
 * Checks the day on both sides of the device's midnight, in two languages.
 */
#include "framework/ui/text/DayText.h"

#include <gtest/gtest.h>

#include "base/Clock.h"

namespace Veltro {
namespace {

TEST(DayTextTest, TheDayIsTheDevicesOwn) {
  TestClock clock;
  clock.SetUtcOffset(TimeSpan::FromHours(-5));
  // Five hours behind UTC, 05:00 is midnight, and a second earlier it is still February.
  const DateTime midnight = DateTime::Of(2021, 3, 1, 5);
  EXPECT_EQ(DayText(midnight - TimeSpan::FromSeconds(1), "en-us"), "Feb 28, 2021");
  EXPECT_EQ(DayText(midnight, "fr"), "1 mars 2021");
}

}  // namespace
}  // namespace Veltro
