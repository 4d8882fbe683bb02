#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "backend/realtime/ActionPump.h"
#include "base/DateTime.h"

namespace Lumen {
class WebSocket;
}

namespace Veltro {

class JsonValue;
class JsonWriter;

BOOST_DEFINE_FIXED_ENUM_CLASS(ChatState, std::int32_t, Uninitialized, ConnectingToFrontEnd,
                              ConnectedToFrontEnd, Disconnected)

BOOST_DEFINE_FIXED_ENUM_CLASS(ChatDisconnectCause, std::int32_t, None, ByClient, ByServer, Timeout, Refused,
                              ConnectionLost)

// Told what happens in the chat.
class IChatListener {
 public:
  virtual ~IChatListener() = default;

  virtual void OnConnected() = 0;
  virtual void OnDisconnected() = 0;
  virtual void OnChatStateChange(ChatState state) = 0;
  virtual void OnGetMessages(const std::string& channel, const std::vector<std::string>& senders,
                             const std::vector<std::string>& messages) = 0;
  virtual void OnSubscribed(const std::vector<std::string>& channels, const std::vector<bool>& results) = 0;
  virtual void OnUnsubscribed(const std::vector<std::string>& channels) = 0;
  virtual void OnWarning(const std::string& message) = 0;
};

// A connection to the chat service: a websocket, with one JSON object a frame.
class ChatClient final : public ActionPump {
 public:
  ChatClient(IChatListener& listener, std::string url);
  ~ChatClient() override;

  // Takes the place of a connection that stands; nobody is told of that one's end.
  void Connect(std::string applicationId, std::string version, std::string userId);
  void Service();  // to be called again and again: it tells what has happened meanwhile
  void Subscribe(std::vector<std::string> channels, std::int32_t pastMessages);
  bool Publish(const std::string& channel, const std::string& message);  // false outside of it
  void Disconnect();
  ChatDisconnectCause DisconnectedCause() const { return cause_; }

 private:
  void WhenOpened();
  void WhenReceived(std::string text);
  void WhenPonged();
  void WhenEnded(Failure exception);
  void CheckServer();

  void SetState(ChatState state);
  void Send(const JsonWriter& frame);
  void Take(const JsonValue& frame);
  void End(ChatDisconnectCause cause);

  IChatListener& listener_;
  const std::string url_;
  std::unique_ptr<Lumen::WebSocket> socket_;
  std::string greeting_;  // sent once the socket is open
  ChatState state_ = ChatState::Uninitialized;
  ChatDisconnectCause cause_ = ChatDisconnectCause::None;
  std::set<std::string, std::less<>> rooms_;
  TimeSpan lastPing_;
  std::optional<TimeSpan> silentSince_;  // the first ping without an answer
  bool isLeaving_ = false;
};

}  // namespace Veltro
