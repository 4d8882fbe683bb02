/*
 * Checks how variables are spelled and where each method puts them. One table expects the same
 * text from the query and from the encoded form; another sends requests to a local server and
 * compares what arrived. A test clock stands in for the real one, so the number added against
 * caching is known beforehand.
 */
#include "backend/transport/UrlVariables.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/transport/WWWFormBuilder.h"
#include "base/Clock.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

TEST(UrlVariablesTest, TravelInQueriesAndForms) {
  // The absent "c" leaves nothing behind, and "ü" becomes its UTF-8 bytes C3 and BC. In the map
  // the entry "none" is dropped, while "e" stays with an empty text.
  const struct {
    UrlVariables variables;
    std::string text;
  } cases[] = {
      {{}, ""},
      {UrlVariables().Add("a", "x y&ü").Add("b", MakeList<std::int64_t>({1, 2})).Add("c", Text()),
       "a=x%20y%26%C3%BC&b=1&b=2"},
      {UrlVariables().Add("a", 1).Add("b", 2).Add("a", 3), "a=3&b=2"},
      {UrlVariables().Add("on", true).Add("amount", 4.99f).Add("large", std::int64_t{1} << 40),
       "on=true&amount=4.99&large=1099511627776"},
      {UrlVariables().Add("m", TextMap::Of({{"k", "v"}, {"none", {}}, {"e", ""}})).Add("empty", ""),
       "m%5Bk%5D=v&m%5Be%5D=&empty="},
      {UrlVariables().Add("l", MakeList<std::string>({"x", ""})).Add("none", List<std::string>()), "l=x&l="},
  };
  for (const auto& [variables, text] : cases) {
    EXPECT_EQ(variables.ToString(), text);
    // A builder keeps all that it was given, so each case needs a new one.
    WWWFormBuilder form;
    EXPECT_EQ(variables.ToWWWForm(&form).Encode().Body, text);
  }
  EXPECT_THROW(UrlVariables().ToWWWForm(nullptr), ArgumentException);
}

TEST(UrlVariablesTest, AreReadInTheirOwnType) {
  const UrlVariables variables = UrlVariables().Add("id", 7);
  EXPECT_EQ(variables.Get<std::int32_t>("id"), 7);
  EXPECT_EQ(variables.Get<std::int32_t>("other"), 0);
  // A plain 7 is stored as std::int32_t, and no conversion is tried when another type is asked
  // for.
  EXPECT_THROW(variables.Get<Text>("id"), InvalidOperationException);
}

struct Json : HttpJsonRequest {
  std::string GetData() override { return R"({"a":1})"; }
};

TEST(HttpRequestTest, TheMethodSaysWhereTheVariablesGo) {
  const TestClock clock;
  Server server;
  server.Serve("/p", [](const ServerRequest&) { return ServerAnswer{.Body = "fine"}; });
  // From 1601 to 2020 there are 153036 days of 86400 seconds, each with 10000000 ticks: together
  // 132223104000000000.
  const std::string random = "_random_=132223104000000000";  // 2020, counted from 1601
  // With noCache the random value follows "v", in the query for GET and in the body for POST.
  // DELETE and the JSON requests go without it.
  const struct {
    std::string method, target, received, body;
    bool noCache = false;
    bool isJson = false;
  } cases[] = {
      {"GET", "/p", "/p?v=2", ""},
      {"GET", "/p?k=1", "/p?k=1&v=2", ""},
      {"GET", "/p", "/p?v=2&" + random, "", true},
      {"POST", "/p", "/p", "v=2"},
      {"POST", "/p", "/p", "v=2&" + random, true},
      {"CREATE", "/p", "/p", "v=2"},
      {"PUT", "/p", "/p", "v=2"},
      {"DELETE", "/p", "/p", "", true},
      {"POST", "/p", "/p", R"({"a":1})", true, true},
      {"PUT", "/p", "/p", R"({"a":1})", false, true},
  };
  std::size_t count = 0;
  for (const auto& [method, target, received, body, noCache, isJson] : cases) {
    const auto form = MakeRef<HttpFormDataRequest>();
    form->FormData.Add("v", 2);
    // The form is filled in either case but isn't sent for JSON, so "v=2" is missing from those
    // rows.
    const Ref<HttpRequest> request = isJson ? Ref<HttpRequest>(MakeRef<Json>()) : form;
    const auto sent = request->Execute(server.Url(target), method, noCache);
    sent->Finish();
    const ServerRequest arrived = server.Requests("/p", ++count).back();
    EXPECT_EQ(arrived.Method, method);
    EXPECT_EQ(arrived.Target, received);
    EXPECT_EQ(arrived.Body, body);
    // The server answers "fine" to DELETE as well, yet that request keeps no body to read.
    EXPECT_EQ(sent->Body(), method == "DELETE" ? Text() : "fine");
    EXPECT_EQ(arrived.Header("Content-Type") == "application/json", isJson);
  }
  EXPECT_FALSE(Json().Execute(server.Url("/p"), HttpVerbs::Get, false));

  HttpFormDataRequest upload;
  // The length must be given, as the first byte is a zero and would otherwise end the text at
  // once.
  upload.FormData.Add("name", "log").Add("file", Bytes{std::string("\0\xff", 2)});
  upload.Execute(server.Url("/p"), true, false)->Finish();
  const auto fields = server.Requests("/p", ++count).back().Form();
  ASSERT_EQ(fields.size(), 2u);
  EXPECT_EQ(fields[0].Value, "log");
  EXPECT_EQ(fields[1].Value, std::string("\0\xff", 2));
  // No file name was passed, so the field's own name serves as one.
  EXPECT_EQ(fields[1].FileName, "file");
}

}  // namespace
}  // namespace Veltro
