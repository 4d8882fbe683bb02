/*
 * Walks through the tutorial popup as a newcomer and as a club member who asks for help. Begin
 * makes the account new again and restarts, PressTab and Popup work on the open popup, and Close
 * returns only when the app takes input again.
 */
#include <gmock/gmock.h>

#include "app/accounts/screens/Tutorial.h"
#include "sandbox/services/world/Club.h"
#include "sandbox/services/world/Tutorial.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;

class TutorialTest : public MachineTest {
 protected:
  // As one who doesn't know it yet.
  void Begin() {
    // Cleared before the restart, because the popup comes up by itself only in a session that
    // starts with the flag unset.
    sandbox->Backend().Change(
        [](BackendWorld& world) { world.Accounts[0].Keep<TutorialCorner>().IsSeen = false; });
    Get<IApplicationModel>()->RestartApplication();
    WaitFor("Popup/Popup_Tutorial");
    Wait(.5);
  }
  static Lumen::Handle<Prefabs::Tutorial::TutorialProperties> Popup() {
    return Find("Popup/Popup_Tutorial")->Get<Prefabs::Tutorial::TutorialProperties>();
  }
  void PressTab(std::size_t tab) {
    finger.Tap(Popup()->TabParent->Owner().ChildAt(tab));
    Wait(.1);
  }
  void Close() {
    Press("Popup/Popup_Tutorial", "CloseButton");
    // Two waits, as the popup can be gone before the interface is enabled, and callers press other
    // buttons right afterwards.
    Lumen::StepUntil([] { return !Find("Popup/Popup_Tutorial"); });
    Lumen::StepUntil([] { return Get<IApplicationModel>()->UIEnabled().Value(); });
    Wait(.5);
  }
};

TEST_F(TutorialTest, OpensOnce) {
  Begin();
  for (std::size_t tab = 0; tab < 5; ++tab) {
    PressTab(tab);
    Picture("Tutorial, " + Popup()->TitleText->Text());
  }
  Close();
  EXPECT_TRUE(IsInLobby());
  WaitForEvent("tutorial_close");
  EXPECT_THAT(Events(),
              Contains(AllOf(HasSubstr("tutorial_close"), HasSubstr("leagues"), HasSubstr("balance"))));
  // A second start without the popup shows that closing it was remembered.
  StartAgain();
  EXPECT_TRUE(IsInLobby());
}

TEST_F(TutorialTest, FitsEachScreenInFrench) {
  SpeakFrench();
  OnEachScreen([this](const std::string& size) {
    // Begin is needed for each size, since Close leaves the tutorial seen.
    Begin();
    for (std::size_t tab = 0; tab < 5; ++tab) {
      PressTab(tab);
      Picture(Format("Tutorial in French, {0}, {1}", size, tab));
    }
    Close();
  });
}

TEST_F(TutorialTest, HelpsMembersWhereTheyAre) {
  sandbox->Backend().Change([](BackendWorld& world) { Promote(world.Accounts[0]); });
  StartAgain();
  Press("Screen/View_LobbyClub", "Face");
  WaitFor("Screen/View_ClubHome");
  Press("Screen/View_ClubHome", "HelpButton");
  WaitFor("Popup/Popup_Tutorial");
  // The help button picks the tab by place: Leagues at home, Leaderboard on the members' tab,
  // Clubs in the administration.
  EXPECT_EQ(Popup()->TitleText->Text(), "Leagues");
  Close();
  Picture("Club home with its help button");
  Tap("Screen/View_ClubHome/Stage/Tabs/Members/Button");
  Press("Screen/View_ClubHome", "HelpButton");
  WaitFor("Popup/Popup_Tutorial");
  EXPECT_EQ(Popup()->TitleText->Text(), "Leaderboard");
  Close();

  Press("Screen/View_ClubHome", "ClubAdminButton");
  WaitFor("Screen/View_ClubAdmin");
  Press("Screen/View_ClubAdmin", "HelpButton");
  WaitFor("Popup/Popup_Tutorial");
  EXPECT_EQ(Popup()->TitleText->Text(), "Clubs");
  WaitForEvent("club_admin_tutorial");
  Close();
  Picture("Administration with its help button");
  EXPECT_TRUE(Find("Screen/View_ClubAdmin"));
}

}  // namespace
}  // namespace Veltro
