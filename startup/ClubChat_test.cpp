/*
 * Tests the chat in the club's home: what may be typed, on which side a message stands, what is
 * still there after a restart, and how the drawer, the keyboard and the back key go together.
 * OpenChat starts in the lobby and opens the drawer; Type and Say need it open. Messages are found
 * by their text in the rows on screen, so the tests use texts that don't repeat where the side
 * matters.
 */
#include "app/clubs/chat/ClubChatView.h"
#include "app/clubs/realtime/IChat.h"
#include "app/economy/IProfileModel.h"
#include "lumen/ui/Dropdown.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/PlainLabel.h"
#include "lumen/ui/ScrollView.h"
#include "sandbox/services/world/Clubs.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

class ClubTalkTest : public MachineTest {
 protected:
  static Lumen::Handle<Prefabs::Views::ClubChatProperties> Chat() {
    return Find("Screen/View_ClubHome")->GetBelow<Prefabs::Views::ClubChatProperties>();
  }
  // On the own side, or on that of the others; none while it isn't there.
  static std::optional<bool> IsOwn(const std::string& message) {
    // The box of an own message is mirrored, which shows as a negative horizontal scale. The first
    // row with the text decides.
    for (const auto& row :
         Chat()->MessagesTransform->Owner().GetAllBelow<Prefabs::ChatMessageBoxProperties>()) {
      if (row->MessageText->Text() == message) return row->Owner().Transform().LocalScale().X < 0;
    }
    return {};
  }

  void OpenChat() {
    Press("Screen/View_LobbyClub", "Face");
    WaitFor("Screen/View_ClubHome");
    Press("Screen/View_ClubHome", "ClubChatOpenCloseButton");
    Ready("Screen/View_ClubHome", "ClubChatCloseButton");
    Wait(.5);
  }
  void Type(const std::string& text) {
    // The tap gives the field the focus, without which the text would go nowhere. The short step
    // lets the field take it in.
    finger.Tap(&Chat()->MessageInputField->Owner());
    Lumen::Input::Feed({.What = Lumen::Input::Happening::Kind::Text, .Text = text});
    Lumen::World::Step(.02);
  }
  void Say(const std::string& text) {
    Type(text);
    Press("Screen/View_ClubHome", "SendButton");
    // Waits for the message on either side; whether it is the right one is for the caller to
    // check.
    Lumen::StepUntil([&] { return IsOwn(text).has_value(); });
    Wait(.5);
  }
};

TEST_F(ClubTalkTest, WhoTakesAnotherNameStillKnowsTheOwnMessages) {
  Wait(1);
  OpenChat();
  Picture("Club chat");
  // Letters, digits and spaces stay, and the other characters fall out: of the bold tags just
  // their two letters b are left, around the 1.
  Type("Hi! <b>#1</b>");
  EXPECT_EQ(Chat()->MessageInputField->Text(), "Hi b1b");
  Press("Screen/View_ClubHome", "SendButton");
  Lumen::StepUntil([] { return IsOwn("Hi b1b") == true; });
  EXPECT_EQ(Chat()->MessageInputField->Text(), "");

  // From here on the name differs from the one under which the first message was sent, so the side
  // can't be found by comparing names.
  const auto saved = Get<IProfileModel>()->CreateProfile("Ann", "Always lucky", {}, 1, 0, {});
  Lumen::StepUntil([&] { return saved->State() == PromiseState::Fulfilled; });
  Say("Who plays Harbour Lights tonight");
  EXPECT_EQ(IsOwn("Who plays Harbour Lights tonight"), true);
  Picture("Club chat, own messages");

  PressBack();
  Wait(1);
  EXPECT_TRUE(Find("Screen/View_ClubHome")) << "The back key closes only the drawer";
  PressBack();
  Lumen::StepUntil(&IsInLobby);
  Wait(1);
  OpenChat();
  Lumen::StepUntil([] { return IsOwn("Hi b1b").has_value(); });
  Say("Now as Ann");
  EXPECT_EQ(IsOwn("Now as Ann"), true);
}

TEST_F(ClubTalkTest, SomebodyAnswersAndAllIsStillThereAfterARestart) {
  const auto messages = [] {
    std::vector<std::string> all;
    for (const auto& row :
         Chat()->MessagesTransform->Owner().GetAllBelow<Prefabs::ChatMessageBoxProperties>())
      all.push_back(row->NameText->Text() + ": " + row->MessageText->Text());
    return all;
  };
  Wait(1);
  OpenChat();
  Lumen::StepUntil([&] { return messages().size() == 2; });  // two have begun
  Say("Good evening");
  // Two messages from the beginning, the own one and the answer to it make four. The own one is
  // third, at index 2.
  Lumen::StepUntil([&] { return messages().size() == 4; });
  const std::vector<std::string> before = messages();
  EXPECT_EQ(before[2], "Player 1: Good evening");
  Wait(.5);
  Picture("Club chat, with an answer");
  StartAgain();
  Wait(1);
  OpenChat();
  Lumen::StepUntil([&] { return messages().size() == 4; });
  // Names, texts and order must be the same, although the process that showed them first has
  // ended.
  EXPECT_EQ(messages(), before);
}

TEST_F(ClubTalkTest, TheDrawerOpensAtTheLatestMessageAndLeavesWithTheKeyboard) {
  Wait(1);
  Press("Screen/View_LobbyClub", "Face");
  WaitFor("Screen/View_ClubHome");
  // The rows are there while the drawer is still closed, so the history can be awaited before it
  // opens.
  Lumen::StepUntil([] { return IsOwn("Good evening, everybody").has_value(); });
  Wait(.5);
  // The finger rests on another list while twenty messages arrive. That must not keep the chat
  // from going to its end, where the scroll position is 0.
  finger.Down({300, 300});  // the table of the league
  Get<IChat>()->PublicMessages.Raise(std::vector<std::string>(20, "Ann Harbour"),
                                     std::vector<std::string>(20, "Good luck"));
  Wait(.1);
  finger.Up();
  Press("Screen/View_ClubHome", "ClubChatOpenCloseButton");
  Ready("Screen/View_ClubHome", "ClubChatCloseButton");
  Wait(.5);
  EXPECT_LT(Chat()->MessagesScrollRect->VerticalPosition(), .01);

  // The handle is kept, because the focus is still asked for after the drawer has closed and when
  // the notice has come.
  const auto field = Chat()->MessageInputField;
  Type("See you");
  Lumen::Input::Feed({.What = Lumen::Input::Happening::Kind::Key, .Key = Lumen::Key::Return});
  Lumen::StepUntil([] { return IsOwn("See you") == true; });
  EXPECT_TRUE(field->Focused()) << "for the next one";
  PressBack();
  EXPECT_FALSE(field->Focused());

  Press("Screen/View_ClubHome", "ClubChatOpenCloseButton");
  Ready("Screen/View_ClubHome", "ClubChatCloseButton");
  Wait(.5);
  Type("at nine");
  sandbox->Backend().Change([](BackendWorld& world) { Expel(world, world.Accounts[0]); });
  WaitFor("Popup/Popup_UserRemovedFromClub");
  EXPECT_FALSE(field->Focused()) << "Else the keyboard covers the notice";
}

// What designers look at: a conversation, on phones and tablets and in both languages.
TEST_F(ClubTalkTest, AConversationFitsOnPhonesAndTablets) {
  // Takes pictures for people to look at and compares nothing. The messages are raised in the app
  // itself, names and texts matched by position, and their lengths range from two words to several
  // lines.
  const auto look = [this](const std::string& language, const std::vector<std::pair<int, int>>& screens) {
    for (const auto& [width, height] : screens) {
      Lumen::Screen::SetResolution(width, height);
      Wait(.5);
      OpenChat();
      Get<IChat>()->PublicMessages.Raise(
          {"Ann Harbour", "Leo Castell", "Player 1", "Mina Okafor", "Player 1"},
          {"Good evening, Lamplighters",
           "We need 60 more points to overtake Jade Tide. Who has time for a few rounds before midnight",
           "I do", "Me too, after dinner",
           "Then we meet at Harbour Lights at nine, and whoever wins the jackpot tells all others"});
      Type("See you");
      Wait(1);
      Picture(Format("Club chat in {0}, {1}x{2}", language, width, height));
      Press("Screen/View_ClubHome", "ClubChatCloseButton");
      Wait(.5);
      Get<IChat>()->PublicMessages.Raise({"Leo Castell"}, {"Hello"});
      Wait(.1);
      Picture(Format("Club home in {0}, {1}x{2}, a message waits", language, width, height));
      Lumen::StepUntil([] { return Get<IApplicationModel>()->UIEnabled().Value(); });  // with its table
      PressBack();
      Lumen::StepUntil(&IsInLobby);
      Wait(1);
    }
  };
  Wait(1);
  // The narrow tablet, the long phone and last the usual size, which then stays for the French
  // pictures.
  look("English", {{1024, 768}, {1600, 720}, {1280, 720}});
  SpeakFrench();
  look("French", {{1280, 720}});
}

}  // namespace
}  // namespace Veltro
