/*
 * Tests exchanges against two sandbox servers, one as the backend and one for the pings. Post
 * sends through the connection factory, Watch gathers the outcomes in answers and failures, and
 * Settle steps frames until a promise is settled. Time has two sides here: back-off waits follow
 * the frames, while the wait for the network, timeouts and speed checks follow the test clock. A
 * test therefore has to move the right one, or both with Pass.
 */
#include "backend/transport/HttpConnection.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/transport/ConnectionSpeedMonitor.h"
#include "backend/transport/PingConnectivity.h"
#include "backend/transport/RestConnectionFactory.h"
#include "backend/transport/UrlVariables.h"
#include "backend/transport/WebConnection.h"
#include "base/Clock.h"
#include "core/log/LogTargets.h"
#include "core/threads/Scheduler.h"
#include "core/threads/VeltroSingleton.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/TestFrames.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::SizeIs;

// Notes when it is sent.
struct Request : HttpFormDataRequest {
  using HttpFormDataRequest::Execute;
  Ref<Lumen::WebRequest> Execute(const std::string& url, const std::string& method, bool noCache) override {
    // Each attempt builds its web request through this method, so there is one entry per attempt,
    // also for those that never reach the backend.
    Sent.push_back(Lumen::FrameTime::Now());
    return HttpFormDataRequest::Execute(url, method, noCache);
  }
  std::vector<double> Sent;
};

class HttpConnectionTest : public testing::Test {
 protected:
  HttpConnectionTest() {
    Logger::Instance().AddLogTarget(BufferedLogTarget::Instance());
    // The text is read when a ping arrives, so a test can change it at any time.
    ping.Serve("/ping", [this](const ServerRequest&) { return ServerAnswer{.Body = pingAnswer}; });
    PingConnectivity::Instance().Scheduler = scheduler;
    PingConnectivity::Instance().PingUrl = ping.Url("/ping");
    backend.Serve("/call", [](const ServerRequest&) { return ServerAnswer{.Body = "fine"}; });
    connections.Cache<TextResponse>(backend.Url("/call"));
  }

  Ref<Promise<Ref<TextResponse>>> Post(const Ref<HttpRequest>& request = MakeRef<Request>()) {
    return Watch(connections.Post<TextResponse>(request));
  }
  Ref<Promise<Ref<TextResponse>>> Watch(const Ref<Promise<Ref<TextResponse>>>& call) {
    call->Then([this](const Ref<TextResponse>& response) { answers.push_back(*response->Data); });
    call->Fail([this](const Failure& why) { failures.push_back(why); });
    return call;
  }
  void Settle(const Ref<BasePromise>& call) {
    // Moves the frames by a quarter of a second each, but leaves the test clock where it is.
    Lumen::StepUntil([&] { return call->State() != PromiseState::Pending; }, 0.25);
  }
  // Frames and the clock go on together.
  void Pass(double seconds) {
    // Goes in half seconds: 50 seconds take 100 steps.
    for (double passed = 0; passed < seconds; passed += 0.5) {
      clock.Advance(TimeSpan::FromSeconds(0.5));
      Lumen::World::Step(0.5);
    }
  }
  // Gives the text of the failure only if there was exactly one, so a second report would fail the
  // test too.
  std::string Message() const { return failures.size() == 1 ? failures[0]->what() : "settled differently"; }

  // Comes first, so it is there before the other members and outlives them.
  TestClock clock;
  Server backend;
  Server ping;
  std::string pingAnswer = "It is OK";
  Ref<IScheduler> scheduler = Scheduler::Instance();
  RestConnectionFactory connections{scheduler};
  std::vector<std::string> answers;
  std::vector<Failure> failures;
};

TEST_F(HttpConnectionTest, AsksSixTimesWithLongerAndLongerWaits) {
  backend.Serve("/call", [](const ServerRequest&) { return ServerAnswer{.Status = 500}; });
  std::vector<double> answered;
  // Raised for a 500 as well, since any answer shows that the network works.
  HttpConnection::NetworkSuccess.Add([&](const auto&...) { answered.push_back(Lumen::FrameTime::Now()); });
  const auto request = MakeRef<Request>();
  Settle(Post(request));

  std::vector<double> waits;
  // Measured from an answer to the next sending, which leaves out the time on the way. Six
  // sendings give five waits.
  for (std::size_t i = 1; i < request->Sent.size(); ++i) waits.push_back(request->Sent[i] - answered[i - 1]);
  EXPECT_THAT(waits, ElementsAre(1, 2, 4, 4, 4));
  EXPECT_THAT(backend.Requests("/call"), SizeIs(6));
  EXPECT_EQ(Message(), "Http Status: 500");
  const auto why = dynamic_pointer_cast<const Http::HttpException>(failures[0]);
  // The error could still be retried; it was the number of attempts that ran out.
  EXPECT_TRUE(why->Retriable);
  EXPECT_EQ(why->Response->Url, backend.Url("/call"));
}

TEST_F(HttpConnectionTest, AnotherAttemptHelpsUnlessTheContentIsRefused) {
  // Just the next request gets the 404, and the one after it the usual answer.
  backend.AnswerNext("/call", {.Status = 404});
  Settle(Post());
  EXPECT_THAT(answers, ElementsAre("fine"));
  EXPECT_THAT(backend.Requests("/call"), SizeIs(2));

  backend.AnswerNext("/call", {.Status = 422});
  Settle(Post());
  EXPECT_EQ(Message(), "Http Status: 422");
  // Two requests came from the first part and a single one from the second, so the 422 wasn't
  // repeated.
  EXPECT_THAT(backend.Requests("/call"), SizeIs(3));
}

// As the backend's answers do it.
struct Strict : TextResponse {
  void Validate() override {
    for (const auto& [name, value] : Headers) {
      // The false makes it final. Checked ahead of the status, it ends the exchange after one
      // request.
      if (name == "kvn_error_message") throw Http::HttpException(shared_from_this(), value, false);
    }
    TextResponse::Validate();
  }
};

TEST_F(HttpConnectionTest, AResponseMayRefuseWhatTheStatusWouldRepeat) {
  connections.Cache<Strict>(backend.Url("/call"));
  backend.AnswerNext("/call", {.Status = 503, .Headers = {{"kvn_error_message", "x"}}});
  const auto call = connections.Post<Strict>(MakeRef<Request>());
  call->Fail([this](const Failure& why) { failures.push_back(why); });
  Settle(call);
  EXPECT_EQ(Message(), "x");
  EXPECT_THAT(backend.Requests("/call"), SizeIs(1));
}

TEST_F(HttpConnectionTest, WithoutANetworkItWaitsAndLosesNoAttempt) {
  // A login page answers the ping in place of the real server. Its text contains "ok" but must not
  // count as a network.
  pingAnswer = "Sign in to our WiFi, ok?";
  backend.Serve("/call", [](const ServerRequest&) { return ServerAnswer{.Status = 500}; });
  backend.Stop();
  const auto request = MakeRef<Request>();
  const auto call = Post(request);
  // Once a ping has arrived, the first attempt has failed and the wait has begun.
  Lumen::StepUntil([&] { return ping.Requests("/ping").size() > 0; });
  // Stays below the minute after which a trial would be sent.
  Pass(50);
  EXPECT_THAT(request->Sent, SizeIs(1));

  backend.Start();
  ping.Stop();
  pingAnswer = "OK";
  ping.Start();
  double back = 0;
  PingConnectivity::Instance().OnReachabilityStatusDidChange.Add(
      [&](NetworkReachabilityState) { back = Lumen::FrameTime::Now(); });
  // Makes 51 seconds in all, still within the minute, so it is the ping that ends the wait and not
  // a trial.
  clock.Advance(TimeSpan::FromSeconds(1));
  Lumen::StepUntil([&] { return back != 0; });
  EXPECT_THAT(request->Sent, SizeIs(1));
  Settle(call);
  // The first attempt was counted, so its back-off of one second follows the return of the
  // network.
  EXPECT_NEAR(request->Sent[1], back + 1, 0.5);
  // Of six attempts the first met a stopped server, so five arrive.
  EXPECT_THAT(backend.Requests("/call"), SizeIs(5));
  EXPECT_EQ(Message(), "Http Status: 500");
  EXPECT_THAT(BufferedLogTarget::Buffer(),
              Contains(EndsWith("Network re-established. Initiating remaining retries")));
}

TEST_F(HttpConnectionTest, WithoutAPingItTriesOncePerMinuteWhetherThereIsANetwork) {
  pingAnswer = "";
  backend.Stop();
  int failed = 0;
  const auto request = MakeRef<Request>();
  HttpConnection::NetworkFailure.Add([&](const auto&, const auto& lost, const auto&) {
    failed += lost == request;  // a slow ping may fail, too
  });
  const auto call = Post(request);
  // Ten trials are more than the six attempts of a request, which shows that they cost none.
  for (int trials = 1; trials <= 10; ++trials) {
    Lumen::StepUntil([&] { return failed == trials; });
    // Started again after the tenth failure, so the next trial gets its answer.
    if (trials == 10) backend.Start();
    // Ends the wait of this trial, as no ping will.
    clock.Advance(TimeSpan::FromMinutes(1));
  }
  Settle(call);
  EXPECT_THAT(answers, ElementsAre("fine"));
}

TEST_F(HttpConnectionTest, WhatGetsLostOnTheWayIsSentAgain) {
  // Lets the silent case time out when the clock jumps by the same 20 seconds.
  HttpRequest::GlobalTimeoutSeconds = 20;
  const struct {
    std::string what;
    std::function<void()> before, after;
  } losses[] = {
      {"cut off", [&] { backend.CutNext("/call"); }, [] {}},
      {"half an answer", [&] { backend.CutNext("/call", 2); }, [] {}},
      {"refused", [&] { backend.Stop(); }, [] {}},
      {"silence", [&] { backend.Hold("/call"); },
       [&] {
         // Waits until the held request has arrived, before the clock moves. The cases before it
         // left 2, 2 and 1 requests, so it is the sixth.
         backend.Requests("/call", 6);
         clock.Advance(TimeSpan::FromSeconds(20));
       }},
  };
  int lost = 0;
  HttpConnection::NetworkFailure.Add([&](const auto&, const auto&, const auto& response) {
    ++lost;
    // No answer means no status, even when half of one came.
    EXPECT_EQ(response->HttpStatus, 0);
    // Lifts whatever the case has blocked, so the second attempt gets through.
    backend.Release("/call");
    backend.Start();
  });
  for (const auto& [what, before, after] : losses) {
    SCOPED_TRACE(what);
    answers.clear();
    lost = 0;
    before();
    const auto call = Post();
    after();
    Settle(call);
    EXPECT_EQ(lost, 1);
    EXPECT_THAT(answers, ElementsAre("fine"));
  }
}

TEST_F(HttpConnectionTest, WhatCanNotBeSentFailsAtOnce) {
  struct Json : HttpJsonRequest {
    std::string GetData() override { throw Exception("Nothing to send"); }
  };
  ConnectionSpeedMonitor::Instance().SlowResponseSeconds = 1;
  // Slowness is reported only while the network counts as reachable. Without this line the last
  // check would prove nothing.
  PingConnectivity::Instance().SetNetworkReachableStatus(NetworkReachabilityState::Reachable);
  Watch(connections.Get<TextResponse>(MakeRef<Json>()));
  Watch(connections.Post<TextResponse>(MakeRef<Json>()));
  Watch(WebConnection::Get(nullptr, backend.Url("/call"), false, scheduler));
  // No frame has passed yet, so all three have failed within the call itself.
  ASSERT_THAT(failures, SizeIs(3));
  EXPECT_STREQ(failures[0]->what(), "The request can't be sent by GET");
  EXPECT_STREQ(failures[1]->what(), "Nothing to send");
  EXPECT_TRUE(dynamic_pointer_cast<const ArgumentException>(failures[2]));
  // Goes past the limit of one second, where a check that was left running would report.
  Pass(2);
  EXPECT_FALSE(ConnectionSpeedMonitor::Instance().IsSlow);
}

TEST_F(HttpConnectionTest, OnlyARequestThatStillRunsCountsAsSlow) {
  ConnectionSpeedMonitor& speed = ConnectionSpeedMonitor::Instance();
  speed.SlowResponseSeconds = 5;
  PingConnectivity::Instance().SetNetworkReachableStatus(NetworkReachabilityState::Reachable);
  backend.Serve("/slow", [](const ServerRequest&) { return ServerAnswer{}; });
  backend.Hold("/slow");

  const auto first = Post();
  // The first request starts at 0 seconds and the second at 3. At 6 the first would be over its
  // limit of 5, but it has ended; at 9 the second has run for 6 and counts as slow.
  clock.Advance(TimeSpan::FromSeconds(3));
  connections.Cache<TextResponse>(backend.Url("/slow"));
  const auto second = Post();
  Settle(first);
  clock.Advance(TimeSpan::FromSeconds(3));
  Lumen::World::Step(0.02);
  EXPECT_FALSE(speed.IsSlow);
  clock.Advance(TimeSpan::FromSeconds(3));
  Lumen::World::Step(0.02);
  EXPECT_TRUE(speed.IsSlow);
  backend.Release("/slow");
  Settle(second);
  // The late success makes the connection normal again.
  EXPECT_FALSE(speed.IsSlow);
}

TEST_F(HttpConnectionTest, ADroppedExchangeLeavesNothingBehind) {
  backend.Hold("/call");
  auto request = MakeRef<Request>();
  const std::weak_ptr<HttpRequest> kept = request.Shared();
  // Hands the request over entirely, so that from here on only the exchange keeps it alive.
  Post(std::exchange(request, nullptr));
  backend.Requests("/call", 1);
  EXPECT_FALSE(kept.expired());
  // Takes the running routines with it. The dropped coroutine frame has to release the request,
  // although no answer ever came.
  VeltroSingleton::SingletonGameObject()->Destroy();
  Lumen::World::Step(0.02);
  EXPECT_TRUE(kept.expired());
}

}  // namespace
}  // namespace Veltro
