/*
 * Checks the exact text of the requests and how sample messages from the server are sorted and
 * read. Every test makes its own protocol object, so the numbering starts at 1 and the tests don't
 * depend on their order.
 */
#include "app/liveops/events/LiveOpsMessagingProtocol.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

TEST(LiveOpsMessagingProtocolTest, NumbersItsRequests) {
  LiveOpsMessagingProtocol protocol;
  // The whole text is compared, so the order of the members counts, and so does the absence of
  // "data".
  EXPECT_EQ(protocol.CreateHandshakeRequest()->Payload, R"({"event":"#handshake","cid":1})");
  EXPECT_EQ(protocol.CreateSubscribeRequest("a")->Payload, R"({"event":"#subscribe","cid":2,"data":"a"})");
  // The subscription in between took 2, which shows that both kinds share one count.
  EXPECT_EQ(protocol.CreateHandshakeRequest()->Id, 3);
}

TEST(LiveOpsMessagingProtocolTest, TellsMessagesApart) {
  const LiveOpsMessagingProtocol protocol;
  // Tries all the parsers on the same text and joins what they accept, so a text that two of them
  // take shows both words. An empty result means that none took it.
  const auto kindOf = [&](const char* text) -> std::string {
    const KeptJson json = KeptJson::Parse(text);
    std::string kind;
    if (protocol.ParseControlMessage(*json, ControlMessageType::Handshake)) kind += "handshake ";
    if (protocol.ParseControlMessage(*json, ControlMessageType::Subscribe)) kind += "answer ";
    if (const auto message = protocol.ParseChannelMessage(json)) kind += message->Data->Compact();
    return kind;
  };
  EXPECT_EQ(kindOf(R"({"rid":1,"data":{"id":"x"}})"), "handshake answer ");
  EXPECT_EQ(kindOf(R"({"rid":1,"error":{}})"), "handshake answer ");
  // Neither data nor error, so it is refused as a handshake only.
  EXPECT_EQ(kindOf(R"({"rid":1})"), "answer ");
  EXPECT_EQ(kindOf(R"({"event":"#publish","data":{"channel":"a","data":{"b":1}}})"), R"({"b":1})");
  // The channel is missing here, and in the next sample the '#' before the event's name.
  EXPECT_EQ(kindOf(R"({"event":"#publish","data":{"data":{"b":1}}})"), "");
  EXPECT_EQ(kindOf(R"({"event":"publish","data":{"channel":"a","data":{}}})"), "");
  // The handshake attempt gives null before it looks at the number. The second attempt reads "one"
  // as a number and throws.
  EXPECT_THROW(kindOf(R"({"rid":"one"})"), JsonException);

  for (const char* ping : {"#1", "a #23 b", "##4"}) EXPECT_TRUE(protocol.IsPing(ping)) << ping;
  for (const char* other : {"", "#", "# 1", "1#"}) EXPECT_FALSE(protocol.IsPing(other)) << other;
}

TEST(LiveOpsMessagingProtocolTest, ReadsTheWelcome) {
  const auto read = [](const char* text) {
    // The parser returns the general message type, so the handshake's own members need a cast.
    return dynamic_pointer_cast<IHandshakeResponse>(LiveOpsMessagingProtocol().ParseControlMessage(
        *KeptJson::Parse(text), ControlMessageType::Handshake));
  };
  const auto welcome = read(R"({"rid":7,"data":{"id":"x","pingTimeout":1500.5}})");
  EXPECT_EQ(welcome->Id, 7);
  EXPECT_EQ(welcome->ClientId, "x");
  EXPECT_EQ(welcome->PingTimeout.TotalMilliseconds(), 1500.5);
  // The timeout of -1 is raised to zero.
  EXPECT_EQ(read(R"({"rid":7,"data":{"pingTimeout":-1}})")->PingTimeout, TimeSpan());
}

}  // namespace
}  // namespace Veltro
