#pragma once

#include <string>
#include <string_view>

#include "base/Json.h"
#include "base/WireNames.h"

namespace Veltro {

enum class ControlMessageType : std::int32_t { Unknown, Handshake, Subscribe, Unsubscribe };

inline constexpr auto ControlMessageTypeNames =
    NamesOf<ControlMessageType>({{ControlMessageType::Handshake, "handshake"},
                                 {ControlMessageType::Subscribe, "subscribe"},
                                 {ControlMessageType::Unsubscribe, "unsubscribe"}});

struct WebsocketError {
  std::string Message;
  std::string Name;
};
using IWebsocketError = const WebsocketError;

// A request to the server, or the answer that carries the same id.
struct WebsocketControlMessage {
  virtual ~WebsocketControlMessage() = default;

  std::int32_t Id = 0;
  ControlMessageType Type = ControlMessageType::Unknown;
  std::string Payload;  // the whole message as it travels
  Ref<IWebsocketError> Error;
};
using IWebsocketControlMessage = const WebsocketControlMessage;

struct HandshakeResponse : WebsocketControlMessage {
  std::string ClientId;
  TimeSpan PingTimeout;
};
using IHandshakeResponse = const HandshakeResponse;

struct WebsocketChannelMessage {
  std::string Channel;
  KeptJson Data;
};
using IWebsocketChannelMessage = const WebsocketChannelMessage;

// What a request fails with when the server refuses it.
class WebsocketException : public Exception {
 public:
  explicit WebsocketException(IWebsocketError& error) : Exception(error.Message), Name(error.Name) {}

  const std::string Name;
};

// What it fails with when no answer comes.
class WebsocketTimeoutException : public Exception {
 public:
  using Exception::Exception;
};

class IMessageFactory {
 public:
  virtual ~IMessageFactory() = default;
  virtual Ref<IWebsocketControlMessage> CreateHandshakeRequest() = 0;
  virtual Ref<IWebsocketControlMessage> CreateSubscribeRequest(const std::string& channel) = 0;
};

// A message of another kind gives none. One that can't be read throws.
class IMessageParser {
 public:
  virtual ~IMessageParser() = default;
  // The answer to a request of that type. For a handshake it is an IHandshakeResponse.
  virtual Ref<IWebsocketControlMessage> ParseControlMessage(const JsonValue& json,
                                                            ControlMessageType type) const = 0;
  virtual Ref<IWebsocketChannelMessage> ParseChannelMessage(const KeptJson& json) const = 0;
  virtual bool IsPing(std::string_view text) const = 0;
};

}  // namespace Veltro
