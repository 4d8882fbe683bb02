/*
 * Checks the link finder with a table of short notices and with very long ones. LinksOf turns the
 * found links into one string, so that a case needs one comparison, and on the way checks that
 * HasHyperlink agrees with the list.
 */
#include "bridges/notices/HyperlinkUtil.h"

#include <gtest/gtest.h>

#include "base/Format.h"

namespace Veltro {
namespace {

// Each link as "text>address", and where its text begins and its address ends.
std::string LinksOf(const Text& text) {
  std::string links;
  for (const auto& link : HyperlinkUtil::GetHyperlinks(text)) {
    links +=
        Format("{0}>{1} {2}-{3};", link.Text, link.Link, link.TextStartIndex, link.EndOfHyperlinkIndex());
  }
  EXPECT_EQ(HyperlinkUtil::HasHyperlink(text), !links.empty());
  return links;
}

TEST(HyperlinkUtilTest, FindsWebAddressesBehindBrackets) {
  // In the third case é takes one unit and the emoji two, so the bracket is at 3 and the text
  // begins at 4. The address begins at 7 and its eight units end at 15.
  const std::pair<Text, const char*> cases[] = {
      {{}, ""},
      {"Read [the terms] (https://a.b/c?d=1) and [more](http://e)",
       "the terms>https://a.b/c?d=1 6-35;more>http://e 42-56;"},
      {"é😀[é](http://é)é", "é>http://é 4-15;"},  // places count UTF-16 units
      {"[](http://a)", ">http://a 1-11;"},
      {"[a]\n\u00A0(http://a(b)c)", "a>http://a(b 1-16;"},
      {"[a][b [c](http://d)", "b [c>http://d 4-18;"},
      {"[a]: (http://b) [c](ftp://d) [e]http://f [g](http:/h) [i](HTTP://j) [k](https", ""},
      {"[a](http://b", ""},
      {"[a", ""},
      {"]", ""},
  };
  // Several cases expect the same empty string, so a failure prints its notice to tell them apart.
  for (const auto& [text, links] : cases) EXPECT_EQ(LinksOf(text), links) << text.value_or("none");
}

TEST(HyperlinkUtilTest, ALongNoticeIsReadToItsEnd) {
  const std::size_t length = 1 << 20;
  EXPECT_EQ(HyperlinkUtil::GetHyperlinks("[" + std::string(length, 'a') + "](http://b)").size(), 1);
  // Each part stops the search at a different step. With "[]" there are 524,288 pairs in the text,
  // and a search that read the rest again for each would hardly end.
  for (const char* part : {"[", "[]", "[](http", "[](http://"}) {
    std::string text;
    while (text.size() < length) text += part;
    EXPECT_FALSE(HyperlinkUtil::HasHyperlink(text)) << part;
  }
}

}  // namespace
}  // namespace Veltro
