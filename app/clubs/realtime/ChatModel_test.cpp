/*
 * Runs the real model and client against a chat server within the test. TestClubs plays both the
 * club and the profile, and ChatModels builds it together with the model under test. The fixture
 * gathers what is heard in heard and counts connections, and each test steps a test clock until
 * the news it waits for has come. Waiting is needed even after calls that return at once, because
 * the model learns of the outcome when its pump next runs.
 */
#include "app/clubs/realtime/ChatModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/clubs/TestClubsModel.h"
#include "app/economy/TestProfile.h"
#include "backend/api/TestNetwork.h"
#include "backend/routing/DataRouterService.h"
#include "base/Clock.h"
#include "core/threads/Scheduler.h"
#include "framework/mvp/ModelLocator.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/TestFrames.h"
#include "platform/context/ApplicationContext.h"
#include "platform/context/VeltroContext.h"
#include "platform/device/facts/DeviceOwner.h"
#include "sandbox/services/ChatServer.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// The one application the room is set up with. The model gets it as its debug token, so the tests
// also show which token was chosen.
constexpr const char* OurApplication = "a94d1c7e-03b8-4f6a-8e52-7d90b1f3c265";

// A member of a club, or of none.
class TestClubs final : public Model, public TestClubsModel, public TestProfile {
 public:
  Ref<ClubsClient::Club> OurClub = MakeRef<ClubsClient::Club>();
  std::string Name = "Ann";

  Ref<ClubsClient::IClub> Club() const override { return OurClub; }
  Ref<PlayerProfileClient::IPlayerProfile> ProfileInfo() const override { return ProfileOf(1, Name); }
};

class ChatModels final : public ModelLocator {
 public:
  // Has to be set before CreateModels runs, which copies it into the model's settings.
  std::string Url;

 protected:
  void CreateModels() override {
    AddModel<TestClubs>();
    AddModel(MakeRef<ChatModel>(ChatService{Url, "production", OurApplication}));
  }
};

class ChatModelTest : public testing::Test {
 protected:
  ChatModelTest() {
    Scheduler::Instance();
    const auto context = MakeRef<VeltroContext>();
    const auto app = MakeRef<ApplicationContext>();
    // Any environment but Production makes the model take the debug token.
    app->SetEnvironment(EnvironmentType::Uat);
    context->Register<IApplicationContext>(ServiceType::Public, app);
    context->Register<IDataRouterService>(ServiceType::Public, MakeRef<DataRouterService>());
    context->Register<INetworkReachability>(ServiceType::Public, network);
    models->SetVeltroContext(context);
    // Cuts the four letters of "http" and puts "ws" in their place; the rest of the address stays.
    models->Url = "ws" + server.Url("/chat").substr(4);
    clubs = models->Get<TestClubs>();
    // Makes "42" the name of the room that the tests write to.
    clubs->OurClub->Id = 42;
    chat = models->Get<IChat>();
    chat->PublicMessages.Add(
        [this](const std::vector<std::string>& senders, const std::vector<std::string>& texts) {
          for (std::size_t i = 0; i < texts.size(); ++i) heard.push_back(senders[i] + ": " + texts[i]);
        });
    chat->Connected.Add([this] { ++connections; });
  }

  void Until(const auto& condition) { Lumen::StepInTime(clock, condition); }
  // Returns once the player is in the room, not merely connected.
  void Enter() {
    const auto entered = chat->ChatConnect();
    Until([&] { return entered->State() == PromiseState::Fulfilled; });
  }

  TestClock clock;
  // Stands before room, which is made from it: members are initialized in the order of their
  // declaration.
  Server server;
  ChatServer room{server, {OurApplication}};
  Ref<TestNetwork> network = MakeRef<TestNetwork>();
  Lumen::Handle<ChatModels> models = Lumen::Object::Make("Models")->Add<ChatModels>();
  Lumen::Handle<TestClubs> clubs;
  Lumen::Handle<IChat> chat;
  std::vector<std::string> heard;
  int connections = 0;
};

TEST_F(ChatModelTest, ThePlayerHearsTheRoomAndIsHeard) {
  EXPECT_FALSE(chat->SendMessage("too early"));
  // Written before anyone has entered, so it can reach the player just as one of the past
  // messages.
  room.Write("42", "Bob", "before");
  Enter();
  Until([&] { return heard.size() == 1; });
  EXPECT_TRUE(chat->SendMessage("hello"));
  // The player's own words come back from the room like those of others, under the name given on
  // connecting.
  Until([&] { return heard.size() == 2; });
  room.Write("42", "Bob", "hi");
  room.Write("43", "Eve", "elsewhere");
  Until([&] { return heard.size() == 3; });
  EXPECT_THAT(heard, ElementsAre("Bob: before", "Ann: hello", "Bob: hi"));
}

TEST_F(ChatModelTest, WhatIsTooLongToBeReadIsCut) {
  std::string name, message;
  for (int i = 0; i < 1000; ++i) {
    name += "B";
    // Two bytes in UTF-8, so the message is 2000 bytes long for 1000 letters.
    message += "é";
  }
  Enter();
  room.Write("42", name, message);
  Until([&] { return heard.size() == 1; });
  // The name is cut after 300 letters. The message is cut after 300 as well, which are 600 bytes,
  // so no letter is split.
  EXPECT_EQ(heard.front(), name.substr(0, 300) + ": " + message.substr(0, 600));
  room.Write("42", "Bob", "1\n2\n3\n4\n5\n6\n7");
  Until([&] { return heard.size() == 2; });
  // Four line breaks survive and the later ones become spaces.
  EXPECT_EQ(heard.back(), "Bob: 1\n2\n3\n4\n5 6 7");
}

TEST_F(ChatModelTest, NobodyCanFillTheRoom) {
  const std::string flood(9 << 20, 'a');  // no client takes two of these at once
  // Once as a text and once as a name, since either could fill the memory. Bob's message must
  // still get through.
  room.Write("42", "Eve", flood);
  room.Write("42", flood, "hi");
  room.Write("42", "Bob", "hi");
  Enter();
  Until([&] { return !heard.empty(); });
  EXPECT_THAT(heard, ElementsAre("Bob: hi"));
}

TEST_F(ChatModelTest, ANewNameCountsFromTheNextConnectionOn) {
  Enter();
  clubs->Name = "Bea";
  // The connection still stands under the old name, whatever the profile says by now.
  EXPECT_EQ(chat->UserName(), "Ann");
  chat->SendMessage("hello");
  Until([&] { return heard.size() == 1; });
  EXPECT_EQ(heard.front(), "Ann: hello");
  chat->ChatDisconnect();
  // The name changes when OnDisconnected is told, which takes a turn of the pump.
  Until([&] { return chat->UserName() == "Bea"; });
  Enter();
  EXPECT_EQ(chat->UserName(), "Bea");

  clubs->Name = "Ben";
  // A new owner ends the connection without a call of ChatDisconnect, and with it the old name.
  DeviceOwner::Changed.Raise("21", "22");
  Until([&] { return chat->UserName() == "Ben"; });
}

TEST_F(ChatModelTest, AListenerThatThrowsCostsItsOwnCallAlone) {
  const auto refuse = [] { throw Exception("Not now"); };
  chat->Connected.Add(refuse);
  chat->Subscribed.Add([refuse](const auto&, const auto&) { refuse(); });
  chat->PublicMessages.Add([refuse](const auto&, const auto&) { refuse(); });
  // Gets through although Connected and Subscribed both have a listener that throws.
  Enter();
  room.Write("42", "Bob", "one");
  room.Write("42", "Bob", "two");
  Until([&] { return heard.size() == 2; });
}

TEST_F(ChatModelTest, AListenerMayDestroyTheModels) {
  Enter();
  // Destroys the model in the middle of its own callback, with a second message perhaps still to
  // be delivered.
  chat->PublicMessages.Add([this](const auto&, const auto&) { models->Owner().Destroy(); });
  room.Write("42", "Bob", "one");
  room.Write("42", "Bob", "two");
  Until([&] { return !models; });
}

TEST_F(ChatModelTest, TellsWhyThereIsNoRoom) {
  const auto failure = [&] {
    Text message;
    // Serves both ways of failing: at once, and after the server's answer.
    chat->ChatConnect()->Fail([&](const Failure& why) { message = why->what(); });
    Until([&] { return message.has_value(); });
    return message;
  };
  room.Refuse("42");
  EXPECT_EQ(failure(), "Unable to subscribe to 42");
  // The club itself stays; without an id it counts as none.
  clubs->OurClub->Id.reset();
  EXPECT_EQ(failure(), "Not in a club!");
}

TEST_F(ChatModelTest, ComesBackWithTheNetworkAndAfterAPauseButNotWhenThePlayerHasLeft) {
  const Lumen::TestLog log;
  int disconnections = 0;
  chat->Disconnected.Add([&] { ++disconnections; });
  // Must not connect by itself, or the count of connections below would be off.
  models->OnPause.Raise(false);  // once after the start
  Enter();

  network->Set(false);
  server.Stop();
  Until([&] { return disconnections == 1; });
  // The server has to be back first, as the returning network makes the model connect at once.
  server.Start();
  network->Set(true);
  Until([&] { return connections == 2; });

  const auto resume = [&] {
    models->OnPause.Raise(true);
    models->OnPause.Raise(false);
  };
  room.Drop();  // while the internet is there
  Until([&] { return disconnections == 2; });
  // The network hasn't changed here, so the resumption alone has to bring the chat back.
  resume();
  Until([&] { return connections == 3; });

  // The fourth connection replaces the third while that one stands, and no disconnection is told.
  Enter();
  network->Set(false);
  // Leaving counts as ByClient, so being offline at that moment must not make the model want to
  // return.
  chat->ChatDisconnect();
  EXPECT_FALSE(chat->SendMessage("too late"));
  Until([&] { return disconnections == 3; });
  resume();
  network->Set(true);
  Enter();
  room.Drop();
  Until([&] { return disconnections == 4; });
  // There is no connection left to end, yet this has to call off the return that the drop had
  // earned.
  chat->ChatDisconnect();
  resume();
  Enter();
  // Four times Enter, once the network and once the resumption after the first drop.
  EXPECT_EQ(connections, 6);  // those asked for, and none between them
  EXPECT_EQ(std::ranges::count(log, "ChatConnect: Club ID - 42"), 6);
}

}  // namespace
}  // namespace Veltro
