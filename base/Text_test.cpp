/*
 * Pins down the edge cases of the text functions and of WireNames: empty parts, broken characters,
 * numbers at the limits of their types and spellings that aren't known. Most tests compare literal
 * inputs with literal results; the one for writing numbers also reads each text back. The tests
 * share no state and can run in any order.
 */
#include "base/Text.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <limits>

#include "base/WireNames.h"

namespace Veltro {
namespace {

TEST(TextTest, TakesTextsApartAndJoinsThem) {
  EXPECT_THAT(Split(",a,,b,", ','), testing::ElementsAre("", "a", "", "b", ""));
  EXPECT_THAT(Split("", ','), testing::ElementsAre(""));
  EXPECT_EQ(Join(std::vector<std::string>{"", "a", ""}, ", "), ", a, ");
  EXPECT_EQ(Trim(" \r\n a b\t"), "a b");
  EXPECT_EQ(Trim(" \t"), "");
  EXPECT_EQ(Replace("aaa", "a", "aa"), "aaaaaa");
  EXPECT_EQ(Replace("abc", "", "x"), "abc");
}

TEST(TextTest, ChangesTheCaseOfLatinLettersOnly) {
  EXPECT_EQ(ToLower("[AZ] \u00C4"), "[az] \u00C4");
  EXPECT_EQ(ToUpper("{az} \u00E4"), "{AZ} \u00E4");
  EXPECT_TRUE(EqualsIgnoringCase("Content-Type", "content-type"));
  // "@" and "`" are 32 apart, just like a capital and its small letter, but they lie right before
  // the letters and must stay different.
  EXPECT_FALSE(EqualsIgnoringCase("@", "`"));
}

TEST(TextTest, ReplacesEachBrokenPartOfAUtf8TextOnce) {
  // The number of U+FFFD follows from where decoding stops. 0xED allows no second byte above 0x9F,
  // so ED A0 80 breaks after its first byte, and the other two, which can't begin a character, are
  // replaced singly. F0 9F 8E is a valid beginning and counts once. Its literal ends before the
  // "a" because \x8Ea would be read as one longer hex number.
  const struct {
    std::string_view text;
    std::u16string_view units;
  } rows[] = {
      {"a\u00E9\u20AC\U0001F3B0", u"a\u00E9\u20AC\U0001F3B0"},
      {"\xF4\x8F\xBF\xBF", u"\U0010FFFF"},
      {"\xC0\x80", u"\uFFFD\uFFFD"},            // a zero in two bytes
      {"\xED\xA0\x80", u"\uFFFD\uFFFD\uFFFD"},  // a surrogate
      {"\xF4\x90\x80\x80", u"\uFFFD\uFFFD\uFFFD\uFFFD"},
      {"\xF0\x9F\x8E"
       "a\xE2\x82",
       u"\uFFFDa\uFFFD"},  // cut characters
  };
  for (const auto& row : rows) EXPECT_EQ(ToUtf16(row.text), row.units);
}

TEST(TextTest, ReplacesHalfCharactersOfAUtf16Text) {
  EXPECT_EQ(ToUtf8(u"a\u00E9\u20AC\U0001F3B0\U0010FFFF"), "a\u00E9\u20AC\U0001F3B0\U0010FFFF");
  const char16_t halves[] = {0xD83C, u'a', 0xDFB0, 0xD83C};
  EXPECT_EQ(ToUtf8({halves, 4}), "\uFFFDa\uFFFD\uFFFD");
}

TEST(TextTest, ReadsNumbersAndNothingElse) {
  EXPECT_EQ(ParseInteger("-9223372036854775808"), std::numeric_limits<std::int64_t>::min());
  EXPECT_EQ(ParseInteger<std::int32_t>(" +18\n"), 18);
  // One more than the largest 32-bit value: overflow gives no number rather than a wrapped one.
  EXPECT_EQ(ParseInteger<std::int32_t>("2147483648"), std::nullopt);
  EXPECT_EQ(ParseReal("-1.5e3"), -1500);
  EXPECT_EQ(ParseReal(" +1.5"), 1.5);
  for (const std::string_view text : {"", "+", "+-1", "+ 1", "1 2", "1,5", "0x10", "9223372036854775808"}) {
    EXPECT_FALSE(ParseInteger(text)) << text;
  }
  // "nan" and "inf" get through from_chars and fail only at the test for finite values, while
  // "1e999" is out of range already.
  for (const std::string_view text : {"", "+", "+-1", "1 2", "1,5", "nan", "inf", "1e999"}) {
    EXPECT_FALSE(ParseReal(text)) << text;
  }
}

TEST(TextTest, WritesNumbersThatReadBack) {
  const struct {
    double value;
    std::string_view text;
  } rows[] = {{1, "1"},           {0.1, "0.1"},         {-2.5, "-2.5"},
              {100000, "100000"}, {0.00012, "0.00012"}, {123456789012345, "123456789012345"},
              {1e20, "1e+20"},    {5e-324, "5e-324"},   {1.0 / 3, "0.3333333333333333"}};
  for (const auto& row : rows) {
    EXPECT_EQ(NumberText(row.value), row.text);
    // Compared exactly, as the shortest text must still lead back to the very same double, even
    // for 5e-324, the smallest above zero.
    EXPECT_EQ(ParseReal(row.text), row.value);
  }
}

TEST(TextTest, EscapesForUrls) {
  EXPECT_EQ(EscapeUrl("a b&c=\u00E9+~"), "a%20b%26c%3D%C3%A9%2B~");
  // Small hex digits are read as well, though EscapeUrl writes capitals.
  EXPECT_EQ(UnescapeUrl("a%20b%26c%3d%C3%A9%2B~"), "a b&c=\u00E9+~");
  EXPECT_EQ(UnescapeUrl("100%, a+b, %4, %zz%"), "100%, a+b, %4, %zz%");
}

enum class Link { None, Shop, Web };
// Shop has two rows, of which the first is written. None has no row, so its text is empty.
constexpr auto LinkNames = NamesOf<Link>({{Link::Shop, "shop"}, {Link::Shop, "store"}, {Link::Web, "web"}});

TEST(WireNamesTest, ReadsEverySpellingAndWritesTheFirst) {
  EXPECT_EQ(LinkNames.Create("store"), Link::Shop);
  // The case differs, so nothing is found and Create falls back to member 0, which is None here.
  EXPECT_EQ(LinkNames.Create("Shop"), Link::None);
  EXPECT_EQ(LinkNames.Find("lobby"), std::nullopt);
  EXPECT_EQ(LinkNames.Text(Link::Shop), "shop");
  EXPECT_EQ(LinkNames.Text(Link::None), "");
}

}  // namespace
}  // namespace Veltro
