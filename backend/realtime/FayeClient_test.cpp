/*
 * Tests the push client against a local server, from subscribing and delivery to lost connections,
 * silence and the end of the process. Make turns what the client announces into short strings in a
 * shared Report, and the tests compare these in order. The client works on its own thread but
 * measures time on the test's clock, so Await and PassUntil move that clock on and give the thread
 * brief moments of real time to react. Events stay in the Report until Take, so a test that waits
 * for the same event again has to empty it first.
 */
#include "backend/realtime/FayeClient.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <condition_variable>
#include <cstdlib>
#include <thread>

#include "base/Format.h"
#include "lumen/net/Tls.h"
#include "lumen/scene/TestFrames.h"
#include "sandbox/services/PushServer.h"

namespace Veltro {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsSupersetOf;
using testing::Not;
using testing::StartsWith;
using Transports = PushServer::Transports;

// What a client reports on its own thread.
class Report {
 public:
  void Add(std::string event) {
    const std::scoped_lock lock(mutex_);
    events_.push_back(std::move(event));
    added_.notify_all();
  }

  // In real time, since the test's own clock stands still.
  bool Has(const std::string& event, std::chrono::microseconds limit) {
    // Looks at all events since the last Take, so one that came before the call satisfies it at
    // once.
    std::unique_lock lock(mutex_);
    return added_.wait_for(lock, limit, [&] { return std::ranges::count(events_, event) > 0; });
  }
  std::vector<std::string> Take() {
    const std::scoped_lock lock(mutex_);
    return std::exchange(events_, {});
  }

 private:
  std::mutex mutex_;
  std::condition_variable added_;
  std::vector<std::string> events_;
};

class FayeClientTest : public testing::Test {
 protected:
  // Set anew for each test, as TellsAbsenceFromDistrust puts another authority in its place.
  FayeClientTest() { Lumen::Tls::Trust(Server::Authority()); }
  // A PushServer is a local of the test's body and gone by now, so this stop must not depend on a
  // farewell.
  ~FayeClientTest() override { Stop(true); }

  void Make(const std::string& url, bool allowsWebsocket = true) {
    client_ = Faye2::Factory::Create(url, allowsWebsocket);
    // Makes a handler that writes down an answer: {"subscription":"/a","successful":true} becomes
    // "subscribed /a: True". An answer that names no channel, as when the server doesn't know the
    // client, gives "subscribed nothing: False".
    const auto answered = [this](const char* what) {
      // The handlers hold the report itself and not the fixture, since they run on the client's
      // thread.
      return [report = report_, what](const KeptJson& answer) {
        const auto channel = answer->Find("subscription");
        report->Add(Format("{0} {1}: {2}", what, channel ? channel->AsString() : "nothing",
                           (*answer)["successful"].AsBool()));
      };
    };
    const auto report = report_;
    client_->Connected.Add([report](const FayeConnectedEventArgs& arguments) {
      report->Add(Format("connected after {0}", arguments.NumberOfAttempts));
    });
    client_->Disconnected.Add([report](const auto&) { report->Add("disconnected"); });
    client_->ChannelSubscribed.Add(answered("subscribed"));
    client_->ChannelUnsubscribed.Add(answered("unsubscribed"));
    client_->ConnectionFailed.Add([report](const auto&) { report->Add("failed"); });
    client_->WatchdogTimeout.Add([report] { report->Add("silence"); });
    client_->InternalError.Add([report](const Failure& exception) { report->Add(exception->what()); });
    client_->ConnectionPending.Add(
        [report](TimeSpan, std::int64_t count) { report->Add(Format("offline {0}", count)); });
    client_->FayeReady.Add([report] { report->Add("ready"); });
  }
  // Leaves a client that has subscribed to /a and an empty report, so a later "ready" belongs to
  // something the test has caused.
  void MakeReady(const std::string& url, bool allowsWebsocket = true) {
    Make(url, allowsWebsocket);
    client_->Subscribe("/a", Receiver("a"));
    client_->Start();
    Await("ready");
    report_->Take();
  }

  // The name goes before the compact data: a message [1] for the receiver "a" is reported as
  // "a[1]".
  IFayeClient::Receiver Receiver(const std::string& name) {
    return [report = report_, name](const KeptJson& data) { report->Add(name + data->Compact()); };
  }

  void Stop(bool hardStop) {
    client_->Stop(hardStop)->Then([report = report_] { report->Add("stopped"); });
    Await("stopped");
  }

  void Await(const std::string& event) {
    const auto has = [&] { return report_->Has(event, std::chrono::milliseconds(1)); };
    // A failure here ends only this helper; the test that called it goes on.
    ASSERT_NO_THROW(Lumen::StepInTime(clock_, has)) << event;
  }
  // How many seconds pass until then.
  int PassUntil(const std::string& event, int limit = 1000) {
    int seconds = 0;
    // Each second of the test's clock gives the thread at most half a millisecond of real time, so
    // the count may run a little ahead of the client. An event that is already there gives 0, and
    // one that never comes gives the limit.
    for (; seconds < limit && !report_->Has(event, std::chrono::microseconds(500)); ++seconds) {
      clock_.Advance(TimeSpan::FromSeconds(1));
    }
    return seconds;
  }

  TestClock clock_;
  Server server_;
  std::shared_ptr<Report> report_ = std::make_shared<Report>();
  Ref<IFayeClient> client_;
};

TEST_F(FayeClientTest, BringsTheMessagesOfItsChannels) {
  struct Way {
    Transports served;
    bool allowsWebsocket;
  };
  // Websocket, then long polling because the server offers nothing else, then long polling because
  // the client may not use a websocket.
  for (const Way& way :
       {Way{Transports::All, true}, Way{Transports::LongPolling, true}, Way{Transports::All, false}}) {
    Server server;
    PushServer pushes(server, way.served);
    pushes.Refuse("/closed");
    Make(server.SecureUrl("/faye"), way.allowsWebsocket);
    const auto receiver = Receiver("a");
    client_->Subscribe("/a", receiver);
    // The same receiver a second time: the channel is still asked for once and each message is
    // reported once.
    client_->Subscribe("/a", receiver);
    client_->Subscribe("/closed", receiver);
    const auto started = client_->Start();
    EXPECT_EQ(client_->Start(), started);
    Await("ready");
    // A refused channel is answered too, so it doesn't keep the client from becoming ready.
    EXPECT_THAT(report_->Take(), ElementsAre("connected after 0", "subscribed /a: True",
                                             "subscribed /closed: False", "ready"));
    EXPECT_EQ(started->State(), PromiseState::Fulfilled);
    EXPECT_EQ(client_->IsWebSocket(), way.served == Transports::All && way.allowsWebsocket);

    pushes.Push("/a", *KeptJson::Parse("[1]"));
    pushes.Push("/a", *KeptJson::Parse("[2]"));
    Await("a[2]");
    client_->Subscribe("/b", Receiver("b"));
    Await("ready");
    EXPECT_THAT(report_->Take(), ElementsAre("a[1]", "a[2]", "subscribed /b: True", "ready"));
    client_->Unsubscribe("/a", receiver);
    Await("ready");
    // Goes out before [4], so once b[4] has arrived without an a[3], the unsubscribed receiver was
    // really left out.
    pushes.Push("/a", *KeptJson::Parse("[3]"));
    pushes.Push("/b", *KeptJson::Parse("[4]"));
    Await("b[4]");
    EXPECT_THAT(report_->Take(), ElementsAre("unsubscribed /a: True", "ready", "b[4]"));
    EXPECT_TRUE(client_->IsRunning());
    Stop(false);
    EXPECT_THAT(report_->Take(), ElementsAre("disconnected", "stopped"));
    EXPECT_FALSE(client_->IsRunning());
  }
}

TEST_F(FayeClientTest, ComesBackWithItsChannels) {
  const PushServer pushes(server_);
  MakeReady(server_.Url("/faye"));
  client_->DebugAction.Add([report = report_, last = std::string()](const std::string& line) mutable {
    // Every line replaces the last one, so "nobody there" needs Disconnected to follow Connecting
    // directly. A connection that had been established and then breaks doesn't count.
    const bool wasConnecting = std::exchange(last, line) == "Faye Status: Connecting";
    if (line == "Faye Status: Launching") report->Add("attempt");
    if (wasConnecting && line == "Faye Status: Disconnected") report->Add("nobody there");
  });
  server_.Stop();
  Await("nobody there");
  EXPECT_THAT(report_->Take(), ElementsAre("failed", "disconnected", "attempt", "nobody there"));
  server_.Start();
  // The server is back already, yet the client keeps to its backoff before it tries again.
  EXPECT_GE(PassUntil("attempt"), 20);
  Await("ready");
  // The 1 is the attempt that found nobody. The channel /a returns without another Subscribe.
  EXPECT_THAT(report_->Take(), ElementsAre("attempt", "connected after 1", "subscribed /a: True", "ready"));
}

TEST_F(FayeClientTest, StartsOverWhenTheServerHasForgottenIt) {
  const PushServer before(server_, Transports::LongPolling);
  MakeReady(server_.Url("/faye"));
  // Without this wait, an earlier request could reach the second server, and the subscription to
  // /b wouldn't be the one it turns down.
  server_.Requests("/faye", 4);  // the last one asks for messages
  const PushServer after(server_, Transports::LongPolling);
  client_->Subscribe("/b", Receiver("b"));
  Await("ready");
  // Being forgotten isn't a failed attempt, hence "after 0". The new session asks for /a again as
  // well as for /b, whose first request was lost.
  EXPECT_THAT(report_->Take(), ElementsAre("subscribed nothing: False", "disconnected", "connected after 0",
                                           "subscribed /a: True", "subscribed /b: True", "ready"));
}

TEST_F(FayeClientTest, StartsOverAfterAMessageThatIsNestedTooDeeply) {
  PushServer pushes(server_);
  MakeReady(server_.Url("/faye"));
  // Parse accepts these 32 levels here; the message that carries them to the client adds its own
  // around them.
  pushes.Push("/a", *KeptJson::Parse(std::string(32, '[') + std::string(32, ']')));
  // MakeReady has emptied the report, so this is the second session. A message pushed earlier
  // could be lost with the first.
  Await("ready");
  pushes.Push("/a", *KeptJson::Parse("[1]"));
  Await("a[1]");
  EXPECT_THAT(report_->Take(), AllOf(Contains("disconnected"), Not(Contains(StartsWith("a[[")))));
}

TEST_F(FayeClientTest, KeepsAConnectionWithoutMessages) {
  PushServer pushes(server_);
  pushes.SetAdvice(JsonValue());
  for (const bool allowsWebsocket : {true, false}) {
    MakeReady(server_.Url("/faye"), allowsWebsocket);
    // Getting the limit back means that no silence was reported. That is longer than the 180
    // seconds or so after which GivesUpASilentConnection expects a client without advice to give
    // up.
    EXPECT_EQ(PassUntil("silence", 250), 250);
    pushes.Push("/a", *KeptJson::Parse("[1]"));
    Await("a[1]");
    EXPECT_THAT(report_->Take(), ElementsAre("a[1]"));
    Stop(false);
  }
}

TEST_F(FayeClientTest, GivesUpASilentConnection) {
  PushServer pushes(server_);
  // Timeouts in milliseconds and the seconds until the client gives up. With the tolerance of 15,
  // a timeout of 45000 has to end between 75 and 105 seconds.
  for (const auto& [advice, seconds] :
       {std::pair(R"({"timeout":45000})", 90), {R"({"timeout":10000})", 30}, {"null", 180}}) {
    pushes.SetAdvice(*KeptJson::Parse(advice));
    MakeReady(server_.Url("/faye"));
    pushes.SetSilent(true);
    EXPECT_NEAR(PassUntil("silence"), seconds, 15) << advice;
    pushes.SetSilent(false);
    PassUntil("ready");
    // The silence must end the connection once, not again while the client comes back.
    EXPECT_THAT(report_->Take(), Contains("disconnected").Times(1));
  }
}

TEST_F(FayeClientTest, LeavesAHastyServerInPeace) {
  // Shared with the handler, which server_ may keep beyond the end of this body.
  const auto asked = std::make_shared<std::atomic<int>>(0);
  for (const auto& [interval, most] : {std::pair(0, 25), {1000, 5}}) {
    server_.Serve("/faye", [asked, interval = interval](const ServerRequest& request) {
      ++*asked;
      // Echoes the channel of the first message with a success, so handshake and requests for
      // messages are all answered at once and nothing but the client slows the exchange.
      const std::string channel = (*request.Json())[0].TextOf("channel");
      return ServerAnswer{
          .Body =
              Format(R"([{"channel":"{0}","successful":true,"clientId":"1","advice":{"interval":{1} } } ])",
                     channel, interval)};
    });
    Make(server_.Url("/faye"), false);
    client_->Start();
    Await("ready");
    *asked = 0;
    // Two seconds in steps of 10 ms. An interval of 1000 allows about two requests in that time,
    // and an interval of 0 must still not lead to one per step.
    for (int i = 0; i < 200; ++i) {
      clock_.Advance(TimeSpan::FromMilliseconds(10));
      // No event has this name, so it's a pause of one real millisecond for the client's thread.
      report_->Has("nothing", std::chrono::milliseconds(1));
    }
    // A client that has stopped asking altogether would otherwise pass.
    EXPECT_GE(*asked, 1);
    EXPECT_LE(*asked, most);
    report_->Take();
  }
}

TEST_F(FayeClientTest, StartsWhileItStillWindsDown) {
  PushServer pushes(server_);
  MakeReady(server_.Url("/faye"));
  pushes.SetSilent(true);  // so the farewell isn't answered
  const auto stopped = client_->Stop(false);
  const auto abandoned = client_->Start();
  // The second stop joins the one under way and fails the start that was waiting for it. The start
  // after it is a new one and has to survive.
  EXPECT_EQ(client_->Stop(false), stopped);
  EXPECT_EQ(abandoned->State(), PromiseState::Failed);
  const auto started = client_->Start();
  stopped->Then([report = report_] { report->Add("stopped"); });
  // The unanswered farewell holds up the stop for some seconds, and the new start waits behind it.
  EXPECT_GE(PassUntil("stopped"), 6);
  pushes.SetSilent(false);
  PassUntil("ready");
  EXPECT_EQ(started->State(), PromiseState::Fulfilled);

  pushes.SetSilent(true);
  // Removes the earlier "stopped", which would end the wait in Stop at once.
  report_->Take();
  Stop(true);  // without a farewell
}

TEST_F(FayeClientTest, AReceiverThatThrowsDisturbsNobody) {
  PushServer pushes(server_);
  Make(server_.Url("/faye"));
  client_->Subscribe("/a", [](const KeptJson&) { throw Exception("I can't read this"); });
  client_->Subscribe("/a", Receiver("a"));
  // Make has added its own handler before this one, so "ready" is still reported.
  client_->FayeReady.Add([] { throw Exception("Nor do I want to"); });
  client_->Start();
  Await("Nor do I want to");
  pushes.Push("/a", *KeptJson::Parse("[1]"));
  pushes.Push("/a", *KeptJson::Parse("[2]"));
  Await("a[2]");
  // The first receiver throws for each message, so the report holds more than these two.
  EXPECT_THAT(report_->Take(), IsSupersetOf({"I can't read this", "a[1]"}));
}

TEST_F(FayeClientTest, TellsAbsenceFromDistrust) {
  const PushServer pushes(server_);
  server_.Stop();
  Make(server_.Url("/faye"));
  const auto started = client_->Start();
  EXPECT_GE(PassUntil("offline 5"), 80);
  // The first four attempts pass without an event, and an absent server is never reported as
  // "failed".
  EXPECT_THAT(report_->Take(), ElementsAre("offline 5"));
  EXPECT_EQ(started->State(), PromiseState::Pending);

  server_.Start();
  Lumen::Tls::Trust("");
  for (const bool allowsWebsocket : {true, false}) {
    Make(server_.SecureUrl("/faye"), allowsWebsocket);
    // Now somebody answers but can't prove who they are, so the start fails instead of staying
    // pending.
    const auto refused = client_->Start();
    Await("failed");
    refused->Fail([report = report_](const Failure&) { report->Add("refused"); });
    Await("refused");
    EXPECT_THAT(report_->Take(), ElementsAre("failed", HasSubstr("certificate"), "refused"));
  }
}

TEST(FayeClientDeathTest, TheProcessEndsThoughAClientWasStoppedAndStartedAnew) {
  // Runs the child as a fresh process, since a fork of one that has threads may deadlock.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto run = [] {
    // Ends the child by a signal if the exit hangs, which fails the expectation instead of
    // blocking the run.
    alarm(30);
    const auto client = Faye2::Factory::Create("http://127.0.0.1:1", false);
    for (int start = 0; start < 3; ++start) {
      client->Start();
      const auto stopped = client->Stop(true);
      while (stopped->State() == PromiseState::Pending) std::this_thread::yield();
    }
    client->Start();
    // Doesn't destroy the locals, so the client is still started when the process winds up.
    std::exit(EXIT_SUCCESS);
  };
  EXPECT_EXIT(run(), testing::ExitedWithCode(EXIT_SUCCESS), "");
}

}  // namespace
}  // namespace Veltro
