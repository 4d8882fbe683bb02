/*
 * Runs the connection against a local server that closes, drops or blocks on command and otherwise
 * echoes, under a clock that the tests move. The fixture notes events in seen_ and log lines in
 * lines_, and the tests compare their order and number. Await steps the frames until the network
 * has brought an event, while Pass moves the clock to make timers due.
 */
#include "backend/realtime/WebsocketConnection.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <future>

#include "core/threads/DeferredCall.h"
#include "core/threads/Scheduler.h"
#include "lumen/net/Tls.h"
#include "lumen/scene/TestFrames.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class WebsocketConnectionTest : public testing::Test {
 protected:
  WebsocketConnectionTest() {
    Scheduler::Instance();
    server_.ServeSocket("/http", [released = released_](const Ref<ServerSocket>& socket) {
      // The listener belongs to the socket, so it holds a bare pointer; a Ref would keep the
      // socket alive through itself.
      socket->TextReceived.Add([released, socket = socket.Get()](const std::string& text) {
        if (text == "leave") return socket->Close();
        if (text == "break off") return socket->Drop();
        // Blocks the server's handler, so that neither pings nor a farewell are answered.
        if (text == "fall silent") return released.wait();
        socket->Send(text);
      });
    });
    connection_ = Connection(server_.Url("/http"));
  }

  Ref<IWebsocketConnection> Connection(const std::string& url) {
    const auto connection = WebsocketConnectionFactory(MakeRef<DeferredCallFactory>()).Create(url);
    connection->OnOpen.Add([this] { seen_.push_back("open"); });
    connection->OnClose.Add([this] { seen_.push_back("close"); });
    connection->OnRecover.Add([this] { seen_.push_back("recover"); });
    connection->OnMessage.Add([this](const std::string& text) { seen_.push_back(text); });
    connection->OnLog.Add([this](Websocket::LogLevel, const std::string& line) { lines_.push_back(line); });
    return connection;
  }

  std::ptrdiff_t Count(const std::string& line) { return std::ranges::count(lines_, line); }
  // An event noted earlier ends the wait at once, which is why the tests clear seen_ between
  // steps.
  void Await(const std::string& event) {
    Lumen::StepUntil([&] { return std::ranges::count(seen_, event) > 0; });
  }
  void Pass(double seconds) {
    clock_.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::World::Step(0.02);
  }
  void Open() {
    connection_->Open();
    Await("open");
    seen_.clear();
  }

  TestClock clock_;
  Server server_;
  // A promise destroyed without a value makes its future ready, which ends the wait. Declared
  // after server_, it is destroyed before it, so the handler is free again when the server ends.
  std::promise<void> release_;  // its end releases the silent server
  std::shared_future<void> released_ = release_.get_future();
  std::vector<std::string> seen_;
  std::vector<std::string> lines_;
  // Declared last and so let go first, while the vectors that its listeners write to still exist.
  Ref<IWebsocketConnection> connection_;
};

TEST_F(WebsocketConnectionTest, ComesBackAfterEverLongerWaits) {
  server_.Stop();
  const auto opened = connection_->Open();
  EXPECT_EQ(connection_->Open(), opened);
  for (const double wait : {0.1, 1.1, 2.1, 4.1, 8.1, 16.1, 16.1}) {
    Await("close");
    EXPECT_EQ(opened->State(), PromiseState::Pending);
    seen_.clear();
    const auto attempts = lines_.size();
    // For the wait of 1.1 seconds, 1.09 pass without a new line in the log, and the last 0.01
    // brings the attempt.
    Pass(wait - 0.01);
    EXPECT_EQ(lines_.size(), attempts);
    if (wait == 16.1) server_.Start();
    Pass(0.01);
    EXPECT_GT(lines_.size(), attempts);
    if (wait == 16.1) break;
  }
  Await("open");
  EXPECT_THAT(seen_, ElementsAre("recover", "open"));
  EXPECT_EQ(opened->State(), PromiseState::Fulfilled);
}

TEST_F(WebsocketConnectionTest, ComesBackOnlyWhenItWasLost) {
  Open();
  // The server drops the socket without a farewell, which counts as a loss and is retried after
  // the first wait of 0.1 seconds.
  connection_->Send("break off");
  Await("close");
  Pass(0.1);
  Await("open");
  EXPECT_THAT(seen_, ElementsAre("close", "recover", "open"));

  seen_.clear();
  connection_->Send("leave");
  Await("close");
  Pass(60);
  EXPECT_THAT(seen_, ElementsAre("close"));
  // The one start belongs to the break before; the clean close added none.
  EXPECT_EQ(Count("Start retrying"), 1);
}

TEST_F(WebsocketConnectionTest, LooksAfterASilenceWhetherTheServerIsThere) {
  Open();
  connection_->SetPingTimeout(TimeSpan::FromSeconds(2));
  Pass(5);  // a ping leaves
  connection_->Send("hello");
  Await("hello");  // behind its answer
  // The echo set the check to 2 + 5 seconds, which these two steps reach once.
  Pass(5);
  Pass(2);
  EXPECT_EQ(Count("Ping ok"), 1);

  seen_.clear();
  connection_->Send("fall silent");
  // Two rounds of 2 + 5 seconds, each long enough for a check to fall due.
  for (int i = 0; i < 2; ++i) Pass(7);
  EXPECT_EQ(Count("Ping failed"), 1);
  Lumen::PassUntil(clock_, [&] { return !seen_.empty(); });  // the farewell isn't answered either
  // The shortest wait is enough, because the echo received before had set the count of retries to
  // 0.
  Pass(0.1);
  Await("open");
  EXPECT_THAT(seen_, ElementsAre("close", "recover", "open"));
}

TEST_F(WebsocketConnectionTest, ClosingEndsTheRetries) {
  server_.Stop();
  const auto opened = connection_->Open();
  Await("close");
  std::string why;
  opened->Fail([&](const Failure& exception) { why = exception->what(); });
  // Fulfilled at once, since no socket is open between two attempts.
  EXPECT_EQ(connection_->Close()->State(), PromiseState::Fulfilled);
  EXPECT_EQ(why, "Could not open socket connection, stopped retrying.");
  // The server is back, so a retry left over would succeed and show in seen_.
  server_.Start();
  seen_.clear();
  Pass(60);
  EXPECT_THAT(seen_, ElementsAre());

  Open();  // it can be used again
}

TEST_F(WebsocketConnectionTest, AnUnansweredFarewellEndsToo) {
  Lumen::Tls::Trust(Server::Authority());
  connection_ = Connection(server_.SecureUrl("/http"));
  Open();
  connection_->Send("fall silent");
  const auto closed = connection_->Close();
  EXPECT_EQ(connection_->Close(), closed);
  // The blocked server can't answer the farewell, so the clock has to end it.
  Lumen::PassUntil(clock_, [&] { return closed->State() != PromiseState::Pending; });
  EXPECT_EQ(closed->State(), PromiseState::Fulfilled);
  const auto late = connection_->Send("too late");
  EXPECT_EQ(late->State(), PromiseState::Failed);
  Pass(60);
  // A single close and no recovery, as Close had cleared isWanted_.
  EXPECT_THAT(seen_, ElementsAre("close"));
}

TEST_F(WebsocketConnectionTest, WhatWaitsWhenItGoesIsNotSent) {
  connection_->Open();
  // The socket hasn't opened yet, so the text has to wait.
  const auto waiting = connection_->Send("hello");
  connection_ = nullptr;
  EXPECT_EQ(waiting->State(), PromiseState::Failed);
}

}  // namespace
}  // namespace Veltro
