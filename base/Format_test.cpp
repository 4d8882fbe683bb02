/*
 * Checks placeholders, enumeration names, padding and the braces that stay in the text.
 */
#include "base/Format.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

TEST(FormatTest, PutsArgumentsInTheirPlaces) {
  EXPECT_EQ(Format("{1} of {0}, {1}", 2.5, "{0}"), "{0} of 2.5, {0}");
  // An absent text leaves nothing between its two blanks.
  EXPECT_EQ(Format("{0} {1} {2}", true, Text(), std::uint64_t(-1)), "True  18446744073709551615");
  EXPECT_EQ(Format("{{0}} {{{0}}}", 5), "{0} {5}");
}

enum class Tide : std::int32_t { Low, High };
BOOST_DESCRIBE_ENUM(Tide, Low, High)

TEST(FormatTest, NamesMembersOfDescribedEnumerations) {
  // Tide(7) has no described name, so its place stays empty.
  EXPECT_EQ(Format("{0}, {1}", Tide::High, Tide(7)), "High, ");
}

TEST(FormatTest, PadsByCharacters) {
  // The euro sign takes three bytes but counts as one character; a width of 1 cuts nothing.
  EXPECT_EQ(Format("[{0,4}][{0,-4}][{0,1}]", "\u20AC5"), "[  \u20AC5][\u20AC5  ][\u20AC5]");
}

TEST(FormatTest, LeavesWhatIsNoPlaceholder) {
  for (const std::string_view text : {"{7}", "{", "}", "{x}", "{}", "{-1}", "{0:N0}", "{0,}",
                                      "{0,2000000000}", "{\"a\":{\"b\":1} }", "{99999999999999999999}"}) {
    // Each text has a bad index, a bad width or no closed placeholder, so it comes back unchanged.
    EXPECT_EQ(Format(text, 5), text);
  }
}

}  // namespace
}  // namespace Veltro
