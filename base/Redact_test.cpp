/*
 * Runs Redact over queries, JSON, headers and log lines and compares the whole result, so that too
 * much blanking fails as well as too little. Secrets are found either by the name before them or
 * because KeepSecret was given them. What KeepSecret remembers is state of the process and stays
 * until ResetForTests clears it.
 */
#include "base/Redact.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

TEST(RedactTest, BlanksSecretsAndLeavesTheRest) {
  // In nested JSON the backslashes decide where a value ends. The one of "apiToken" opens with one
  // backslash, so a quote behind three belongs to it (3 % 4 is 3), and one behind five closes it
  // (5 % 4 is 1). A value without quotes takes over those of its name, which keeps the JSON valid:
  // 12345 becomes "***" in quotes.
  const struct {
    std::string_view text, redacted;
  } rows[] = {
      // queries and forms
      {"GET https://a.b:80/c?api_token=abc&x=1", "GET https://a.b:80/c?api_token=***&x=1"},
      {"x=1&fb_access_token=a%26b%3D&sessionId=9|z", "x=1&fb_access_token=***&sessionId=***"},
      {"api_token=&x=1, token = abc!", "api_token=&x=1, token = ***"},
      {"{session_id=abc, Authorization=Bearer abc, x=1}", "{session_id=***, Authorization=***, x=1}"},
      {"u=https%3A%2F%2Fa.b%3Fapi_token%3Dabc%26x%3D1&y=2",
       "u=https%3A%2F%2Fa.b%3Fapi_token%3D***%26x%3D1&y=2"},
      {"d=%7B%22signature%22%3A+%22a%2Fb%22%2C%22x%22%3A1%7D",
       "d=%7B%22signature%22%3A+%22***%22%2C%22x%22%3A1%7D"},
      // JSON, also inside other JSON
      {R"({"api_token":"abc","x":1})", R"({"api_token":"***","x":1})"},
      {R"({"password" : "a\"b,c\\","x":"d"})", R"({"password" : "***","x":"d"})"},
      {R"({"token":12345,"x":[1]})", R"({"token":"***","x":[1]})"},
      {R"({"accessToken":{"token":"abc","expires":"2021"}})",
       R"({"accessToken":{"token":"***","expires":"2021"}})"},
      {R"({"Set-Cookie":["a=]; b","c"],"x":1})", R"({"Set-Cookie":"***","x":1})"},
      {R"({"body":"{\"apiToken\":\"a\\\"b\\\\\",\"x\":1}"})", R"({"body":"{\"apiToken\":\"***\",\"x\":1}"})"},
      {R"({"body":"{\"token\":5}","url":"?token=abc"})",
       R"({"body":"{\"token\":\"***\"}","url":"?token=***"})"},
      {R"({"cut":"{\"secret\":\"ab","x":1})", R"({"cut":"{\"secret\":\"***","x":1})"},
      {R"({"api_token"=>"abc", :x=>1})", R"({"api_token"=>"***", :x=>1})"},
      // headers and prose
      {"Authorization: Bearer a.b-c==\r\nHost: a", "Authorization: ***\r\nHost: a"},
      {"cookie: a=b; sid=\"c d\"; e\nHost: a", "cookie: ***\nHost: a"},
      {R"(curl -H "AUTHORIZATION: Basic YWI=" -H 'Cookie: a=b; c' b.c)",
       R"(curl -H "AUTHORIZATION: ***" -H 'Cookie: ***' b.c)"},
      {"Session ID: abc (password: a&b)", "Session ID: *** (password: ***)"},
  };
  for (const auto& row : rows) {
    EXPECT_EQ(Redact(row.text), row.redacted);
    // A second pass must change nothing, since a text may be redacted more than once on its way
    // out.
    EXPECT_EQ(Redact(row.redacted), row.redacted);
  }
}

TEST(RedactTest, BlanksTheSecretsOfThisProcessWhereverTheyStand) {
  // No "=" or ":" stands in this line, so only a kept value can be blanked in it.
  const std::string line = "<p>No player has tok-4711-x, sorry</p>";
  EXPECT_EQ(Redact(line), line);
  KeepSecret("tok-4711-x");
  // Had it been kept, "player" would have become "***er" below.
  KeepSecret("play");  // too short to be one
  KeepSecret("");
  EXPECT_EQ(Redact(line), "<p>No player has ***, sorry</p>");
  // Seven more values of eight digits, just long enough to be kept. The first one is still
  // remembered, as the oldest goes only when there are 64.
  for (const char digit : {'1', '2', '3', '4', '5', '6', '7'}) KeepSecret(std::string(8, digit));
  EXPECT_EQ(Redact(line + " 77777777"), "<p>No player has ***, sorry</p> ***");
}

TEST(RedactTest, KnowsWhatTheBackendCallsItsSecrets) {
  // Only the end of a name has to match, and underscores are skipped: "teak_secret" ends in
  // "secret", "receipt_data" in "receiptdata".
  for (const std::string key : {"api_token", "token", "session_token", "teak_secret", "api_key",
                                "developer_key", "game_signature", "receipt_data", "receipt_signature"}) {
    EXPECT_EQ(Redact(key + "=abc&x=1"), key + "=***&x=1");
    EXPECT_EQ(Redact("{\"" + key + "\": \"abc\", \"x\": 1}"), "{\"" + key + "\": \"***\", \"x\": 1}");
  }
}

TEST(RedactTest, LeavesLinesWithoutSecrets) {
  // Each line comes close to a secret: "tokens" and "token_type" end differently, "secret" is a
  // value there, "::" marks a qualified name, and null, True or nothing at all is not worth
  // hiding.
  for (const std::string_view line : {
           "",
           "[01:15][W][FayeClient] Connection lost: 3 of 5, x=1",
           R"({"tokens":5,"token_type":"gold","substatus":"secret","api_token":null})",
           "Norvik::Token::Create failed",
           "No session token yet",
           "HasInstallCookie: True, x=1",
           "secret=",
           "100%: \"",
       }) {
    EXPECT_EQ(Redact(line), line);
  }
}

}  // namespace
}  // namespace Veltro
