/*
 * Checks how whole numbers are written with group marks, first in English and then after switching
 * the language, which is shared state that later calls see.
 */
#include "framework/ui/text/GroupedText.h"

#include <gtest/gtest.h>

#include <limits>

namespace Veltro {
namespace {

TEST(GroupedTextTest, GroupsDigitsAsTheLanguageDoes) {
  EXPECT_EQ(GroupedText(0), "0");
  EXPECT_EQ(GroupedText(-999), "-999");
  EXPECT_EQ(GroupedText(-1000), "-1,000");
  // The smallest value has no positive twin in 64 bits, so negating it first would overflow.
  EXPECT_EQ(GroupedText(std::numeric_limits<std::int64_t>::min()), "-9,223,372,036,854,775,808");

  const std::pair<std::string_view, std::string_view> languages[] = {
      {"de", "1.234.567"},    {"fr", "1\u202F234\u202F567"}, {"en-us", "1,234,567"},
      {"pt-br", "1.234.567"}, {"zh-cn", "1,234,567"},        {"nowhere", "1,234,567"}};
  for (const auto& [code, text] : languages) {
    SetNumberLanguage(code);
    EXPECT_EQ(GroupedText(1234567), text) << code;
  }
}

}  // namespace
}  // namespace Veltro
