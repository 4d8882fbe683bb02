#pragma once

#include "backend/realtime/WebsocketMessages.h"

namespace Veltro {

// How the live-operations server writes what a websocket client sends and receives.
class LiveOpsMessagingProtocol final : public IMessageFactory, public IMessageParser {
 public:
  Ref<IWebsocketControlMessage> CreateHandshakeRequest() override;
  Ref<IWebsocketControlMessage> CreateSubscribeRequest(const std::string& channel) override;

  Ref<IWebsocketControlMessage> ParseControlMessage(const JsonValue& json,
                                                    ControlMessageType type) const override;
  Ref<IWebsocketChannelMessage> ParseChannelMessage(const KeptJson& json) const override;
  bool IsPing(std::string_view text) const override;

 private:
  Ref<IWebsocketControlMessage> CreateRequest(ControlMessageType type, const Text& data);

  std::int32_t lastId_ = 0;  // counts on over all connections
};

}  // namespace Veltro
