/*
 * Checks that 59.9 seconds count as 59, not 60, and that 125 hours aren't cut to a day.
 */
#include "framework/ui/text/CountdownText.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

TEST(CountdownTextTest, CountsDaysAsHours) {
  EXPECT_EQ(CountdownText(TimeSpan::FromSeconds(59.9)), "00:00:59");
  EXPECT_EQ(CountdownText(TimeSpan::FromSeconds(125 * 3600 + 3 * 60 + 9)), "125:03:09");
}

}  // namespace
}  // namespace Veltro
