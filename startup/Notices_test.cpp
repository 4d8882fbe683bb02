/*
 * Runs the app against its sandbox and taps through the notices and the consent popup that come
 * before the lobby. BringNotices forgets which notices are over, tells the sandbox what to show
 * and restarts, so that a test begins with a popup that has settled. From there the tests find
 * widgets by their paths below Popup, and check both the screen and the requests that the
 * sandbox's network has received. Most waits follow a restart or a press, because the old popup or
 * lobby may still stand for a while.
 */
#include <gmock/gmock.h>

#include "platform/context/IVeltroContext.h"
#include "startup/LobbyTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// What the house asks and tells between the preloader and the lobby.
class NoticesTest : public LobbyTest {
 protected:
  NoticesTest() {
    Lumen::App::SetOpener("true");
    // Keeps the last part of an address with its slash, so one that ends in "/legal/consent" is
    // kept as "/consent" whatever its host and port. An address without a slash would make substr
    // throw.
    Lumen::App::UrlOpened.Add(
        [this](const std::string& address) { pages.push_back(address.substr(address.rfind('/'))); });
  }

  static void Restart() { Get<IApplicationModel>()->RestartApplication(); }
  void BringNotices(bool all) {
    // OnEachScreen runs this once for each screen, so notices that were answered on the screen
    // before must count as open again.
    sandbox->Backend().Change(
        [](BackendWorld& world) { world.Accounts.front().Keep<NoticesCorner>().Over.clear(); });
    sandbox->ShowNotices(all);
    Restart();
    WaitForNotice();
  }
  static void WaitForNotice() {
    WaitFor(Popup);
    Wait(.5);
  }
  static std::string Title() { return Find(Popup + "/Panel/Header")->Get<Lumen::Label>()->Text(); }
  static Lumen::Handle<Lumen::Button> Button(int index = 0) {
    return Find(Popup + "/Panel/Buttons")->ChildAt(index)->Get<Lumen::Button>();
  }
  void Press(int button = 0) { finger.Tap(&Button(button)->Owner()); }
  // As a finger does, in a few strokes.
  void ReadToTheEnd() {
    const auto text = Find(Popup + "/Panel/Paper/Text");
    // A stroke moves the finger by 5 times 30, so 20 strokes cover at most 3000. The position
    // falls to 0 at the end of the text. The limit keeps a text that doesn't scroll from hanging
    // the test.
    for (int stroke = 0; stroke < 20 && text->Get<Lumen::ScrollView>()->VerticalPosition() > 0; ++stroke) {
      finger.Down(text);
      for (int step = 0; step < 5; ++step) finger.MoveBy({0, 30});
      finger.Up();
      Wait(.5);
    }
  }
  static inline const std::string Popup = "Popup/Popup_PlayerNotices";
  std::vector<std::string> pages;
};

TEST_F(NoticesTest, TheTermsAreReadTickedAndAgreedToOnce) {
  OnEachScreen([this](const std::string& size) {
    BringNotices(false);
    Picture("The terms, " + size);
  });
  EXPECT_TRUE(Find("Screen/View_ApplicationPreloader")) << "It stands over the preloader";
  PressBack();
  EXPECT_EQ(Title(), "Before you play");
  Tap(Popup + "/Panel/CheckBox");
  // The box is ticked but the text is still unread, so this press must do nothing. The single
  // "/cta" request at the end counts on that too.
  Press();
  EXPECT_FALSE(Button()->Interactable());
  ReadToTheEnd();
  EXPECT_TRUE(Button()->Interactable());
  Picture("The terms are read");
  Press();
  Lumen::StepUntil(&IsInLobby);
  EXPECT_EQ(sandbox->Network().Requests("/cta", 1).size(), 1);
}

TEST_F(NoticesTest, OneOfEachKindComesInThePlayersLanguage) {
  SpeakFrench();
  OnEachScreen([this](const std::string& size) {
    BringNotices(true);
    std::vector<std::string> titles;
    for (int notice = 1; notice <= 4; ++notice) {
      titles.push_back(Title());
      EXPECT_EQ(Find(Popup + "/Panel/Paper/Bar")->Active(), notice == 1) << "Only the terms are long";
      Picture(Format("Notice {0} in French, {1}", notice, size));
      if (notice == 1) {
        ReadToTheEnd();
        Tap(Popup + "/Panel/CheckBox");
      }
      // The comparison becomes the button's index: 0 for the first three notices, 1 for the
      // fourth, which is thereby answered with "no".
      Press(notice == 4);
      // Each notice has the same path, so only a changed title tells that the next one has come.
      // In between there may be no popup at all, hence the check before Title.
      if (notice < 4) Lumen::StepUntil([&] { return Find(Popup) && Title() != titles.back(); });
      Wait(.5);
    }
    EXPECT_THAT(titles, ElementsAre("Avant de jouer", "Une petite pause", "Confidentialité",
                                    "Des nouvelles par e-mail ?"));
  });
  Lumen::StepUntil(&IsInLobby);
  EXPECT_THAT(sandbox->Network().Requests("/api/notices/answer", 3).back().Target,
              HasSubstr("player_answer=no"));

  Restart();
  // The lobby of the run before has to go first, or the next wait would be over at once.
  Lumen::StepUntil([] { return !IsInLobby(); });
  // Ends with a popup as well, so that a notice which wrongly returns fails the expectation below
  // instead of the wait.
  Lumen::StepUntil([] { return IsInLobby() || Find(Popup); });
  EXPECT_FALSE(Find(Popup)) << "All are over";
}

TEST_F(NoticesTest, WhoseAnswerIsRefusedIsAskedAgain) {
  BringNotices(false);
  ReadToTheEnd();
  Tap(Popup + "/Panel/CheckBox");
  sandbox->Network().AnswerNext("/api/notices/answer", {.Body = R"({"status": "Failed"})"});
  Press();
  Lumen::StepUntil([] { return Find("Errors")->ChildCount() == 1; });
  EXPECT_FALSE(Button()->Interactable());
  finger.Tap(Find("Errors")->ChildAt(0)->Find("Panel/ButtonArea/Button"));
  // The refused popup has to be gone before WaitForNotice, which would otherwise take it for the
  // new one.
  Lumen::StepUntil([] { return !Find(Popup); });
  WaitForNotice();
  EXPECT_EQ(Title(), "Before you play");
}

TEST_F(NoticesTest, ConsentIsAskedForInAPopupThatLeadsToItsPage) {
  WatchStates();
  for (const bool isFrench : {false, true}) {
    if (isFrench) SpeakFrench();
    sandbox->AskForConsent(true);
    Restart();
    WaitForConsent();
    Wait(.5);
    OnEachScreen([&](const std::string& size) {
      Picture(Format("Consent in {0}, {1}", isFrench ? "French" : "English", size));
    });
    // Cleared right before the tap, so that front() is the first state entered after the consent.
    entered.clear();
    Tap("Popup/Popup_GDPR/Panel/Buttons/Button");
    Lumen::StepUntil(&IsInLobby);
    EXPECT_EQ(entered.front(), "NoticesCheck");
  }
  EXPECT_THAT(pages, ElementsAre("/consent", "/consent"));
}

TEST_F(NoticesTest, TheLobbyOpensAlthoughNobodyTellsWhetherToAskForConsent) {
  sandbox->AskForConsent(true);
  sandbox->Network().Hold("/api/get_consent_status");
  Restart();
  Lumen::StepUntil([] { return !IsInLobby(); });
  Lumen::StepUntil(&IsInLobby);
  EXPECT_EQ(Find("Errors")->ChildCount(), 0);
  // The late answer arrives while the player is already in the lobby and must not take her out of
  // it. The question itself comes at the next start.
  sandbox->Network().Release("/api/get_consent_status");
  Wait(1);
  EXPECT_TRUE(IsInLobby());

  Restart();
  WaitForConsent();
}

}  // namespace
}  // namespace Veltro
