/*
 * Sends requests to a test server and checks what comes back through the whole chain of address
 * lookup, connection, JSON reading and promise. ScoreResponse supplies the parser and the
 * validation, and Settled turns either outcome into a text, so that success and failure can be
 * compared alike.
 */
#include "backend/transport/RestConnectionFactory.h"

#include <gtest/gtest.h>

#include "backend/transport/JsonResponse.h"
#include "backend/transport/UrlVariables.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/TestFrames.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

struct Score {
  std::int32_t Points;
};

// Takes {"points":1}; nothing at all counts as 0.
struct ScoreResponse : JsonResponseOf<Ref<Score>> {
  ScoreResponse() {
    Parser = [](const std::optional<JsonValue>& json) -> Ref<Score> {
      // A null result makes Read set IsValid to false; a blank body has no value and skips the
      // check.
      if (json && !json->Has("points")) return nullptr;
      return MakeRef<Score>(json ? (*json)["points"].AsInt() : 0);
    };
  }
  void ValidateJson(const JsonValue& json) override {
    // Comes out with its own message, because ReadJson doesn't wrap what validation throws.
    if (json.Has("error")) throw Http::HttpException(shared_from_this(), json["error"].AsString(), false);
  }
};

class RestConnectionFactoryTest : public testing::Test {
 protected:
  // The points, or why there are none.
  std::string Settled(const Ref<Promise<Ref<ScoreResponse>>>& call) {
    std::string result;
    call->Then([&](const Ref<ScoreResponse>& response) { result = std::to_string(response->Data->Points); });
    call->Fail([&](const Failure& why) { result = why->what(); });
    // The callbacks write to a local, so the method may not return before one of them has run.
    Lumen::StepUntil([&] { return !result.empty(); });
    return result;
  }

  Server server;
  RestConnectionFactory connections{Scheduler::Instance()};
  Ref<HttpRequest> request = MakeRef<HttpFormDataRequest>();
};

TEST_F(RestConnectionFactoryTest, ReadsAnswersAndTellsWhatIsWrongWithThem) {
  connections.Cache<ScoreResponse>(server.Url("/score"));
  // The blank body becomes 0, as the parser gets no value; null never reaches the parser and {}
  // makes it return null, and both end as unusable data. Text that is no JSON fails in parsing,
  // and "many" fails in AsInt, inside the parser.
  const std::pair<std::string, std::string> cases[] = {
      {R"({"points":7})", "7"},
      {" \n", "0"},
      {"null", "bad or unsupported data"},
      {"{}", "bad or unsupported data"},
      {"<html>", "Unable to read Json"},
      {R"({"points":"many"})", "Unable to parse Json"},
      {R"({"points":7,"error":"Too old"})", "Too old"},
  };
  for (const auto& [body, result] : cases) {
    server.AnswerNext("/score", {.Body = body});
    EXPECT_EQ(Settled(connections.Post<ScoreResponse>(request)), result) << body;
  }
  EXPECT_EQ(server.Requests("/score").size(), std::size(cases));  // what can't be read isn't asked for again
}

TEST_F(RestConnectionFactoryTest, SendsEachKindOfRequestToItsLatestAddress) {
  const std::string unknown = "Unrecognised request type " + TypeName<ScoreResponse>();
  EXPECT_EQ(Settled(connections.Get<ScoreResponse>(request)), unknown);

  connections.Cache<ScoreResponse>(server.Url("/old"));
  // Takes the place of /old, and its true asks for no caching, which shows in the _random_ field
  // checked below.
  connections.Cache<ScoreResponse>(server.Url("/new"), true);
  server.Serve("/new", [](const ServerRequest&) { return ServerAnswer{}; });
  EXPECT_EQ(Settled(connections.Get<ScoreResponse>(nullptr)), unknown);
  Settled(connections.Get<ScoreResponse>(request));
  Settled(connections.Post<ScoreResponse>(request));
  // Create sends a POST, hence the second one in the expected list.
  Settled(connections.Create<ScoreResponse>(request));
  Settled(connections.Put<ScoreResponse>(request));
  Settled(connections.Delete<ScoreResponse>(request));
  std::string methods;
  for (const ServerRequest& one : server.Requests("/new")) methods += one.Method + " ";
  EXPECT_EQ(methods, "GET POST POST PUT DELETE ");
  EXPECT_TRUE(server.Requests("/new")[0].Field("_random_"));
}

}  // namespace
}  // namespace Veltro
