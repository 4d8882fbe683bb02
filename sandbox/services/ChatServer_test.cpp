/*
 * Runs the chat against a backend and reads its frames through a websocket client. Enter goes
 * through connect and subscribe and returns the history frame, and SendersOf lists who wrote it.
 * The tests check the delayed answer and that messages outlive a restart.
 */
#include "sandbox/services/ChatServer.h"

#include <gmock/gmock.h>

#include "sandbox/services/BackendTest.h"
#include "sandbox/services/world/Chat.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class ChatServerTest : public BackendTest {
 protected:
  // What somebody finds who enters the room of a club.
  std::string Enter(TestClient& client, const std::string& room) {
    client.Ask(UpgradeTo("/chat"));
    client.Send(Frame(TextFrame, R"({"op":"connect","app":"ours","user":"Ann"})"));
    client.Send(Frame(TextFrame, R"({"op":"subscribe","history":100,"channels":[")" + room + R"("]})"));
    // Skips the "connected" and "subscribed" frames. The third is the history, which is sent only
    // for a room that has messages, so an empty room would leave this without a frame to read.
    for (int i = 0; i < 2; ++i) ReadFrame(client);
    return ReadFrame(client).second;
  }
  static std::vector<std::string> SendersOf(const std::string& messages) {
    std::vector<std::string> senders;
    const KeptJson frame = KeptJson::Parse(messages);
    for (const JsonValue sender : (*frame)["senders"].EachItem()) senders.push_back(sender.AsString());
    return senders;
  }
};

TEST_F(ChatServerTest, SomebodyOfTheClubAnswersAndAllIsThereAfterARestart) {
  {
    ChatServer chat(server, {"ours"}, *backend);
    TestClient client(server.Port());
    EXPECT_THAT(SendersOf(Enter(client, "1")), ElementsAre("Ann Harbour", "Leo Castell"));
    client.Send(Frame(TextFrame, R"({"op":"publish","channel":"1","message":"Good evening"})"));
    EXPECT_THAT(ReadFrame(client).second, HasSubstr(R"("senders":["Ann"],"messages":["Good evening"])"));
    // 2.9 seconds are just short of the three the answer takes; 0.2 more make 3.1 and pass them.
    clock.Advance(TimeSpan::FromSeconds(2.9));
    EXPECT_FALSE(client.HasSomething());
    clock.Advance(TimeSpan::FromSeconds(0.2));
    EXPECT_NE(SendersOf(ReadFrame(client).second).at(0), "Ann");
  }
  Restart();
  // A new chat begins without rooms, so this history can only come from the backend's world.
  ChatServer chat(server, {"ours"}, *backend);
  TestClient client(server.Port());
  const std::string history = Enter(client, "1");
  // Two lines from the beginning, Ann's own and the answer to it.
  EXPECT_EQ(SendersOf(history).size(), 4);
  EXPECT_THAT(history, HasSubstr(R"("Good evening")"));
}

TEST_F(ChatServerTest, WhatFoundersSayAloneIsKept) {
  const auto call = [&](const std::string& path, const std::string& body) {
    return Ask("/api/" + path + "?" + Token(), body, "application/json");
  };
  Ask("/api/install", Install);
  call("club/leave", "");
  EXPECT_THAT(call("clubs", R"({"name":"Gulls","description":"We dive","affiliation":"tiger"})"),
              HasSubstr(R"("id":25,)"));
  clock.Advance(TimeSpan::FromSeconds(90));  // four people have moved in
  call("club/remove_members", R"({"member_ids":[1010101,1010102,1010103,1010104]})");
  {
    ChatServer chat(server, {"ours"}, *backend);
    chat.Write("25", "Ann", "Nobody here");
  }
  Restart();
  // Reads the world directly, without a chat that could hold the room in memory.
  const auto kept = backend->Change([](BackendWorld& world) { return ReadChat(world, "25"); });
  ASSERT_EQ(kept.size(), 1);
  EXPECT_EQ(kept[0].Text, "Nobody here");
}

}  // namespace
}  // namespace Veltro
