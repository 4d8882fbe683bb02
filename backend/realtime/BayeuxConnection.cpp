/*
 * Exchanges Bayeux messages as JSON over a websocket or long polling, two transports with the same
 * Send and Take. Handshake settles on one of them and must come before anything else is sent. The
 * sending methods don't wait: answers arrive through Take, where Read derives the state, the
 * client id and the subscribed channels from them. Transports set the signal when something has
 * come, and the owner's thread then takes one delivery after the other until there is none.
 */
#include "backend/realtime/BayeuxConnection.h"

#include <curl/curl.h>

#include <deque>
#include <list>
#include <mutex>

#include "base/Format.h"
#include "lumen/net/NetworkTransfer.h"
#include "lumen/net/Tls.h"
#include "lumen/net/WebSocket.h"

namespace Veltro {
namespace {

using Cause = Lumen::WebSocketException::Cause;

constexpr TimeSpan LongestOpening = TimeSpan::FromSeconds(10);
// That is 16,777,216 bytes, counted over all pieces of one answer to a polling request.
constexpr std::size_t MostBytes = 16 << 20;  // of a delivery
constexpr const char* LongPolling = "long-polling";
constexpr const char* Websocket = "websocket";

}  // namespace

// Carries either messages or the reason for the end. An empty text still counts as messages, which
// is how an opened socket reports itself.
struct BayeuxConnection::Delivery {
  Text Messages;  // none at the end of the connection
  Failure Exception = {};
  Cause Why = Cause::Broken;
};

class BayeuxConnection::Transport {
 public:
  virtual ~Transport() = default;
  virtual void Send(std::string messages) = 0;
  virtual std::unique_ptr<Delivery> Take() = 0;  // none when nothing has come
};

// Its first delivery is empty and says that the connection stands.
class BayeuxConnection::Socket final : public Transport {
 public:
  Socket(const std::string& url, Signal signal)
      : signal_(std::move(signal)),
        socket_(url.starts_with("http") ? "ws" + url.substr(4) : url,
                {.Opened = [this] { Add({""}); },
                 .Received = [this](std::string text) { Add({std::move(text)}); },
                 .Ponged = {},
                 .Ended =
                     [this](const Failure& exception) {
                       // A failure of another kind has no cause to tell and counts as Broken.
                       const auto known = dynamic_pointer_cast<const Lumen::WebSocketException>(exception);
                       Add({{}, exception, known ? known->Why : Cause::Broken});
                     }}) {}

  void Send(std::string messages) override { socket_.Send(std::move(messages)); }

  std::unique_ptr<Delivery> Take() override {
    // The socket's functions and the owner's thread meet here, so the queue is touched under the
    // mutex only.
    const std::scoped_lock lock(mutex_);
    if (deliveries_.empty()) return nullptr;
    auto first = std::make_unique<Delivery>(std::move(deliveries_.front()));
    deliveries_.pop_front();
    return first;
  }

 private:
  void Add(Delivery delivery) {
    {
      const std::scoped_lock lock(mutex_);
      deliveries_.push_back(std::move(delivery));
    }
    // Set once the delivery is in the queue and the lock released: whoever wakes up finds it and
    // needn't wait for the mutex.
    signal_.Set();
  }

  Signal signal_;
  std::mutex mutex_;
  std::deque<Delivery> deliveries_;
  Lumen::WebSocket socket_;  // last, since it may call until it has gone
};

// A request for each message. The server keeps those that ask for messages until it has some.
class BayeuxConnection::Polling final : public Transport {
 public:
  Polling(std::string url, Signal signal) : url_(std::move(url)), signal_(std::move(signal)) {}

  void Send(std::string messages) override {
    requests_.emplace_back(Lumen::NetworkTransfer::Order{.Method = "POST",
                                                         .Url = url_,
                                                         .Headers = {{"Content-Type", "application/json"}},
                                                         .Body = std::move(messages),
                                                         .Authority = Lumen::Tls::TrustedAuthority()},
                           signal_);
  }

  std::unique_ptr<Delivery> Take() override {
    // Gives out whichever request has ended, not the oldest one. A connect that the server holds
    // back mustn't delay the answer to a later subscribe.
    for (auto request = requests_.begin(); request != requests_.end(); ++request) {
      if (auto delivery = request->Take()) {
        requests_.erase(request);
        return delivery;
      }
    }
    return nullptr;
  }

 private:
  class Request {
   public:
    Request(Lumen::NetworkTransfer::Order order, Signal signal)
        : transfer_(std::move(order), [signal]() mutable { signal.Set(); }) {}

    std::unique_ptr<Delivery> Take() {
      Lumen::Transfer::News news = transfer_.Take();
      if (news.Head) {
        status_ = news.Head->Status;
        statusLine_ = std::move(news.Head->StatusLine);
      }
      messages_ += news.Bytes;
      // Checked as the pieces arrive, so an endless answer is given up before it fills the memory.
      if (messages_.size() > MostBytes) return Failed(Cause::Broken, "The answer is too long");
      if (!news.End) return nullptr;
      // A text at the end is an error of the network, an empty one means that the answer is
      // complete. Only then does the status count.
      if (!news.End->empty()) return Failed(CauseOf(*news.End), *news.End);
      if (status_ != 200) return Failed(Cause::Refused, statusLine_);
      return std::make_unique<Delivery>(Delivery{std::move(messages_)});
    }

   private:
    // The network tells the reason as a text only.
    static Cause CauseOf(const std::string& error) {
      return error == curl_easy_strerror(CURLE_PEER_FAILED_VERIFICATION) ? Cause::Untrusted
                                                                         : Cause::Unreachable;
    }
    static std::unique_ptr<Delivery> Failed(Cause why, const std::string& message) {
      return std::make_unique<Delivery>(Delivery{{}, MakeFailure<Exception>(message), why});
    }

    std::int64_t status_ = 0;
    std::string statusLine_;
    std::string messages_;
    Lumen::NetworkTransfer transfer_;
  };

  const std::string url_;
  const Signal signal_;
  // A list builds the requests in place and can drop one from the middle without moving the
  // others.
  std::list<Request> requests_;
};

BayeuxConnection::BayeuxConnection(std::string url, bool allowsWebsocket, Signal signal)
    : url_(std::move(url)), signal_(std::move(signal)), isWebSocket_(allowsWebsocket) {}

BayeuxConnection::~BayeuxConnection() = default;

void BayeuxConnection::Dispose() {
  isDisposed_ = true;
  // Wakes a Handshake that is waiting on another thread, which would otherwise notice only at its
  // deadline.
  signal_.Set();
}

void BayeuxConnection::Handshake() {
  // One deadline for both transports: if the websocket is refused after 4 s, long polling has 6 s
  // left.
  const TimeSpan end = Clock::Current().Steady() + LongestOpening;
  state_ = State::Connecting;
  if (isWebSocket_) {
    transport_ = std::make_unique<Socket>(url_, signal_);
    isWebSocket_ = Opens(end);
    // The socket's opening delivery is empty and a refusal concerns only the websocket. Take would
    // pass either on as news if it stayed.
    first_ = nullptr;
  }
  if (!isWebSocket_) transport_ = std::make_unique<Polling>(url_, signal_);

  JsonWriter message = Message("/meta/handshake");
  message.Key("version").Value("1.0").Key("supportedConnectionTypes").BeginArray();
  // Offers both types over a websocket, but just long polling once the websocket is out of the
  // question.
  if (isWebSocket_) message.Value(Websocket);
  Send(std::move(message.Value(LongPolling).EndArray()));
  // Polling has nothing to open, so its first sign of life is the answer to the handshake itself.
  // That stays in first_ for Take. A refusal is final here, as no other transport is left.
  if (!isWebSocket_ && !Opens(end)) throw Exception(first_->Exception->what());
}

// Tells whether the server accepts this transport.
bool BayeuxConnection::Opens(TimeSpan end) {
  Await(signal_, end - Clock::Current().Steady(), [this] {
    if (!isDisposed_) first_ = transport_->Take();
    return isDisposed_ || first_;
  });
  // Dispose ends the wait with nothing received as well, and so leads to the same exception.
  if (!first_) throw InvalidOperationException("Nobody has answered in time");
  if (first_->Messages) return true;
  if (first_->Why == Cause::Refused) return false;
  const std::string why = first_->Exception->what();
  // A certificate that fails isn't absence: the different type lets the caller tell a server that
  // doesn't suit from one that can't be reached.
  if (first_->Why == Cause::Untrusted) throw Exception(why);
  throw InvalidOperationException(why);
}

void BayeuxConnection::Connect() {
  // Stays set until Read sees an answer on "/meta/connect", so repeated calls don't pile up
  // requests.
  if (std::exchange(isConnecting_, true)) return;
  JsonWriter message = Message("/meta/connect");
  Send(std::move(message.Key("connectionType").Value(isWebSocket_ ? Websocket : LongPolling)));
}

void BayeuxConnection::Subscribe(const std::string& channel) {
  Send(std::move(Message("/meta/subscribe").Key("subscription").Value(channel)));
}

void BayeuxConnection::Unsubscribe(const std::string& channel) {
  Send(std::move(Message("/meta/unsubscribe").Key("subscription").Value(channel)));
}

void BayeuxConnection::Disconnect() { Send(Message("/meta/disconnect")); }

// Leaves the object and the array open so that the caller can add keys; Send closes both. Ids
// count up from "1", and the client id is missing until the handshake has been answered.
JsonWriter BayeuxConnection::Message(const char* channel) {
  JsonWriter message;
  message.BeginArray().BeginObject().Key("channel").Value(channel);
  message.Key("id").Value(std::to_string(++messageCount_));
  if (!clientId_.empty()) message.Key("clientId").Value(clientId_);
  return message;
}

void BayeuxConnection::Send(JsonWriter message) {
  transport_->Send(std::move(message.EndObject().EndArray()).Text());
}

std::optional<BayeuxConnection::News> BayeuxConnection::Take() {
  // After the end nothing more is taken, so a socket that closes after a farewell doesn't report a
  // second end.
  if (Now() == State::Disconnected) return {};
  const auto delivery = first_ ? std::move(first_) : transport_->Take();
  if (!delivery) return {};
  News news;
  if (delivery->Messages) {
    news.Messages = KeptJson::Parse(*delivery->Messages, KeptJson::AnswerDepth);
    for (const JsonValue message : news.Messages->EachItem()) Read(message, news);
  } else {
    news.Exception = delivery->Exception;
    // The exchange yields the state before: a failure while still connecting brings the exception,
    // but no Disconnects.
    news.Disconnects = state_.exchange(State::Disconnected) == State::Connected;
  }
  return news;
}

void BayeuxConnection::Read(const JsonValue& message, News& news) {
  const std::string channel = message.TextOf("channel");
  const auto verdict = message.Find("successful");
  // Messages without a verdict, such as those with data, don't count as refused.
  const bool isRefused = verdict && !verdict->AsBool();
  if (channel == "/meta/handshake") {
    if (isRefused) {
      state_ = State::Disconnected;
      news.Exception = MakeFailure<Exception>("The handshake was refused: " + message.TextOf("error"));
    } else {
      state_ = State::Connected;
      clientId_ = message["clientId"].AsString();
      news.Connects = true;
    }
    return;
  }
  // Even a refused request is over and allows the next one.
  if (channel == "/meta/connect") isConnecting_ = false;
  // The channels follow the server's answers, not the requests, so IsSubscribed is false until the
  // server has agreed.
  if (channel == "/meta/subscribe" && !isRefused) channels_.insert(message.TextOf("subscription"));
  if (channel == "/meta/unsubscribe" && !isRefused) channels_.erase(message.TextOf("subscription"));

  const auto advice = message.Find("advice");
  // A refusal with this advice means that the server no longer knows the client id. Only a new
  // handshake helps, so the connection counts as ended.
  const bool isForgotten = isRefused && advice && advice->TextOf("reconnect") == "handshake";
  // The check of the state keeps Disconnects to one, should a delivery contain several such
  // messages.
  if ((channel == "/meta/disconnect" || isForgotten) && Now() == State::Connected) {
    state_ = State::Disconnected;
    news.Disconnects = true;
  }
}

}  // namespace Veltro
