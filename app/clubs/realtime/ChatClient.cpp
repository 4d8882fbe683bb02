/*
 * Speaks a small JSON protocol over a websocket and tells a listener what comes of it. The
 * socket's handlers are wrapped by Bring and worked off in Service, which also sends pings and
 * gives up on a silent server. Connect opens the socket and sends the greeting once it is open;
 * only the server's "connected" makes the client ready, and a channel can be written to only after
 * its subscription is confirmed. Each ending passes through End, except when Connect replaces a
 * connection.
 */
#include "app/clubs/realtime/ChatClient.h"

#include "base/Clock.h"
#include "base/Json.h"
#include "core/utilities/StringExtensions.h"
#include "lumen/net/WebSocket.h"

namespace Veltro {
namespace {

constexpr TimeSpan PingInterval = TimeSpan::FromSeconds(5);
constexpr TimeSpan LongestSilence = TimeSpan::FromSeconds(10);  // after a ping
constexpr std::int32_t LongestText = 300;                       // our own fields take less
constexpr std::int32_t MostLines = 5;

std::vector<std::string> TextsOf(const JsonValue& list) {
  std::vector<std::string> texts;
  for (const JsonValue text : list.EachItem()) texts.push_back(text.AsString());
  return texts;
}

// Anybody may have written them, and a text of any length would have to be laid out.
std::vector<std::string> WrittenTextsOf(const JsonValue& list) {
  std::vector<std::string> texts = TextsOf(list);
  for (std::string& text : texts) {
    text.resize(StringExtensions::FirstCharacters(text, LongestText).size());
    std::int32_t lines = 1;
    for (char& letter : text) {
      // With five lines allowed, the first four breaks stay; the fifth and all later ones become
      // blanks, so the text keeps its length.
      if (letter == '\n' && ++lines > MostLines) letter = ' ';
    }
  }
  return texts;
}

void Write(JsonWriter& json, const std::vector<std::string>& texts) {
  json.BeginArray();
  for (const std::string& text : texts) json.Value(text);
  json.EndArray();
}

}  // namespace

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
  // The first ping is due five seconds from now. It doesn't wait for the socket to open, so an
  // attempt that gets nowhere runs into the timeout too.
  lastPing_ = Clock::Current().Steady();
  silentSince_.reset();

  // The old socket goes before its pending actions are forgotten, so it can't add more that would
  // then act on the new one.
  socket_.reset();
  ForgetConnection();
  socket_ = std::make_unique<Lumen::WebSocket>(
      url_, Lumen::WebSocket::Handlers{.Opened = Bring(&ChatClient::WhenOpened),
                                       .Received = Bring(&ChatClient::WhenReceived),
                                       .Ponged = Bring(&ChatClient::WhenPonged),
                                       .Ended = Bring(&ChatClient::WhenEnded)});
  SetState(ChatState::ConnectingToFrontEnd);
}

void ChatClient::Service() {
  Bring (&ChatClient::CheckServer)();  // behind what has come from it
  RunActions();
}

void ChatClient::CheckServer() {
  if (!socket_) return;
  const TimeSpan now = Clock::Current().Steady();
  if (silentSince_ && now - *silentSince_ >= LongestSilence) {
    // If the server doesn't answer the closing either, the silence ends it, but it still counts as
    // her own leaving.
    return End(isLeaving_ ? ChatDisconnectCause::ByClient : ChatDisconnectCause::Timeout);
  }
  if (now - lastPing_ < PingInterval) return;
  lastPing_ = now;
  // Keeps the time of the first unanswered ping. With pings at 5 and 10 seconds it stays at 5, so
  // the end comes at 15 instead of moving with each ping.
  if (!silentSince_) silentSince_ = now;
  socket_->Ping();
}

void ChatClient::WhenOpened() {
  silentSince_.reset();
  socket_->Send(greeting_);
}

void ChatClient::WhenPonged() { silentSince_.reset(); }

void ChatClient::WhenEnded(Failure exception) {
  if (isLeaving_) return End(ChatDisconnectCause::ByClient);
  End(exception ? ChatDisconnectCause::ConnectionLost : ChatDisconnectCause::ByServer);
}

void ChatClient::WhenReceived(std::string text) {
  // Any frame proves that the server is alive, even one that can't be read.
  silentSince_.reset();
  try {
    Take(*KeptJson::Parse(text, KeptJson::AnswerDepth));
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
    // Results that are missing become false and surplus ones are dropped, so the loop stays in
    // range and the listener gets lists of equal length.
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
    const std::vector<std::string> senders = WrittenTextsOf(frame["senders"]);
    const std::vector<std::string> messages = WrittenTextsOf(frame["messages"]);
    // Thrown before the listener hears of any message; WhenReceived turns it into a warning and
    // the connection stands.
    if (senders.size() != messages.size()) throw JsonException("Not every message has a sender");
    listener_.OnGetMessages(frame["channel"].AsString(), senders, messages);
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
  // True means only that the frame was handed to the socket.
  if (isLeaving_ || state_ != ChatState::ConnectedToFrontEnd || !rooms_.contains(channel)) return false;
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
  // Set before closing, so that the end is put down to the client even if it arrives with an
  // error.
  isLeaving_ = true;
  socket_->Close();
}

void ChatClient::End(ChatDisconnectCause cause) {
  socket_.reset();
  ForgetConnection();
  rooms_.clear();
  // Stored before the listener is called, as it may ask for the cause from there.
  cause_ = cause;
  SetState(ChatState::Disconnected);
  listener_.OnDisconnected();
}

void ChatClient::SetState(ChatState state) {
  state_ = state;
  listener_.OnChatStateChange(state);
}

}  // namespace Veltro
