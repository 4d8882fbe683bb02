#include "core/utilities/StringExtensions.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Exception.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(StringExtensionsTest, FragmentsAreCountedInUtf16) {
  using StringExtensions::SplitIntoFragments;
  EXPECT_THAT(SplitIntoFragments("", 3), IsEmpty());
  EXPECT_THAT(SplitIntoFragments("äöüß", 3), ElementsAre("äöü", "ß"));
  EXPECT_THAT(SplitIntoFragments("ab🍒c", 3), ElementsAre("ab", "🍒c"));
  EXPECT_EQ(SplitIntoFragments(std::string(1801, 'x'), 900).size(), 3);
  EXPECT_THROW(SplitIntoFragments("a", 0), ArgumentException);
}

}  // namespace
}  // namespace Veltro
