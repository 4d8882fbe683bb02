/*
 * Pins down which answers of a game count as yes, as no or as an error.
 */
#include "games/kit/payloads/PayloadJson.h"

#include <gtest/gtest.h>

#include "base/Format.h"

namespace Veltro {
namespace {

TEST(PayloadJsonTest, UnderstandsAYes) {
  EXPECT_EQ(ToJSon(true), "[true]");
  const std::pair<Text, bool> answers[] = {{{}, false},
                                           {"", false},
                                           {"null", false},
                                           {R"({"r": false})", false},
                                           {R"({"r": true})", true},
                                           {R"({"r": "true"})", true}};
  for (const auto& [answer, yes] : answers) EXPECT_EQ(FromJSonToBool(answer), yes) << ToText(answer);
  // An empty object has no "r" and a bare yes isn't JSON, so both throw instead of counting as a
  // no.
  EXPECT_THROW(FromJSonToBool("{}"), JsonException);
  EXPECT_THROW(FromJSonToBool("yes"), JsonException);
}

}  // namespace
}  // namespace Veltro
