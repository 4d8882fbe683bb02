#pragma once

#include "backend/realtime/IWebsocketConnection.h"
#include "base/Json.h"
#include "base/WireNames.h"

namespace Veltro {

enum class WebsocketStatus : std::int32_t { Connecting, Connected, Disconnected, Subscribed, Unsubscribed };

// As logs and analytics know them.
inline constexpr auto WebsocketStatusNames =
    NamesOf<WebsocketStatus>({{WebsocketStatus::Connecting, "ws_connecting"},
                              {WebsocketStatus::Connected, "ws_connected"},
                              {WebsocketStatus::Disconnected, "ws_disconnected"},
                              {WebsocketStatus::Subscribed, "ws_subscribed"},
                              {WebsocketStatus::Unsubscribed, "ws_unsubscribed"}});

// Brings the messages of a server's channels to whoever subscribed. It belongs to the main thread, and ends
// with its last reference.
class IWebsocketClient {
 public:
  using Receiver = Listener<KeptJson>;

  virtual ~IWebsocketClient() = default;

  // With the id that the server gave to the client; Connecting comes without one.
  Event<WebsocketStatus, std::string> OnStateChanged;

  // Nothing connects before. Another address makes a new connection at once.
  virtual void Initialise(const std::string& url, bool shouldResubscribe) = 0;
  virtual void SetLogLevel(Websocket::LogLevel level) = 0;
  virtual void SetAutoManageConnection(bool on) = 0;  // whether a subscription connects where it must
  virtual bool Connected() const = 0;

  // A channel has one receiver, the latest. It stays when the connection was lost and comes back.
  virtual Ref<Promise<>> SubscribeTo(const std::string& channel, Receiver receiver) = 0;
  virtual Ref<Promise<>> Disconnect() = 0;
};

}  // namespace Veltro
