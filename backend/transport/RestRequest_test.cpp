/*
 * Runs calls against a local server and checks what arrives there and how the promise ends. A
 * typical test sets an answer, sends a call and lets Outcome step the frames until the promise has
 * settled; the server's list of requests then shows method, target, body and headers. The first
 * three tests use the REST calls, the last three the toolkit's executor with its own retries and
 * time limit. The very last sends nothing to the server, as it settles the pending promise by
 * hand.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/transport/IHttpRequestFactory.h"
#include "backend/transport/PingConnectivity.h"
#include "backend/transport/RequestExecutor.h"
#include "backend/transport/RestConnectionFactory.h"
#include "core/threads/Scheduler.h"
#include "core/toolkit/VirtualLumen.h"
#include "lumen/scene/TestFrames.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

struct Horse : IJsonReadable {
  std::string Name;

  void Read(const JsonValue& json) override { Required(json, "name", Name); }
};
using IHorse = const Horse;

// Unlike Horse it accepts a record without a name, so a failure with it must come from the body
// itself.
struct Foal final : Horse {
  void Read(const JsonValue& json) override { Optional(json, "name", Name); }  // may have none yet
};

class RestRequestTest : public testing::Test {
 protected:
  // What a promise ends with.
  template <class... T>
  static std::string Outcome(const Ref<Promise<T...>>& promise) {
    std::string outcome;
    // Told puts a space before each name: no values give "fine", one horse "fine Ada", two in a
    // list "fine Ada Bo".
    promise->Then([&](const auto&... values) { outcome = "fine" + (std::string() + ... + Told(values)); });
    promise->Fail([&](const Failure& why) { outcome = why->what(); });
    // An empty outcome stands for a promise that hasn't settled, so both handlers must write some
    // text.
    Lumen::StepUntil([&] { return !outcome.empty(); }, 1);
    return outcome;
  }
  static std::string Told(const Ref<IHorse>& horse) { return " " + horse->Name; }
  static std::string Told(const List<Ref<IHorse>>& horses) {
    std::string names;
    for (const auto& horse : *horses) names += Told(horse);
    return names;
  }

  void Answer(int status, std::string body) {
    // The handler outlives this call, hence the copies of status and body.
    server.Serve("/horses", [=](const ServerRequest&) { return ServerAnswer{status, body}; });
  }
  // Needs at least one request before it, since back() on an empty list is undefined.
  ServerRequest Last() { return server.Requests("/horses").back(); }

  Server server;
  RestRequestFactory requests{MakeRef<RestConnectionFactory>(Scheduler::Instance())};
};

TEST_F(RestRequestTest, SaysWhatTheCallDescribes) {
  Answer(200, "");
  const std::string url = server.Url("/horses");
  // The absent value leaves no trace in the target, while the list comes as "ids[]" twice, its
  // brackets escaped as %5B and %5D.
  EXPECT_EQ(Outcome(requests.Create(url)
                        ->WithHttpMethod("GET")
                        ->WithQueryParam("api_token", "a b")
                        ->WithQueryParam("ids", MakeList<std::int64_t>({1, 2}))
                        ->WithQueryParam("absent", Text())
                        ->WithQueryParam("well", true)
                        ->Execute()),
            "fine");
  EXPECT_EQ(Last().Method + " " + Last().Target,
            "GET /horses?api_token=a%20b&ids%5B%5D=1&ids%5B%5D=2&well=true");

  Outcome(
      requests.Create(url)->WithHttpMethod("PUT")->WithBody(R"({"a": 1})")->WithHeader("X", "y")->Execute());
  EXPECT_EQ(Last().Method + " " + Last().Target + " " + Last().Body, R"(PUT /horses {"a": 1})");
  EXPECT_EQ(Last().Header("Content-Type"), "application/json");
  EXPECT_EQ(Last().Header("X"), "y");

  // The form code is run as for POST and the method changed to PATCH afterwards, so the field
  // lands in the body. The "ë" is sent as its two UTF-8 bytes, C3 and AB.
  Outcome(requests.Create(url)->WithHttpMethod("PATCH")->WithFormParam("name", "Zoë")->Execute());
  EXPECT_EQ(Last().Method + " " + Last().Body, "PATCH name=Zo%C3%AB");
}

TEST_F(RestRequestTest, ReadsRecordsAndLists) {
  const auto one = [&] { return Outcome(requests.Create<Horse, IHorse>(server.Url("/horses"))->Execute()); };
  const auto all = [&] {
    return Outcome(requests.CreateEnumerable<Horse, IHorse>(server.Url("/horses"))->Execute());
  };
  Answer(200, R"({"name": "Ada"})");
  EXPECT_EQ(one(), "fine Ada");
  // A single object is no array, so the list is empty and no name follows.
  EXPECT_EQ(all(), "fine");
  Answer(200, R"([{"name": "Ada"}, {"name": "Bo"}])");
  EXPECT_EQ(all(), "fine Ada Bo");
  // The other way round it fails: an array has no "name", which Horse requires.
  EXPECT_EQ(one(), "Unable to parse Json");
  // The message tells the stage: text that isn't JSON can't be read, while a blank body gets as
  // far as the Parser and fails there for want of a value.
  Answer(200, "{");
  EXPECT_EQ(all(), "Unable to read Json");
  Answer(200, " ");
  EXPECT_EQ(all(), "Unable to parse Json");
  // Foal needs no name, so only the missing value can be the cause here.
  EXPECT_EQ(Outcome(requests.Create<Foal, IHorse>(server.Url("/horses"))->Execute()), "Unable to parse Json");
}

TEST_F(RestRequestTest, MakesTheServicesOwnExceptionsWithoutTheQuery) {
  // Keeps the exception itself instead of its text, so that its type and content can be checked.
  // The cast gives null for one that is no ApiException.
  const auto failure = [&] {
    Failure why;
    const auto call = requests.Create<Horse>(server.Url("/horses"))->WithQueryParam("api_token", "secret");
    call->Execute()->Fail([&](const Failure& exception) { why = exception; });
    Lumen::StepUntil([&] { return static_cast<bool>(why); }, 1);
    return dynamic_pointer_cast<const Rest::ApiException>(why);
  };
  Answer(422, R"({"name": "taken"})");
  const auto invalid = dynamic_pointer_cast<const Rest::ApiExceptionOf<Horse>>(failure());
  EXPECT_EQ(invalid->ErrorCode, 422);
  EXPECT_EQ(invalid->ErrorContent->Name, "taken");
  // The token travels in the query, so a message quoting the full address would give it away.
  EXPECT_EQ(std::string(invalid->what()).find("secret"), std::string::npos);

  // Content that can't be read as a Horse still gives the typed exception, with the raw text in
  // InvalidContent.
  Answer(422, "oops");
  EXPECT_EQ(dynamic_pointer_cast<const Rest::ApiExceptionOf<Horse>>(failure())->InvalidContent,
            "Invalid Json: oops");
  Answer(404, "");
  EXPECT_EQ(failure()->ErrorCode, 404);
}

TEST_F(RestRequestTest, TheToolkitTriesAgainOnlyWhileNobodyAnswers) {
  using Networking::RequestBuilder;
  Networking::LumenRequestExecutor executor;
  const auto ask = [&] {
    const auto request = RequestBuilder()
                             .WithHost(server.Url("/horses"))
                             .WithHttpMethod(Networking::HttpMethodExtension::FromString("Get"))
                             .WithQueryParam("type", MakeList<std::string>({"a", "b"}))
                             .Build();
    return Outcome(Ref<Promise<Ref<IHorse>>>(executor.Execute<IHorse, Horse>(request)));
  };
  Answer(200, R"({"name": "Ada"})");
  EXPECT_EQ(ask(), "fine Ada");
  EXPECT_EQ(Last().Target, "/horses?type%5B%5D=a&type%5B%5D=b");

  server.CutNext("/horses");
  server.CutNext("/horses");
  EXPECT_EQ(ask(), "fine Ada");
  // The first ask took one request, the second three, two cut and one answered: 1 + 3 = 4.
  EXPECT_EQ(server.Requests("/horses").size(), 4u);

  Answer(500, "");
  ask();
  // A 500 is an answer too, so it isn't tried again: 4 + 1 = 5.
  EXPECT_EQ(server.Requests("/horses").size(), 5u);
}

TEST_F(RestRequestTest, TheToolkitWaitsTwentySecondsForAnAnswer) {
  // Time is moved by hand, which spares the test twenty real seconds.
  TestClock clock;
  Answer(200, R"({"name": "Ada"})");
  server.Hold("/horses");
  Networking::LumenRequestExecutor executor;
  const auto call =
      executor.Execute<IHorse, Horse>(Networking::RequestBuilder().WithHost(server.Url("/horses")).Build());
  const auto tries = [&] { return server.Requests("/horses").size(); };
  // The clock may move only once the first try has arrived; otherwise the time wouldn't run out on
  // a request that is under way.
  Lumen::StepUntil([&] { return tries() == 1; });
  clock.Advance(TimeSpan::FromSeconds(20));
  Lumen::StepUntil([&] { return tries() == 2; }, 1);
  server.Release("/horses");
  EXPECT_EQ(Outcome(Ref<Promise<Ref<IHorse>>>(call)), "fine Ada");
}

TEST_F(RestRequestTest, TheToolkitAnswersAlsoWhenItsExecutorIsGone) {
  struct Executor final : Networking::RequestExecutor {
    using RequestExecutor::RequestExecutor;
    Ref<Promise<Ref<Networking::IResponse>>> Send(const Networking::IRequest&) override { return sent; }
    Ref<Promise<Ref<Networking::IResponse>>> sent = MakeRef<Promise<Ref<Networking::IResponse>>>();
  };
  for (const bool isGoneBeforeTheFailure : {true, false}) {
    auto executor = std::make_unique<Executor>(VirtualLumen::CoroutineScheduler::Instance());
    // Held apart from the executor, because it is settled after the executor may be gone.
    const auto sent = executor->sent;
    const auto call = executor->Execute<IHorse, Horse>({});
    // The executor goes either before the failure or right after it, before the outcome is
    // awaited. In the first case the later reset does nothing.
    if (isGoneBeforeTheFailure) executor.reset();
    sent->ReportFail(MakeFailure<Networking::NetworkException>("cut"));
    executor.reset();
    EXPECT_EQ(Outcome(Ref<Promise<Ref<IHorse>>>(call)), "cut");
  }
}

}  // namespace
}  // namespace Veltro
