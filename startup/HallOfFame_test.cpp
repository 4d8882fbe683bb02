/*
 * Drives the lobby with taps to two screens, the hall of fame and the ladder of leagues, and reads
 * what they show. Most helpers pair a tap with waits, so each ends on a screen that is ready for
 * the next tap. A test has to call them in the order of the screens: the ladder opens only from
 * the club's home. The visits at each screen size go through one helper, which takes a picture
 * between opening and leaving.
 */
#include <gmock/gmock.h>

#include "app/clubs/IClubsModel.h"
#include "app/competitions/views/HallOfFameView.h"
#include "app/competitions/views/LeaguesView.h"
#include "lumen/ui/Dropdown.h"
#include "lumen/ui/PlainLabel.h"
#include "sandbox/services/world/Club.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class HonourTest : public MachineTest {
 protected:
  // Both functions run once per size, so leave has to end on the screen where open begins, or the
  // second size fails.
  template <class Open, class Leave>
  static void LookOnEachScreen(const std::string& name, const Open& open, const Leave& leave) {
    OnEachScreen([&](const std::string& size) {
      open();
      Picture(Format("{0}, {1}", name, size));
      leave();
    });
  }

  // ---- The hall of fame

  static Lumen::Handle<Prefabs::Views::HallOfFameProperties> Hall() {
    return Find("Screen/View_HallOfFame")->Get<Prefabs::Views::HallOfFameProperties>();
  }
  // Joins rank, name and score with spaces, so that one comparison covers all three: "1 Player 1
  // 1,000" is rank 1, the name Player 1 and 1,000 points.
  static std::string FirstPlace() {
    const auto first = Hall()->TopThreeContributors[0];
    return first->RankPlayerText->Text() + " " + first->BestPlayerText->Text() + " " +
           first->PlayerScoreText->Text();
  }
  void PressLaurel() {
    const auto laurel = FindBelow(Strip(), "Tile_HallOfFame(clone)");
    // The tile lies toward the end of the strip, so the strip is scrolled there and given a moment
    // to settle before the tap.
    Find("Screen/View_GameScroller/Scroller")->Get<Lumen::ScrollView>()->SetHorizontalPosition(1);
    Wait(.1);
    finger.Tap(laurel);
  }
  static void WaitForHall() {
    WaitFor("Screen/View_HallOfFame");
    Wait(.1);
    // The screen can be found before the application takes input, so finding it isn't enough.
    Lumen::StepUntil([] { return Get<IApplicationModel>()->UIEnabled().Value(); });
    Wait(.5);
  }

  void LeaveHall() {
    PressBack();
    Lumen::StepUntil([] { return Find("Screen/View_GameScroller") && IsInLobby(); });
    Wait(1);
  }

  // ---- The ladder

  void OpenHome() {
    Press("Screen/View_LobbyClub", "Face");
    WaitFor("Screen/View_ClubHome");
    Wait(.1);
    Lumen::StepUntil([] { return Get<IApplicationModel>()->UIEnabled().Value(); });
    Wait(.5);
  }
  void OpenLadder() {
    Press("Screen/View_ClubHome", "LeagueProgressButton");
    WaitFor("Popup/View_Leagues");
    Wait(.5);
  }
  static Lumen::Handle<Prefabs::Views::LeaguesProperties> Ladder() {
    return Find("Popup/View_Leagues")->Get<Prefabs::Views::LeaguesProperties>();
  }
};

TEST_F(HonourTest, TheHallOfFameLiesBehindAGoldenCurtain) {
  OpenCategory("Jackpots");
  Wait(1);
  const std::vector<std::string> jackpots = Tiles();
  // The points are booked before the hall opens, so that its answer holds them: 1000 is later read
  // as "1,000".
  sandbox->Backend().Change([](BackendWorld& world) { AddClubPoints(world.Accounts[0], 1000); });
  WatchStates();
  PressLaurel();
  Wait(.2);
  Tap("Screen/View_LobbyCategories/Tabs/All");  // no press gets through
  Wait(.1);
  Picture("Hall of fame, the curtain closes");
  EXPECT_EQ(Calls("/api/leagues/top_contributors"), 0) << "The answer would come before anybody listens";
  WaitForHall();
  EXPECT_EQ(FirstPlace(), "1 Player 1 1,000");
  EXPECT_EQ(Hall()->BestPlayersScrollContentTransform->Owner().ChildCount(), 17);
  const auto list = Hall()->ScrollPositionIndicator;
  // The right arrow goes first, since the list begins at its left end. After it the position must
  // be at least .01, after the left arrow below that again.
  for (const auto& [arrow, isAtStart] : {std::pair(list->RightArrow, false), {list->LeftArrow, true}}) {
    finger.Tap(arrow);
    Wait(3);
    Picture(isAtStart ? "Hall of fame, scrolled back" : "Hall of fame, scrolled");
    EXPECT_EQ(list->Scroll->HorizontalPosition() < .01f, isAtStart);
  }

  LeaveHall();
  EXPECT_THAT(entered, ElementsAre("HallOfFameEntry", "HallOfFame", "ToLobby", "CategoryChanger", "Lobby"));
  EXPECT_EQ(Tiles(), jackpots);
  for (const auto& tile : Strip()->GetAllBelow<Lumen::Button>()) EXPECT_TRUE(tile->TakesInput());
  LookOnEachScreen(
      "Hall of fame",
      [this] {
        Picture(Format("Lobby with the own points, {0}", Lumen::Screen::Width()));
        PressLaurel();
        WaitForHall();
      },
      [this] { LeaveHall(); });

  OpenPage("Harbour Lights");
}

TEST_F(HonourTest, TheLadderShowsHowFarTheClubHasCome) {
  OpenHome();
  LookOnEachScreen(
      "Ladder of leagues",
      [this] {
        OpenLadder();
        EXPECT_EQ(Ladder()->LeagueNameText->Text(), "Red 2 League");
        EXPECT_TRUE(Ladder()->Divisions[1].Highlight->ActiveInHierarchy());
      },
      [] {
        PressBack();
        Lumen::StepUntil([] { return !Find("Popup/View_Leagues"); });
        Wait(.5);
      });
  Picture("Club home with the way to the ladder");
  OpenLadder();
  // This button leads straight to the lobby and not back to the club's home, so the home has to be
  // opened again below.
  Press("Popup/View_Leagues", "HomeButton");
  Lumen::StepUntil([] { return Find("Screen/View_LobbyClub") && IsInLobby(); });
  Wait(1);

  SpeakFrench();
  Picture("Lobby with the own points, in French");
  OpenHome();
  Picture("Club home with the way to the ladder, in French");
  OpenLadder();
  Picture("Ladder of leagues in French");
  // The words change their order as well: "Red 2 League" becomes "Ligue Rouge 2".
  EXPECT_EQ(Ladder()->LeagueNameText->Text(), "Ligue Rouge 2");
}

}  // namespace
}  // namespace Veltro
