/*
 * Checks that rounding comes before trimming: 59.9999 turns into "60.00" and then "60".
 */
#include "base/RoundedText.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

TEST(RoundedTextTest, KeepsSoManyDecimals) {
  EXPECT_EQ(RoundedText(59.9999, 2), "60");
  EXPECT_EQ(RoundedText(1234.5, 3), "1234.5");
  EXPECT_EQ(RoundedText(1234.5, 3, 2), "1234.50");
  EXPECT_EQ(RoundedText(100, 0), "100");
  EXPECT_EQ(RoundedText(-0.001, 2), "0");
}

}  // namespace
}  // namespace Veltro
