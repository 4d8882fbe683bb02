/*
 * Drives a WebSocket against the fixture's server, over plain and TLS addresses, and checks the
 * order of its events and the reason it gives for its end. Talk turns the callbacks, which come on
 * the sockets' thread, into a queue that the test's thread empties one entry at a time, so an
 * expectation waits and checks the order at once. The fixture adds a route that echoes texts and
 * closes on "leave", and a clock that a test can push forward.
 */
#include "lumen/net/WebSocket.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <deque>
#include <future>

#include "base/Clock.h"
#include "lumen/net/Tls.h"
#include "sandbox/server/Server.h"

namespace Lumen {
namespace {

using Veltro::Ref;
using Veltro::ServerSocket;
using Veltro::TimeSpan;
using Cause = WebSocketException::Cause;

// A socket whose events wait to be asked for.
class Talk {
 public:
  explicit Talk(std::string url) {
    // Built in the body, when the mutex, the condition and the queue exist: the first event may
    // come before this constructor returns.
    socket_.emplace(std::move(url),
                    WebSocket::Handlers{.Opened = [this] { Add("opened"); },
                                        .Received = [this](const std::string& text) { Add(text); },
                                        .Ponged = [this] { Add("ponged"); },
                                        .Ended =
                                            [this](const Veltro::Failure& why) {
                                              // Stored before the event is queued. Whoever has
                                              // taken "broken" out of the queue under the mutex
                                              // can then read it without a lock.
                                              ended_ = dynamic_pointer_cast<const WebSocketException>(why);
                                              Add(why ? "broken" : "ended");
                                            }});
  }

  WebSocket* operator->() { return &*socket_; }

  // Waits ten seconds of real time, whatever the test's clock says, and then answers "nothing", so
  // a missing event fails a comparison instead of hanging the test. Events and received texts
  // share the queue.
  std::string Next() {
    std::unique_lock lock(mutex_);
    if (!added_.wait_for(lock, std::chrono::seconds(10), [this] { return !events_.empty(); }))
      return "nothing";
    const std::string event = events_.front();
    events_.pop_front();
    return event;
  }
  // Needs a "broken" taken first; after "ended" there is no exception to ask.
  Cause Why() const { return ended_->Why; }
  void Drop() { socket_.reset(); }

 private:
  void Add(std::string event) {
    const std::scoped_lock lock(mutex_);
    events_.push_back(std::move(event));
    added_.notify_all();
  }

  std::mutex mutex_;
  std::condition_variable added_;
  std::deque<std::string> events_;
  Ref<const WebSocketException> ended_;
  std::optional<WebSocket> socket_;  // last, since it may call until it has gone
};

class WebSocketTest : public testing::Test {
 protected:
  WebSocketTest() {
    Tls::Trust(Veltro::Server::Authority());
    server_.ServeSocket("/echo", [](const Ref<ServerSocket>& socket) {
      // The handler belongs to the socket's own event, so it captures the bare pointer; a Ref in
      // there would keep the socket alive through itself.
      socket->TextReceived.Add([socket = socket.Get()](const std::string& text) {
        text == "leave" ? socket->Close() : socket->Send(text);
      });
    });
  }

  std::string Plain(std::string path) { return "ws" + server_.Url(path).substr(4); }
  std::string Secure(std::string path) { return "wss" + server_.SecureUrl(path).substr(5); }

  Veltro::TestClock clock_;
  Veltro::Server server_;
};

TEST_F(WebSocketTest, CarriesTextsBothWays) {
  for (const std::string& url : {Plain("/echo?a=1"), Secure("/echo")}) {
    Talk talk(url);
    std::promise<bool> sent;
    talk->Send("early", [&](bool left) { sent.set_value(left); });  // leaves once the connection stands
    EXPECT_EQ(talk.Next(), "opened");
    // The wait also keeps the promise alive until the callback has set it, as it is destroyed
    // before the talk.
    EXPECT_TRUE(sent.get_future().get());
    talk->Send("late");
    EXPECT_EQ(talk.Next(), "early");
    EXPECT_EQ(talk.Next(), "late");
    talk->Ping();
    EXPECT_EQ(talk.Next(), "ponged");
    talk->Close();
    EXPECT_EQ(talk.Next(), "ended");

    // Even after the end the callback is called, with false, so nobody waits forever for an
    // answer.
    std::promise<bool> lost;
    talk->Send("too late", [&](bool left) { lost.set_value(left); });
    EXPECT_FALSE(lost.get_future().get());
  }
}

// Close draws the line: a text handed over before it still leaves and reports true, one handed
// over after it reports false.
TEST_F(WebSocketTest, WhatComesAfterTheFarewellIsNotSent) {
  Talk talk(Plain("/echo"));
  EXPECT_EQ(talk.Next(), "opened");
  std::promise<bool> early;
  std::promise<bool> late;
  talk->Send("early", [&](bool left) { early.set_value(left); });
  talk->Close();
  talk->Send("late", [&](bool left) { late.set_value(left); });
  EXPECT_TRUE(early.get_future().get());
  EXPECT_FALSE(late.get_future().get());
}

TEST_F(WebSocketTest, SaysFarewellToAServerThatStillTalks) {
  server_.ServeSocket("/talkative", [](const Ref<ServerSocket>& socket) {
    socket->Send("one more thing");
    socket->Close();
  });
  // Declared before the socket, so that it outlives the handler that sets it.
  std::promise<void> ended;
  std::optional<WebSocket> socket;
  WebSocket::Handlers handlers;
  handlers.Opened = [&] {
    socket->Close();
    // Sleeping here occupies the sockets' thread, so the server's text and farewell are waiting
    // unread when our own farewell is already under way.
    std::this_thread::sleep_for(std::chrono::milliseconds(50));  // by then all has come
  };
  handlers.Ended = [&](const auto&) { ended.set_value(); };
  // Held until emplace has returned, since Opened uses the optional from another thread and would
  // otherwise find it empty.
  server_.Hold("/talkative");
  socket.emplace(Plain("/talkative"), std::move(handlers));
  server_.Release("/talkative");
  EXPECT_EQ(ended.get_future().wait_for(std::chrono::seconds(10)), std::future_status::ready);
}

TEST_F(WebSocketTest, TellsWhyItEnds) {
  {
    Talk talk(Plain("/echo"));
    talk->Send("leave");
    EXPECT_EQ(talk.Next(), "opened");
    EXPECT_EQ(talk.Next(), "ended");
  }
  // Takes a fresh socket whose first event has to be the failure, so an "opened" before it would
  // fail too.
  const auto why = [](const std::string& url) {
    Talk talk(url);
    EXPECT_EQ(talk.Next(), "broken");
    return talk.Why();
  };
  EXPECT_EQ(why(Plain("/nowhere")), Cause::Refused);
  // A scheme other than the two allowed ones is reported through Ended as well, not thrown by the
  // constructor.
  EXPECT_EQ(why("http://localhost"), Cause::Unreachable);
  Tls::Trust("");
  EXPECT_EQ(why(Secure("/echo")), Cause::Untrusted);

  Talk talk(Plain("/echo"));
  EXPECT_EQ(talk.Next(), "opened");
  // Stopping the server comes last, since nothing can connect afterwards: the open connection
  // breaks, and a new attempt at the same address finds nobody.
  server_.Stop();
  EXPECT_EQ(talk.Next(), "broken");
  EXPECT_EQ(talk.Why(), Cause::Broken);
  EXPECT_EQ(why(Plain("/echo")), Cause::Unreachable);
}

TEST_F(WebSocketTest, GivesUpOnASilentServer) {
  server_.Hold("/echo");
  Talk talk(Plain("/echo"));
  server_.Requests("/echo", 1);
  // The thirty seconds pass on the test's clock alone, so the limit for an unanswered attempt is
  // reached without waiting it out.
  clock_.Advance(TimeSpan::FromSeconds(30));
  EXPECT_EQ(talk.Next(), "broken");
  EXPECT_EQ(talk.Why(), Cause::Unreachable);
}

TEST_F(WebSocketTest, ADroppedSocketIsSilent) {
  Talk talk(Plain("/echo"));
  EXPECT_EQ(talk.Next(), "opened");
  std::promise<void> closed;
  talk->Send("last");
  EXPECT_EQ(talk.Next(), "last");
  talk.Drop();
}

}  // namespace
}  // namespace Lumen
