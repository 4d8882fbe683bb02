#include "debug/engineclient/NumberConversionTest.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

TEST(NumberConversionTestTest, ParsesByHand) {
  const std::pair<const char*, float> cases[] = {
      {"0", 0},       {"-60", -60},     {"0.871999979019165", .872f},
      {"12.5", 12.5}, {"1.2.5", 1.25f}, {"1e5", 0},
      {"5-", 0},      {"--5", 0},       {"", 0}};
  for (const auto& [text, value] : cases) {
    EXPECT_FLOAT_EQ(NumberConversionTest::ParseFloat(text), value) << text;
  }
  EXPECT_EQ(NumberConversionTest::ParseInteger("-1023354521"), -1023354521);
}

}  // namespace
}  // namespace Veltro
