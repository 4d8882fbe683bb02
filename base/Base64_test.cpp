/*
 * Checks that decoding gives back what was encoded, skips blanks and line breaks, and refuses
 * malformed text.
 */
#include "base/Base64.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

TEST(Base64Test, ReadsWhatItWritesAndRefusesTheRest) {
  for (const std::string_view bytes : {"", "a", "ab", "abc", "\xff\xfe\x01"}) {
    EXPECT_EQ(FromBase64(ToBase64(bytes)), bytes);
  }
  EXPECT_EQ(FromBase64(" YWJj\r\nZA==\n"), "abcd");
  // Length, place of the padding or alphabet is wrong in each.
  for (const char* text : {"YWJ", "YW=j", "YQ==YWJj", "====", "YW-j"}) EXPECT_FALSE(FromBase64(text)) << text;
}

}  // namespace
}  // namespace Veltro
