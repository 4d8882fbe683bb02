/*
 * Writes requests as JSON with a running number and recognises what the server sends back. A
 * request carries its number as "cid", and an answer names it as "rid", which ends up in the same
 * Id field. Both parsers return null for a message of another kind, so a caller can try one after
 * the other, but a member of the wrong type can throw a JsonException.
 */
#include "app/liveops/events/LiveOpsMessagingProtocol.h"

#include <algorithm>

namespace Veltro {
Ref<IWebsocketControlMessage> LiveOpsMessagingProtocol::CreateHandshakeRequest() {
  return CreateRequest(ControlMessageType::Handshake, {});
}

Ref<IWebsocketControlMessage> LiveOpsMessagingProtocol::CreateSubscribeRequest(const std::string& channel) {
  return CreateRequest(ControlMessageType::Subscribe, channel);
}

Ref<IWebsocketControlMessage> LiveOpsMessagingProtocol::CreateRequest(ControlMessageType type,
                                                                      const Text& data) {
  const auto request = MakeRef<WebsocketControlMessage>();
  // Counted up before use, so the first request has 1. Handshakes and subscriptions share the
  // count.
  request->Id = ++lastId_;
  request->Type = type;
  JsonWriter json;
  json.BeginObject().Key("event").Value("#" + std::string(ControlMessageTypeNames.Text(type)));
  json.Key("cid").Value(request->Id);
  // A handshake passes no data, and then the member is left out instead of written as null.
  if (data) json.Key("data").Value(data);
  request->Payload = json.EndObject().Text();
  return request;
}

Ref<IWebsocketControlMessage> LiveOpsMessagingProtocol::ParseControlMessage(const JsonValue& json,
                                                                            ControlMessageType type) const {
  const auto id = json.Find("rid");
  const auto error = json.Find("error");
  const auto data = json.Find("data");
  const bool isHandshake = type == ControlMessageType::Handshake;
  // Without "rid" it is no answer at all. A handshake must also bring data or an error, so
  // {"rid":1} is null as a handshake but a message for any other type.
  if (!id || (isHandshake && !data && !error)) return nullptr;

  const auto handshake = isHandshake ? MakeRef<HandshakeResponse>() : nullptr;
  // Both names point to one object for a handshake: the derived one reaches the extra members, the
  // general one is returned.
  const Ref<WebsocketControlMessage> answer = handshake ? handshake : MakeRef<WebsocketControlMessage>();
  answer->Id = id->AsInt();
  // The text doesn't say what kind of request it answers, so the caller has to find that out by
  // the Id.
  answer->Type = isHandshake ? type : ControlMessageType::Unknown;
  answer->Payload = json.Compact();
  if (error) answer->Error = MakeRef<IWebsocketError>(error->TextOf("message"), error->TextOf("name"));
  if (handshake && data) {
    handshake->ClientId = data->TextOf("id");
    if (const auto timeout = data->Find("pingTimeout")) {
      // A negative timeout becomes zero, and fractions of a millisecond are kept.
      handshake->PingTimeout = std::max(TimeSpan(), TimeSpan::FromMilliseconds(timeout->AsDouble()));
    }
  }
  return answer;
}

Ref<IWebsocketChannelMessage> LiveOpsMessagingProtocol::ParseChannelMessage(const KeptJson& json) const {
  const auto data = json->Find("data");
  if (json->TextOf("event") != "#publish" || !data) return nullptr;
  // "data" is nested: the outer one holds the channel, the inner one the content for it.
  const auto content = data->Find("data");
  std::string channel = data->TextOf("channel");
  if (channel.empty() || !content) return nullptr;
  return MakeRef<IWebsocketChannelMessage>(std::move(channel), json.Keep(*content));
}

bool LiveOpsMessagingProtocol::IsPing(std::string_view text) const {
  // Finds a '#' directly followed by a digit anywhere in the text, without parsing it. "a #23 b"
  // is a ping, "# 1" is not, and a text shorter than two characters has no pair to match.
  return std::ranges::adjacent_find(text, [](char mark, char digit) {
           return mark == '#' && digit >= '0' && digit <= '9';
         }) != text.end();
}

}  // namespace Veltro
