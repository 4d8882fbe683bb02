/*
 * Runs the client that the factory makes against a test server, on a clock that the tests move.
 * Callbacks write the outcomes and messages of channels to seen_ and the changes of state to
 * states_, and the tests step the world until enough has been noted. The server's events can be
 * held back, refused or dropped, which brings about lost connections, late answers and timeouts.
 */
#include "app/liveops/events/LiveOpsWebsocketFactory.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/realtime/WebsocketMessages.h"
#include "core/log/LogTargets.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/TestFrames.h"
#include "sandbox/services/EventServer.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class LiveOpsWebsocketTest : public testing::Test {
 protected:
  LiveOpsWebsocketTest() {
    Scheduler::Instance();
    client_ = LiveOpsWebsocketFactory::Create(MakeRef<DeferredCallFactory>());
    client_->OnStateChanged.Add([this](WebsocketStatus status, const std::string& id) {
      // Until there is a client id the note ends in a space, as in "ws_connecting ".
      states_.push_back(std::string(WebsocketStatusNames.Text(status)) + " " + id);
    });
  }

  // What becomes of it is noted under the channel's name, as are its messages.
  Ref<Promise<>> Subscribe(const std::string& channel) {
    // For channel a, a success is noted as "a", a failure as "a: " with the reason, and an empty
    // message as "a{}".
    const auto promise = client_->SubscribeTo(
        channel, [this, channel](const KeptJson& data) { seen_.push_back(channel + data->Compact()); });
    promise->Then([this, channel] { seen_.push_back(channel); });
    promise->Fail([this, channel](const Failure& why) { seen_.push_back(channel + ": " + why->what()); });
    return promise;
  }
  void Publish(const std::string& channel, const char* data) {
    events_.Publish(channel, *KeptJson::Parse(data));
  }
  void AwaitSeen(std::size_t count) {
    // The count is of everything noted since the start of the test, not since the last wait.
    Lumen::StepUntil([&] { return seen_.size() >= count; });
  }
  void AwaitState(const std::string& state) {
    // A state noted earlier ends the wait at once, so a new connection has to be told by its new
    // client id.
    Lumen::StepUntil([&] { return std::ranges::count(states_, state) > 0; });
  }
  void Pass(double seconds) {
    // The clock moves first, so that the step already sees the new time.
    clock_.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::World::Step(0.02);
  }

  TestClock clock_;
  Server server_;
  EventServer events_{server_};
  std::vector<std::string> seen_;
  std::vector<std::string> states_;
  // Declared last and so destroyed first, while the lists its callbacks write to are still there.
  Ref<IWebsocketClient> client_;
};

TEST_F(LiveOpsWebsocketTest, BringsTheMessagesOfItsChannels) {
  Subscribe("a");
  client_->Initialise(server_.Url("/events"), false);
  AwaitSeen(1);
  EXPECT_THAT(states_, ElementsAre("ws_connecting ", "ws_connected client1", "ws_subscribed client1"));

  events_.Refuse("b");
  Subscribe("b");
  AwaitSeen(2);
  // The refused channel gets nothing from this, so the next note is that of a.
  Publish("b", "{}");
  Publish("a", R"({"event":1})");
  AwaitSeen(3);
  EXPECT_THAT(seen_, ElementsAre("a", "b: The channel is closed", R"(a{"event":1})"));

  const auto closed = client_->Disconnect();
  AwaitState("ws_disconnected client1");
  EXPECT_EQ(closed->State(), PromiseState::Fulfilled);
  // After Disconnect a new subscription is enough to connect again.
  Subscribe("c");
  AwaitState("ws_subscribed client2");
}

TEST_F(LiveOpsWebsocketTest, LosesNothingWithTheConnection) {
  server_.Stop();
  client_->Initialise(server_.Url("/events"), false);
  Subscribe("a");
  AwaitState("ws_disconnected ");
  server_.Start();
  Pass(0.1);
  AwaitState("ws_subscribed client1");

  events_.Hold();
  Subscribe("b");
  events_.Drop();  // before it has answered
  AwaitState("ws_disconnected client1");
  events_.Release();
  Pass(0.1);
  AwaitSeen(2);
  // Both channels are subscribed again on the new connection, though b was never confirmed on the
  // old one.
  Lumen::StepUntil([&] { return std::ranges::count(states_, "ws_subscribed client2") == 2; });
  Publish("a", "{}");
  Publish("b", "{}");
  AwaitSeen(4);
  // The promise of a settles once, so its second subscription adds no second "a".
  EXPECT_THAT(seen_, ElementsAre("a", "b", "a{}", "b{}"));
  EXPECT_EQ(std::ranges::count(states_, "ws_subscribed client1"), 1);
}

TEST_F(LiveOpsWebsocketTest, RepeatsAHandshakeThatIsNotAnswered) {
  client_->Initialise(server_.Url("/events"), false);
  Subscribe("a");
  AwaitSeen(1);
  BufferedLogTarget::SetCapacity(1000);
  Logger::Instance().AddLogTarget(BufferedLogTarget::Instance());
  // The handshakes are counted by their log lines, so the client has to log in enough detail.
  client_->SetLogLevel(Websocket::LogLevel::Debug);
  const auto awaitHandshakes = [](int count) {
    Lumen::StepUntil([count] {
      return std::ranges::count_if(BufferedLogTarget::Buffer(), [](const std::string& line) {
               return line.find("Waiting for handshake response") != std::string::npos;
             }) == count;
    });
  };
  events_.Hold();
  events_.Drop();
  AwaitState("ws_disconnected client1");
  Pass(0.1);
  awaitHandshakes(1);
  // Ten seconds is the handshake's timeout. After the first one 0.1 seconds are enough for the
  // next attempt, after the second it is given 1.1.
  Pass(10);
  Pass(0.1);
  awaitHandshakes(2);
  Pass(10);
  Pass(1.1);
  awaitHandshakes(3);
  events_.Release();  // the first answer will do, however late it is
  AwaitState("ws_subscribed client2");
  Publish("a", "{}");
  AwaitSeen(2);
  EXPECT_EQ(seen_.back(), "a{}");
}

TEST_F(LiveOpsWebsocketTest, ANewChannelBringsTheOthersBack) {
  client_->Initialise(server_.Url("/events"), false);
  Subscribe("a");
  AwaitSeen(1);
  events_.Drop();
  AwaitState("ws_disconnected client1");
  // The test doesn't move the clock, so it is this subscription that connects and not a retry
  // after a delay.
  Subscribe("b");  // before the connection is tried again
  Lumen::StepUntil([&] { return std::ranges::count(states_, "ws_subscribed client2") == 2; });
  Publish("a", "{}");
  Publish("b", "{}");
  AwaitSeen(4);
  EXPECT_THAT(seen_, ElementsAre("a", "b", "a{}", "b{}"));
}

TEST_F(LiveOpsWebsocketTest, DeliversAnswersInTheOrderOfTheRequests) {
  client_->Initialise(server_.Url("/events"), false);
  Subscribe("a");
  AwaitSeen(1);
  events_.Hold();
  for (const char* channel : {"b", "c", "d"}) Subscribe(channel);
  // Counted from 0, the answer for d is let go before that for c, and b gets none. Neither is
  // passed on while b is open; its timeout frees them, c before d.
  events_.Release({2, 1});
  Publish("a", "{}");
  AwaitSeen(2);
  EXPECT_THAT(seen_, ElementsAre("a", "a{}"));
  Pass(10);
  EXPECT_THAT(
      seen_, ElementsAre("a", "a{}", "b: Timeout waiting for subscribe response after 10 seconds", "c", "d"));
}

TEST_F(LiveOpsWebsocketTest, AWaitingSubscriptionFailsWithItsHandshake) {
  events_.Hold();
  client_->Initialise(server_.Url("/events"), false);
  Subscribe("a");
  Lumen::PassUntil(clock_, [&] { return !seen_.empty(); });
  EXPECT_THAT(seen_, ElementsAre("a: Timeout waiting for handshake response after 10 seconds"));
  EXPECT_FALSE(client_->Connected());

  events_.Release();
  Subscribe("a");
  AwaitSeen(2);
  EXPECT_EQ(seen_.back(), "a");
}

TEST_F(LiveOpsWebsocketTest, TakesItsChannelsAlongToAnotherAddress) {
  client_->SetAutoManageConnection(false);
  client_->Initialise(server_.Url("/events"), false);
  Subscribe("a");
  // No step has run since: without managed connections the failure comes within the call.
  EXPECT_THAT(seen_, ElementsAre("a: Trying to send subscribe message before connecting"));
  client_->SetAutoManageConnection(true);
  Subscribe("a");
  AwaitSeen(2);

  // The same address keeps the connection. One that differs just in its query ends it, and a comes
  // back under client2 without a new Subscribe.
  client_->Initialise(server_.Url("/events"), true);
  EXPECT_TRUE(client_->Connected());
  client_->Initialise(server_.Url("/events?2"), true);
  EXPECT_FALSE(client_->Connected());
  AwaitState("ws_subscribed client2");
  Publish("a", "{}");
  AwaitSeen(3);
  EXPECT_EQ(seen_.back(), "a{}");
}

TEST_F(LiveOpsWebsocketTest, AReceiverMayLetGoOfTheClient) {
  client_->Initialise(server_.Url("/events"), false);
  // The client is let go from inside its own delivery of a message.
  client_->SubscribeTo("a", [this](const KeptJson&) { client_ = nullptr; });
  AwaitState("ws_subscribed client1");
  Publish("a", "{}");
  Lumen::StepUntil([&] { return !client_; });
}

TEST_F(LiveOpsWebsocketTest, LeavesASilentServer) {
  client_->Initialise(server_.Url("/events"), false);
  Subscribe("a");
  AwaitSeen(1);
  events_.IgnorePings();
  // Moves the clock until the unanswered pings make the client give up the connection by itself.
  Lumen::PassUntil(clock_, [&] { return !client_->Connected(); });
  Pass(0.1);
  AwaitState("ws_subscribed client2");
}

}  // namespace
}  // namespace Veltro
