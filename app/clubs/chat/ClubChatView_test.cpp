/*
 * Drives the chat drawer through a built screen with a fake chat room, and checks what is shown,
 * what stays in the field and which analytics events go out. ChatRoom serves as both the chat and
 * the clubs model, so a test raises the chat's events directly on it. Open builds the screen and
 * Enter reports the channel as subscribed; only then does the open button react. Animations are
 * ended by hand with Reach, which lets a test press buttons while the drawer is still moving.
 */
#include "app/clubs/chat/ClubChatView.h"

#include <gmock/gmock.h>

#include "app/clubs/TestClubsModel.h"
#include "app/lobby/TestScreens.h"
#include "framework/app/TestModels.h"
#include "lumen/scene/World.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/ScrollView.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// The player is Ann, in club 7, whose room takes what she writes unless it is closed.
class ChatRoom final : public Model, public TestClubsModel, public virtual IChat {
 public:
  bool IsClosed = false;

  void Say(const std::string& sender, const std::string& message) {
    PublicMessages.Raise({sender}, {message});
  }

  bool SendMessage(const std::string& message) override {
    // What she sends comes back at once as a message from Ann, before SendMessage returns; a
    // closed room sends nothing back and answers false.
    if (!IsClosed) Say("Ann", message);
    return !IsClosed;
  }
  // So the view makes 100 boxes, and the 101st message has to reuse one.
  std::int32_t MessageHistory() const override { return 100; }
  Ref<Promise<>> ChatConnect() override { return nullptr; }
  void ChatDisconnect() override {}
  Text UserName() const override { return "Ann"; }
  Ref<IChatSettings> ChatSettings() const override { return nullptr; }
};

class ChatRoomModels final : public TestModels {
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<ChatRoom>();
  }
};

class ClubChatTest : public testing::Test {
 protected:
  // The club and the member are set before a screen opens, because the presenter fetches both once
  // in its Initialize.
  ClubChatTest() {
    const auto club = MakeRef<ClubsClient::Club>();
    club->Id = 7;
    room->Home = club;
    room->Member = member;
  }

  // Box lies beside Messages rather than in it, so the template itself doesn't count in Shown.
  // Messages serves as the scroll view and as the parent of the boxes.
  Lumen::Handle<Prefabs::Views::ClubChatProperties> Open() {
    const auto screen =
        ShowScreen(R"({"name": "Chat", "components": [
          {"class": "Prefabs.Views.ClubChatProperties", "ChatAnimationBehaviour": "#",
           "ChatMessageBox": "#Box", "MessagesTransform": "#Messages", "MessagesScrollRect": "#Messages"},
          {"class": "ClubChatAnimation", "Animator": "#"},
          {"class": "Lumen.Animator", "Graph": {"States": [{"Name": "Closed"}, {"Name": "Open"}], "Changes": [
            {"Trigger": "OpenChat", "To": "Open"}, {"Trigger": "CloseChat", "To": "Closed"}]}}],
        "children": [)" +
                   Each("Lumen.Button", "ClubChatCloseButton ClubChatOpenCloseButton SendButton") +
                   R"(, {"name": "MessageInputField", "components": [{"class": "Lumen.InputField"}]},
          {"name": "NotificationMark", "active": false},
          {"name": "Messages", "components": [{"class": "Lumen.ScrollView"}]},
          {"name": "Box", "components": [{"class": "Prefabs.ChatMessageBoxProperties"}], "children": [
            {"name": "AvatarImage", "components": [{"class": "Lumen.RawImage"}]},
            {"name": "MessageText", "components": [{"class": "Lumen.PlainLabel"}]},
            {"name": "NameText", "components": [{"class": "Lumen.PlainLabel"}]}]}]})");
    return screen->Get<Prefabs::Views::ClubChatProperties>();
  }
  void Enter() { room->Subscribed.Raise({"7"}, {true}); }

  // From the oldest to the latest, as they stand; ">" marks the player's own.
  std::vector<std::string> Shown() const {
    std::vector<std::string> shown;
    for (const auto& row : chat->MessagesTransform->Owner().Children()) {
      if (!row->Active()) continue;
      const auto box = row->Get<Prefabs::ChatMessageBoxProperties>();
      shown.push_back((row->Transform().LocalScale().X < 0 ? "> " : "") + box->NameText->Text() + ": " +
                      box->MessageText->Text());
    }
    return shown;
  }
  void Reach(ClubChatAnimationState state) const {
    chat->Owner().Get<ClubChatAnimation>()->AnimationComplete(state);
  }
  void TapOpenClose() const { Tap(&chat->Owner(), "ClubChatOpenCloseButton"); }

  // models comes first, since room is taken from it when the fixture is built.
  const Lumen::Handle<ChatRoomModels> models = Lumen::Object::Make("Models")->Add<ChatRoomModels>();
  const Lumen::Handle<ChatRoom> room = models->Get<ChatRoom>();
  const Ref<ClubMembers> member = MakeRef<ClubMembers>();
  Lumen::Handle<Prefabs::Views::ClubChatProperties> chat;
};

TEST_F(ClubChatTest, AHistoryReplacesAllAndTheLatestTakesTheOldestBox) {
  chat = Open();
  Enter();
  for (int i = 1; i <= 3; ++i) room->Say("Bob", "before");
  std::vector<std::string> senders(20, "Bob"), messages;
  senders.back() = "Ann";
  for (int i = 1; i <= 20; ++i) messages.push_back(ToText(i));
  // Twenty at once count as history: the three earlier messages go and 20 remain.
  room->PublicMessages.Raise(senders, messages);
  ASSERT_EQ(Shown().size(), 20);
  EXPECT_EQ(Shown().front(), "Bob: 1");
  EXPECT_EQ(Shown().back(), "> Ann: 20");

  // 81 more make 101 for 100 boxes, so "Bob: 1" drops out and "Bob: 2" leads. "ann" isn't "Ann",
  // so these are not mirrored.
  for (int i = 21; i <= 101; ++i) room->Say("ann", ToText(i));
  ASSERT_EQ(Shown().size(), 100);
  EXPECT_EQ(Shown().front(), "Bob: 2");
  EXPECT_EQ(Shown().back(), "ann: 101") << "in the box that was the own one's or Bob's";
  Enter();
  EXPECT_TRUE(Shown().empty());
}

TEST_F(ClubChatTest, OnlyWhatWasSentLeavesTheField) {
  chat = Open();
  Enter();
  const auto& field = *chat->MessageInputField;
  const auto type = [&](const std::string& text) { chat->MessageInputField->SetText(text); };
  // "!", "<", ">", "#" and "/" go, while the letter b and the 1 stay.
  type("Hi! <b>#1</b>");
  EXPECT_EQ(field.Text(), "Hi b1b");
  type("Été (at 9:30), ok;\n a-b.");
  EXPECT_EQ(field.Text(), "Été (at 9:30), ok;\n a-b.");
  room->IsClosed = true;
  Tap(&chat->Owner(), "SendButton");
  EXPECT_EQ(field.Text(), "Été (at 9:30), ok;\n a-b.");
  room->IsClosed = false;
  Tap(&chat->Owner(), "SendButton");
  EXPECT_EQ(field.Text(), "");
  // The field is empty by now, so this tap sends nothing, and one message is logged in all.
  Tap(&chat->Owner(), "SendButton");
  EXPECT_THAT(Shown(), ElementsAre("> Ann: Été (at 9:30), ok;\n a-b."));
  EXPECT_THAT(dynamic_cast<TestTelemetry&>(*models->Get<Analytics::IAnalyticsModel>()).Sent,
              ElementsAre("club_chat_message 7"));
}

TEST_F(ClubChatTest, TheDrawerSurvivesHastyPressesAndLostConnections) {
  using enum ClubChatAnimationState;
  chat = Open();
  TapOpenClose();  // nobody is in the room yet
  Enter();
  room->Say("Bob", "Hi");
  EXPECT_TRUE(chat->NotificationMark->Active());
  // Starts opening and turns the button off. Entering again turns it on, so the next tap reaches
  // the view and isMoving_ has to stop it.
  TapOpenClose();
  Enter();  // anew, so that the button lives again
  TapOpenClose();
  Reach(OpenChat);
  EXPECT_FALSE(chat->NotificationMark->Active());
  room->Say("Bob", "Are you there?");
  EXPECT_FALSE(chat->NotificationMark->Active());

  Enter();
  // The first tap starts closing; the second meets a drawer that still counts as open but is
  // moving, and is ignored.
  TapOpenClose();
  TapOpenClose();
  Reach(CloseChat);
  room->Disconnected.Raise();
  // With the connection lost the button is off, so no move begins and the Reach after it finds no
  // listener.
  TapOpenClose();
  Reach(OpenChat);
  Enter();
  TapOpenClose();
  Reach(OpenChat);
  Tap(&chat->Owner(), "ClubChatCloseButton");
  Reach(CloseChat);
  // Out of all the taps two full rounds are logged, each when its animation ended and not when the
  // button was pressed.
  EXPECT_THAT(
      dynamic_cast<TestTelemetry&>(*models->Get<Analytics::IAnalyticsModel>()).Sent,
      ElementsAre("club_chat_started 7", "club_chat_closed 7", "club_chat_started 7", "club_chat_closed 7"));
}

TEST_F(ClubChatTest, OnlyWhoMayNotChatHasNoWayIn) {
  for (const std::optional<bool> isAllowed : {std::optional<bool>(), {true}, {false}}) {
    member->IsChatAllowed = isAllowed;
    chat = Open();
    EXPECT_EQ(chat->ClubChatOpenCloseButton->Owner().Active(), isAllowed.value_or(true));
    chat->Owner().Destroy();
  }
}

}  // namespace
}  // namespace Veltro
