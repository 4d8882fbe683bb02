/*
 * Speaks a protocol of requests and answers over one websocket at a time: a handshake first, then
 * subscriptions, then channel messages handed to their receivers. An opened connection leads to
 * Greet, and the answer comes back through Receive and DeliverAnswers to WhenWelcome, which marks
 * the client connected and restores its channels. Subscriptions made before that wait on the
 * promise connecting_. StartOver replaces this promise once it is settled and moves unanswered
 * subscriptions over to it, so a break in between costs no subscriber its place.
 */
#include "backend/realtime/WebsocketClient.h"

#include <algorithm>
#include <array>

#include "lumen/scene/Frames.h"

namespace Veltro {
namespace {

using enum Websocket::LogLevel;

// Counts for each request from the moment it is queued in Send, the handshake included.
constexpr TimeSpan RequestTimeout = TimeSpan::FromSeconds(10);

// By Websocket::LogLevel.
constexpr std::array CoreLevels{LogLevel::Debug, LogLevel::Debug, LogLevel::Info,
                                LogLevel::Warn,  LogLevel::Warn,  LogLevel::Warn};

}  // namespace

WebsocketClient::WebsocketClient(Ref<IWebsocketConnectionFactory> connections, Ref<IMessageFactory> messages,
                                 Ref<const IMessageParser> parser, Ref<IDeferredCallFactory> deferredCalls)
    : connections_(std::move(connections)),
      messages_(std::move(messages)),
      parser_(std::move(parser)),
      deferredCalls_(std::move(deferredCalls)) {}

template <class... Arguments>
void WebsocketClient::Write(Websocket::LogLevel level, std::string_view format,
                            const Arguments&... arguments) const {
  if (level < logLevel_) return;
  // The level is the index into CoreLevels, so the enumeration and the array have to grow
  // together.
  Log::LogWithLevel(CoreLevels[static_cast<std::size_t>(level)], this, format, arguments...);
}

// The same address again changes nothing, not even the wish to resubscribe. The first address
// opens a connection only if a subscriber is waiting already; otherwise the first SubscribeTo does
// it. A different address later replaces the connection at once.
void WebsocketClient::Initialise(const std::string& url, bool shouldResubscribe) {
  if (url_ == url) return;
  const bool isFirst = !url_;
  url_ = url;
  Write(Debug, "Initialised with url {0}", url);
  if (isFirst && !IsConnecting()) return;
  // False holds for one handshake, as WhenWelcome sets it back to true. Settled subscriptions then
  // stay in the map without being asked for again.
  resubscribes_ = shouldResubscribe || isFirst;
  OpenConnection();
}

void WebsocketClient::Connect() {
  if (IsConnecting()) return;
  connecting_ = MakeRef<Promise<>>();
  // Without an address the promise just stays pending, and the first Initialise finds it and opens
  // the connection.
  if (url_) OpenConnection();
}

void WebsocketClient::OpenConnection() {
  Write(Debug, "Connect");
  // The former owner of listeners ends here, before the former connection is let go, so a late
  // close of that one can't reset the state of the new one.
  const Tracked* self = &listening_.emplace();
  connection_ = connections_->Create(*url_);
  connection_->OnLog.Add(
      self, [this](Websocket::LogLevel level, const std::string& line) { Write(level, "{0}", line); });
  connection_->OnOpen.Add(self, [this] { WhenOpened(); });
  connection_->OnClose.Add(self, [this] { WhenClosed(); });
  connection_->OnMessage.Add(self, [this](const std::string& text) { Receive(text); });
  greeting_.reset();
  // Until the next welcome, Send refuses everything but a handshake.
  isConnected_ = false;
  StartOver();
  connection_->Open();
  Tell(WebsocketStatus::Connecting, "");
}

// What was asked over an earlier connection gets no answer any more, so it is asked again.
void WebsocketClient::StartOver() {
  // A settled promise can't stand for the next handshake. A pending one is kept, together with
  // those who wait on it.
  if (!IsConnecting()) connecting_ = MakeRef<Promise<>>();
  for (const Request& request : std::exchange(requests_, {})) request.Timeout->Abort();
  // Subscribe puts the entry back after the handshake. Erasing it meanwhile keeps the second
  // StartOver, the one in Greet, from hanging the same subscription on connecting_ twice. Settled
  // entries stay for Resubscribe.
  std::erase_if(subscriptions_, [this](const auto& entry) {
    if (entry.second.Outcome->State() != PromiseState::Pending) return false;
    SubscribeOnceConnected(entry.first, entry.second);
    return true;
  });
}

// Runs again when the same connection recovers, so the count of attempts and the set of late
// handshakes begin anew.
void WebsocketClient::WhenOpened() {
  Write(Debug, "Connection established with websocket server");
  greeting_.emplace();
  greetings_ = 0;
  lateGreetings_.clear();
  Greet();
}

// As long as that fails, it is tried again like the connection itself.
void WebsocketClient::Greet() {
  StartOver();
  const Tracked* self = &*greeting_;
  // Both the listener and the deferred call belong to greeting_, so a close ends the series. The
  // first failure waits WaitBeforeRetry(0), which is 0.1 seconds, the second 1.1.
  connecting_->Fail(self, [this, self](const Failure&) {
    deferredCalls_->Execute(Websocket::WaitBeforeRetry(greetings_++), Listener<>(self, [this] { Greet(); }));
  });
  // The outcome is connecting_ itself, so an answer, a refusal or a timeout settles directly what
  // the subscribers wait for.
  Send(messages_->CreateHandshakeRequest(), connecting_);
}

void WebsocketClient::WhenWelcome(IHandshakeResponse& answer, const Ref<Promise<>>& outcome) {
  connection_->SetPingTimeout(answer.PingTimeout);
  connection_->StartPeriodicPing();
  // Has to be set before the Dispatch below, which makes the waiting subscriptions call Send. They
  // are then pending in the map, and Resubscribe, coming last, passes over them.
  isConnected_ = true;
  clientId_ = answer.ClientId;
  outcome->Dispatch();
  if (std::exchange(resubscribes_, true)) Resubscribe();
  Tell(WebsocketStatus::Connected, clientId_);
}

// Requests under way stay queued. If the connection recovers before they time out, StartOver asks
// for the pending subscriptions again.
void WebsocketClient::WhenClosed() {
  greeting_.reset();
  isConnected_ = false;
  Tell(WebsocketStatus::Disconnected, clientId_);
}

Ref<Promise<>> WebsocketClient::Disconnect() {
  const auto self = shared_from_this();  // listeners may let go of the client
  // Goes first, because the failure of connecting_ below would otherwise schedule another
  // handshake.
  greeting_.reset();
  const auto closed = connection_ ? connection_->Close() : MakeRef<Promise<>>();
  if (!connection_) closed->Dispatch();
  const auto left = MakeFailure<OperationAbortedException>("Disconnected");
  if (connecting_) connecting_->ReportFail(left);
  // The next connection may be somebody else's, so it begins without channels.
  for (const auto& [channel, subscription] : std::exchange(subscriptions_, {})) {
    // The exchange has emptied the member beforehand: the Fail listener from SubscribeTo searches
    // and erases in subscriptions_, which must not be the map being walked.
    subscription.Outcome->ReportFail(left);
  }
  return closed;
}

Ref<Promise<>> WebsocketClient::SubscribeTo(const std::string& channel, Receiver receiver) {
  const auto self = shared_from_this();
  const auto subscribed = MakeRef<Promise<>>();
  // Compares the promise as well as the channel, since a newer subscription may have taken the
  // entry over and must survive the failure of the older one. The pointer is bare because a Ref
  // would make the promise hold itself.
  subscribed->Fail(this, [this, channel, outcome = subscribed.Get()](const Failure&) {
    const auto found = subscriptions_.find(channel);
    if (found != subscriptions_.end() && found->second.Outcome.Get() == outcome) subscriptions_.erase(found);
  });
  subscribed->Then(this, [this] { Tell(WebsocketStatus::Subscribed, clientId_); });

  const Subscription subscription{std::move(receiver), subscribed};
  // With the management off and no connection, Subscribe runs straight into the refusal in Send,
  // and the caller gets a promise that has failed with InvalidOperationException.
  if (isConnected_ || !managesConnection_) {
    Subscribe(channel, subscription);
  } else {
    Write(Debug, "AutoManageConnection is true, attempting to auto connect");
    Connect();
    SubscribeOnceConnected(channel, subscription);
  }
  return subscribed;
}

void WebsocketClient::SubscribeOnceConnected(const std::string& channel, const Subscription& subscription) {
  connecting_->Then(this, [this, channel, subscription] { Subscribe(channel, subscription); });
  // A failed handshake fails the subscription too. This listener touches the outcome alone and so
  // needs no owner, unlike the one above, which calls the client.
  connecting_->Fail([outcome = subscription.Outcome](const Failure& why) { outcome->ReportFail(why); });
}

void WebsocketClient::Subscribe(const std::string& channel, const Subscription& subscription) {
  Write(Debug, "Subscribing to {0}", channel);
  // Entered before the request leaves, so that a channel message ahead of the answer finds its
  // receiver, and a failure finds the entry to erase.
  subscriptions_.insert_or_assign(channel, subscription);
  Send(messages_->CreateSubscribeRequest(channel), subscription.Outcome);
}

void WebsocketClient::Resubscribe() {
  // Walks a copy, because Restore changes subscriptions_ through SubscribeTo.
  for (const auto& [channel, subscription] : std::map(subscriptions_)) {
    // What is pending has just been asked for.
    if (subscription.Outcome->State() != PromiseState::Pending) Restore(channel, subscription);
  }
}

// Whoever receives hears nothing of this, so the subscription stays whatever becomes of it.
void WebsocketClient::Restore(const std::string& channel, const Subscription& subscription) {
  Write(Debug, "Restoring subscription to channel {0}", channel);
  SubscribeTo(channel, subscription.Receive)
      ->Then(this,
             [this, channel] { Write(Debug, "Successfully restored subscription to channel {0}", channel); })
      ->Fail(this, [this, channel, subscription](const Failure& why) {
        Write(Error, "Failed to restore subscription to channel {0}: {1}", channel, why);
        // The listener in SubscribeTo was added earlier and has erased the failed entry, so this
        // puts the former one back. If somebody has subscribed to the channel meanwhile, theirs
        // stays and nothing is repeated.
        const bool isLatest = subscriptions_.try_emplace(channel, subscription).second;
        // A timeout is worth another request at once; a refusal waits for the next handshake.
        const bool isLate = static_cast<bool>(dynamic_pointer_cast<const WebsocketTimeoutException>(why));
        if (isLatest && isLate && isConnected_) Restore(channel, subscription);
      });
}

// A text that doesn't leave is asked for again over the next connection.
void WebsocketClient::Send(const Ref<IWebsocketControlMessage>& message, const Ref<Promise<>>& outcome) {
  const std::string type(ControlMessageTypeNames.Text(message->Type));
  if (!isConnected_ && message->Type != ControlMessageType::Handshake) {
    const std::string why = Format("Trying to send {0} message before connecting", type);
    Write(Warning, "{0}", why);
    return outcome->ReportFail(MakeFailure<InvalidOperationException>(why));
  }
  const auto timeout =
      deferredCalls_->Execute(RequestTimeout, Listener<>(this, [this, id = message->Id] { WhenLate(id); }));
  // Queued before the text is sent, so that the answer finds its request.
  requests_.push_back({message, outcome, timeout});
  Write(Debug, "Sending {0} request: {1}", type, message->Payload);
  connection_->Send(message->Payload)->Then(this, [this, type] {
    Write(Debug, "Waiting for {0} response...", type);
  });
}

// The pointer holds until the request leaves the queue.
WebsocketClient::Request* WebsocketClient::FindRequest(std::int32_t id) {
  const auto found = std::ranges::find(requests_, id, [](const Request& one) { return one.Message->Id; });
  return found == requests_.end() ? nullptr : &*found;
}

void WebsocketClient::WhenLate(std::int32_t id) {
  const auto self = shared_from_this();
  // Found without a check, because whoever takes a request off the queue also aborts its timer;
  // new code has to keep to that. It is a copy, as listeners told of the failure may change the
  // queue.
  const Request late = *FindRequest(id);
  const std::string why =
      Format("Timeout waiting for {0} response after {1} seconds",
             ControlMessageTypeNames.Text(late.Message->Type), RequestTimeout.TotalSeconds());
  if (late.Outcome->State() == PromiseState::Pending) Write(Warning, "{0}", why);
  if (late.Message->Type == ControlMessageType::Handshake) lateGreetings_.insert(id);
  late.Outcome->ReportFail(MakeFailure<WebsocketTimeoutException>(why));
  DeliverAnswers();
}

// In the order of the requests: an answer waits until each earlier request is settled.
void WebsocketClient::DeliverAnswers() {
  while (!requests_.empty()) {
    const Request next = requests_.front();
    const bool isPending = next.Outcome->State() == PromiseState::Pending;
    // With requests 4 and 5 under way and an answer to 5 alone, the loop stops at 4. When 4 times
    // out, WhenLate calls again, 4 is dropped as settled and 5 is delivered in the same pass.
    if (isPending && !next.Answer) return;
    // Removed before its outcome is told, because listeners may send further requests or
    // disconnect.
    requests_.pop_front();
    next.Timeout->Abort();
    if (!isPending) continue;
    if (next.Answer->Error) {
      next.Outcome->ReportFail(MakeFailure<WebsocketException>(*next.Answer->Error));
    } else if (next.Message->Type == ControlMessageType::Handshake) {
      // Relies on the parser's promise that the answer to a handshake is an IHandshakeResponse.
      WhenWelcome(*dynamic_pointer_cast<IHandshakeResponse>(next.Answer), next.Outcome);
    } else {
      next.Outcome->Dispatch();
    }
  }
}

void WebsocketClient::Receive(const std::string& text) {
  const auto self = shared_from_this();  // receivers may let go of the client
  KeptJson json;
  try {
    json = KeptJson::Parse(text, KeptJson::AnswerDepth);
  } catch (const JsonException&) {
  }
  // A failed parse is no error, since a ping need not be JSON. AnswerPing drops the text if it
  // isn't one.
  if (!json->IsObject()) return AnswerPing(text);

  if (const auto message = Read([&] { return parser_->ParseChannelMessage(json); })) {
    const auto found = subscriptions_.find(message->Channel);
    // Calls a copy of the receiver, which may subscribe anew or disconnect and so destroy the
    // entry that holds it.
    if (found != subscriptions_.end()) Receiver(found->second.Receive)(message->Data);
  }
  // Read first for the id alone, as the type is known only from the request that the id leads to;
  // then it is read again as that type.
  const auto answer = Read([&] { return parser_->ParseControlMessage(*json, ControlMessageType::Unknown); });
  if (!answer) return;
  Request* request = FindRequest(answer->Id);
  // If handshake 1 has timed out and 2 is waiting, an answer with id 1 settles 2. The answer to 2
  // then finds no request and is ignored.
  if (!request && lateGreetings_.contains(answer->Id)) {
    // A slow server answers the last handshake while the next one waits.
    const auto isGreeting = [](const Request& one) {
      return one.Message->Type == ControlMessageType::Handshake;
    };
    const auto next = std::ranges::find_if(requests_, isGreeting);
    if (next != requests_.end()) request = &*next;
  }
  if (!request) return;
  // An answer that can't be read leaves this empty, and the request goes on waiting for its
  // timeout.
  request->Answer = Read([&] { return parser_->ParseControlMessage(*json, request->Message->Type); });
  DeliverAnswers();
}

void WebsocketClient::AnswerPing(const std::string& text) {
  if (!parser_->IsPing(text)) return;
  Write(Debug, "Received ping {0}, sending pong", text);
  // The pong is the same text. It goes past the client's own Send, as no answer to it is awaited.
  connection_->Send(text)->Then(this, [this, text] { Write(Debug, "Sent pong {0}", text); });
}

// Listeners that throw don't keep the client from its work.
void WebsocketClient::Tell(WebsocketStatus status, const std::string& clientId) const {
  Lumen::Frames::Attempt(nullptr, [&] { OnStateChanged.Raise(status, clientId); });
}

// What can't be read leaves a line and is skipped.
template <class Parse>
auto WebsocketClient::Read(Parse parse) const -> decltype(parse()) {
  try {
    return parse();
  } catch (...) {
    Write(Debug, "An error occured: {0}", CurrentFailure());
    return {};
  }
}

}  // namespace Veltro
