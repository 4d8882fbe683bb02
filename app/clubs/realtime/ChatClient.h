#pragma once

#include <memory>
#include <set>

#include "app/clubs/realtime/IChatClient.h"
#include "backend/realtime/ActionPump.h"
#include "base/DateTime.h"

namespace Lumen {
class WebSocket;
}

namespace Veltro {

class JsonValue;
class JsonWriter;

// Speaks to the chat service over a websocket, one JSON object a frame.
class ChatClient final : public IChatClient, public ActionPump {
 public:
  ChatClient(IChatListener& listener, std::string url);
  ~ChatClient() override;

  void Connect(std::string applicationId, std::string version, std::string userId) override;
  void Service() override;
  void Subscribe(std::vector<std::string> channels, std::int32_t pastMessages) override;
  bool Publish(const std::string& channel, const std::string& message) override;
  void Disconnect() override;
  ChatDisconnectCause DisconnectedCause() const override { return cause_; }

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
