/*
 * Declares a client that carries channel subscriptions across handshakes and changes of
 * connection. Calls from outside, events of the connection and deferred calls work on the same
 * state: the connection, the handshake under way, the subscriptions by channel and the queue of
 * requests. No lock guards that state, so they have to come on one thread.
 */
#pragma once

#include <deque>
#include <map>
#include <optional>
#include <set>

#include "backend/realtime/IWebsocketClient.h"
#include "backend/realtime/WebsocketMessages.h"
#include "core/log/Log.h"
#include "core/threads/IDeferredCall.h"

namespace Veltro {

// Has to be held by a shared pointer, because several methods call shared_from_this to outlive
// their own listeners.
class WebsocketClient final : public IWebsocketClient,
                              public Tracked,
                              public std::enable_shared_from_this<WebsocketClient> {
 public:
  WebsocketClient(Ref<IWebsocketConnectionFactory> connections, Ref<IMessageFactory> messages,
                  Ref<const IMessageParser> parser, Ref<IDeferredCallFactory> deferredCalls);

  void Initialise(const std::string& url, bool shouldResubscribe) override;
  void SetLogLevel(Websocket::LogLevel level) override { logLevel_ = level; }
  // When off, SubscribeTo without a connection fails its promise instead of opening one.
  void SetAutoManageConnection(bool on) override { managesConnection_ = on; }
  // True once the handshake is answered, not as soon as the socket is open.
  bool Connected() const override { return isConnected_; }
  Ref<Promise<>> SubscribeTo(const std::string& channel, Receiver receiver) override;
  Ref<Promise<>> Disconnect() override;

 private:
  // An entry whose outcome is pending is still being asked for; a settled one is what Resubscribe
  // restores.
  struct Subscription {
    Receiver Receive;
    Ref<Promise<>> Outcome;
  };
  struct Request {
    Ref<IWebsocketControlMessage> Message;
    Ref<Promise<>> Outcome;
    Ref<IDeferredCall> Timeout;
    // Empty until the answer is there, which may then wait here for an earlier request.
    Ref<IWebsocketControlMessage> Answer = {};
  };

  // Also false before the first Connect, while the promise is null.
  bool IsConnecting() const { return connecting_ && connecting_->State() == PromiseState::Pending; }
  void Connect();
  void OpenConnection();
  void StartOver();
  void WhenOpened();
  void Greet();
  void WhenClosed();
  void WhenWelcome(IHandshakeResponse& answer, const Ref<Promise<>>& outcome);

  void Subscribe(const std::string& channel, const Subscription& subscription);
  void SubscribeOnceConnected(const std::string& channel, const Subscription& subscription);
  void Resubscribe();
  void Restore(const std::string& channel, const Subscription& subscription);

  void Send(const Ref<IWebsocketControlMessage>& message, const Ref<Promise<>>& outcome);
  Request* FindRequest(std::int32_t id);
  void WhenLate(std::int32_t id);
  void DeliverAnswers();

  void Receive(const std::string& text);
  void AnswerPing(const std::string& text);
  void Tell(WebsocketStatus status, const std::string& clientId) const;
  template <class Parse>
  auto Read(Parse parse) const -> decltype(parse());

  template <class... Arguments>
  void Write(Websocket::LogLevel level, std::string_view format, const Arguments&... arguments) const;

  const Ref<IWebsocketConnectionFactory> connections_;
  const Ref<IMessageFactory> messages_;
  const Ref<const IMessageParser> parser_;
  const Ref<IDeferredCallFactory> deferredCalls_;
  Websocket::LogLevel logLevel_ = Websocket::LogLevel::Info;
  bool managesConnection_ = true;

  // Null until the first Initialise, which tells by this that no address came before.
  Text url_;
  Ref<IWebsocketConnection> connection_;
  std::optional<Tracked> listening_;  // owns the connection's listeners, so that a former one reaches nobody
  std::optional<Tracked> greeting_;   // owns the attempts at a handshake, which end with the open connection
  // Handshakes failed since the connection opened; chooses the wait before the next.
  std::int32_t greetings_ = 0;
  std::set<std::int32_t> lateGreetings_;  // handshakes over this connection that may still be answered
  Ref<Promise<>> connecting_;             // pending until the server has answered the handshake
  bool isConnected_ = false;
  bool resubscribes_ = true;  // after the next handshake
  // Kept after a close, so that the Disconnected status can still name it.
  std::string clientId_;
  std::map<std::string, Subscription> subscriptions_;
  std::deque<Request> requests_;  // in the order in which their answers are delivered
};

}  // namespace Veltro
