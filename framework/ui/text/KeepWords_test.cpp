/*
 * Runs tables of input and expected output through the word filter and the description filter.
 */
#include "framework/ui/text/KeepWords.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

TEST(KeepWordsTest, KnowsWordsInEachScript) {
  // With no others, the spaces and the emoji of the third row go, while Latin, Hebrew and Chinese
  // letters stay.
  const struct {
    std::string_view text, others, kept;
  } cases[] = {
      {"Sea-gulls! no. 7_b", "", "Seagullsno7_b"},
      {"Sea-gulls! no. 7", " -", "Sea-gulls no 7"},
      {"Élan \xF0\x9F\x8E\xB0 \xD7\xA9\xD7\x9C\xD7\x95\xD7\x9D \xE6\xB5\xB7", "",
       "Élan\xD7\xA9\xD7\x9C\xD7\x95\xD7\x9D\xE6\xB5\xB7"},
      {"<b>", "", "b"},
      {"", "-", ""},
  };
  for (const auto& each : cases) EXPECT_EQ(KeepWords(each.text, each.others), each.kept);
}

TEST(KeepWordsTest, DescriptionsHaveNoEmptyLines) {
  // The \r of the first row isn't among the allowed marks, so two plain breaks remain and the
  // empty line between them is dropped.
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"Fun (daily)!\r\n\r\nJoin us.", "Fun (daily)\nJoin us."},
      {"\n \n  Spins; wins:\n\t\n", "  Spins; wins:\n"},  // one can go on in the next line
      {"One", "One"},
      {" \n ", ""},
  };
  for (const auto& [text, kept] : cases) EXPECT_EQ(KeepDescription(text), kept);
}

}  // namespace
}  // namespace Veltro
