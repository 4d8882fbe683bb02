#include "app/clubs/realtime/ChatClient.h"

#include <mutex>

#include "base/Clock.h"
#include "base/Json.h"
#include "lumen/net/WebSocket.h"

namespace Veltro {
namespace {

constexpr TimeSpan PingInterval = TimeSpan::FromSeconds(5);
constexpr TimeSpan LongestSilence = TimeSpan::FromSeconds(15);

std::vector<std::string> TextsOf(const JsonValue& list) {
  std::vector<std::string> texts;
  for (const JsonValue text : list.EachItem()) texts.push_back(text.AsString());
  return texts;
}

void Write(JsonWriter& json, const std::vector<std::string>& texts) {
  json.BeginArray();
  for (const std::string& text : texts) json.Value(text);
  json.EndArray();
}

}  // namespace

// What the socket's thread leaves for the next Service.
struct ChatClient::Inbox {
  std::mutex mutex;
  bool opened = false;
  std::vector<std::string> frames;
  std::optional<ChatDisconnectCause> ended;
  TimeSpan lastSign = Clock::Current().Steady();  // of life

  void Add(const auto& change) {
    const std::scoped_lock lock(mutex);
    lastSign = Clock::Current().Steady();
    change();
  }
};

ChatClient::ChatClient(IChatListener& listener, std::string url)
    : listener_(listener), url_(std::move(url)) {}

ChatClient::~ChatClient() = default;

void ChatClient::Connect(std::string applicationId, std::string version, std::string userId) {
  JsonWriter hello;
  hello.BeginObject().Key("op").Value("connect").Key("app").Value(applicationId);
  hello.Key("version").Value(version).Key("user").Value(userId).EndObject();
  greeting_ = hello.Text();
  rooms_.clear();
  isLeaving_ = false;
  lastPing_ = Clock::Current().Steady();

  const auto inbox = std::make_shared<Inbox>();
  inbox_ = inbox;
  socket_ = std::make_unique<Lumen::WebSocket>(
      url_,
      Lumen::WebSocket::Handlers{
          .Opened = [inbox] { inbox->Add([&] { inbox->opened = true; }); },
          .Received =
              [inbox](std::string text) { inbox->Add([&] { inbox->frames.push_back(std::move(text)); }); },
          .Ponged = [inbox] { inbox->Add([] {}); },
          .Ended =
              [inbox](const Failure& why) {
                const auto cause = why ? ChatDisconnectCause::ConnectionLost : ChatDisconnectCause::ByServer;
                inbox->Add([&] { inbox->ended = cause; });
              }});
  SetState(ChatState::ConnectingToFrontEnd);
}

void ChatClient::Service() {
  if (!socket_) return;
  const auto inbox = inbox_;
  bool opened = false;
  std::optional<ChatDisconnectCause> ended;
  std::vector<std::string> frames;
  TimeSpan lastSign;
  {
    const std::scoped_lock lock(inbox->mutex);
    opened = std::exchange(inbox->opened, false);
    ended = inbox->ended;
    frames.swap(inbox->frames);
    lastSign = inbox->lastSign;
  }
  if (opened) socket_->Send(greeting_);
  for (const std::string& frame : frames) {
    if (inbox == inbox_) Take(frame);  // the listener may have connected anew
  }
  if (inbox != inbox_) return;

  const TimeSpan now = Clock::Current().Steady();
  if (ended) return End(isLeaving_ ? ChatDisconnectCause::ByClient : *ended);
  if (now - lastSign >= LongestSilence) return End(ChatDisconnectCause::Timeout);
  if (now - lastPing_ >= PingInterval) {
    lastPing_ = now;
    socket_->Ping();
  }
}

void ChatClient::Take(const std::string& text) {
  try {
    Take(*KeptJson::Parse(text, 32));
  } catch (const JsonException& exception) {
    listener_.OnWarning(exception.what());
  }
}

void ChatClient::Take(const JsonValue& frame) {
  const std::string op = frame["op"].AsString();
  if (op == "connected") {
    SetState(ChatState::ConnectedToFrontEnd);
    listener_.OnConnected();
  } else if (op == "refused") {
    listener_.OnWarning("Refused: " + frame["cause"].AsString());
    End(ChatDisconnectCause::Refused);
  } else if (op == "subscribed") {
    const std::vector<std::string> channels = TextsOf(frame["channels"]);
    std::vector<bool> results;
    for (const JsonValue result : frame["results"].EachItem()) results.push_back(result.AsBool());
    results.resize(channels.size());
    for (std::size_t i = 0; i < channels.size(); ++i) {
      if (results[i]) rooms_.insert(channels[i]);
    }
    listener_.OnSubscribed(channels, results);
  } else if (op == "unsubscribed") {
    const std::vector<std::string> channels = TextsOf(frame["channels"]);
    for (const std::string& channel : channels) rooms_.erase(channel);
    listener_.OnUnsubscribed(channels);
  } else if (op == "messages") {
    listener_.OnGetMessages(frame["channel"].AsString(), TextsOf(frame["senders"]),
                            TextsOf(frame["messages"]));
  }
}

void ChatClient::Subscribe(std::vector<std::string> channels, std::int32_t pastMessages) {
  JsonWriter frame;
  frame.BeginObject().Key("op").Value("subscribe").Key("channels");
  Write(frame, channels);
  frame.Key("history").Value(pastMessages).EndObject();
  Send(frame);
}

bool ChatClient::Publish(const std::string& channel, const std::string& message) {
  if (state_ != ChatState::ConnectedToFrontEnd || !rooms_.contains(channel)) return false;
  JsonWriter frame;
  frame.BeginObject().Key("op").Value("publish").Key("channel").Value(channel);
  frame.Key("message").Value(message).EndObject();
  Send(frame);
  return true;
}

void ChatClient::Send(const JsonWriter& frame) {
  if (socket_) socket_->Send(frame.Text());
}

void ChatClient::Disconnect() {
  if (!socket_) return;
  isLeaving_ = true;
  socket_->Close();
}

void ChatClient::End(ChatDisconnectCause cause) {
  socket_.reset();
  inbox_.reset();
  rooms_.clear();
  cause_ = cause;
  SetState(ChatState::Disconnected);
  listener_.OnDisconnected();
}

void ChatClient::SetState(ChatState state) {
  state_ = state;
  listener_.OnChatStateChange(state);
}

}  // namespace Veltro
