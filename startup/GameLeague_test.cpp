/*
 * Watches the league table beside a running game: its rows, the state of its animation and its
 * calls to the server. PlayWithTable starts a game and waits for the table; PlayThreeRounds then
 * brings the club level with the one above it, so that the next round overtakes. Other tests cover
 * the tab into which the table folds, in windows of different sizes, and a failed load.
 */
#include <gmock/gmock.h>

#include "app/competitions/table/LeaguesLeaderboardWidget.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "lumen/motion/Animator.h"
#include "lumen/ui/PlainLabel.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class GameLeagueTest : public MachineTest {
 protected:
  static auto Table() {
    // Looked up anew at each call, as the table comes and goes with its game. It may be null while
    // the game is still loading.
    return Find("Screen/View_GameLeague")->Get<Prefabs::Views::LeaguesLeaderboardWidgetProperties>();
  }
  static std::vector<std::string> Rows() {
    std::vector<std::string> rows;
    for (const auto& row : Table()->WidgetLeaguesClubProperties) {
      // Gives rank, name and points, as in \"08 The Lamplighters 145\". The player's club is the
      // middle row, Rows()[1].
      rows.push_back(Format("{0} {1} {2}", row->Rank->Text(), row->ClubName->Text(), row->Points->Text()));
    }
    return rows;
  }
  static std::string State() {
    return std::string(Table()->ChangeRankingsAnimation->Owner().Get<Lumen::Animator>()->State());
  }
  void PlayWithTable() {
    Play("Harbour Lights", "500");
    Lumen::StepUntil([] { return Rows()[1] == "08 The Lamplighters 145"; });
  }
  // After them, the club has as many points as the one above it.
  void PlayThreeRounds() {
    // Each round brings 5 points: 145 becomes 160 after three. The spins are counted from the
    // start of the test, so none may have been played before.
    for (std::size_t round = 1; round <= 3; ++round) {
      SetNextNumbers("[0,0,0]");
      PressSpin();
      Lumen::StepUntil([&] {
        // The booked spin alone isn't enough: the next press has to wait until the buttons work
        // again.
        return Calls("/api/process_spin") == round && Get<IApplicationModel>()->UIEnabled().Value();
      });
    }
    Lumen::StepUntil([] { return Rows()[1] == "08 The Lamplighters 160"; });
  }
  std::size_t CallsOfTable() { return Calls("/api/leagues/leaderboard") + Calls("/api/clubs"); }
};

TEST_F(GameLeagueTest, TheClubOvertakesAnotherWhileThePlayerSpins) {
  // Lets the calls of the start come to an end, so that they don't count as the table's.
  Wait(1);
  const std::size_t before = CallsOfTable();
  PlayWithTable();
  EXPECT_EQ(CallsOfTable() - before, 2);
  EXPECT_THAT(Rows(), ElementsAre("07 Quiet Hunters 160", "08 The Lamplighters 145", "09 Jade Tide 120"));
  PlayThreeRounds();
  // The club went from 145 to 160 without a call, so its own points rise without loading the table
  // again.
  EXPECT_EQ(CallsOfTable() - before, 2) << "the others' points don't concern these rounds";

  PressSpin();
  // The picture belongs to the middle of the change, so the test catches this passing state before
  // it waits for Shown.
  Lumen::StepUntil([&] { return State() == "MidUp"; });
  Wait(.4);
  Picture("The club overtakes another");
  Lumen::StepUntil([] { return State() == "Shown"; });  // with the new places
  // With 165 points the club passes the 160 of Quiet Hunters. It stays in the middle row while its
  // neighbours change, and this takes one more load of two calls.
  EXPECT_THAT(Rows(),
              ElementsAre("06 Copper Feathers 200", "07 The Lamplighters 165", "08 Quiet Hunters 160"));
  EXPECT_EQ(CallsOfTable() - before, 4);

  finger.Tap(&Table()->ShowWidget->Owner());
  Wait(1);
  EXPECT_EQ(State(), "Hidden");
  Picture("The table folds into a tab");
  finger.Tap(&Table()->ShowWidget->Owner());
  Wait(1);
  EXPECT_EQ(State(), "Shown");
  GoHome();
}

TEST_F(GameLeagueTest, TheTableStartsInItsTabWhereItWouldLieOnAReel) {
  // The same game is open in the wide window and folded in the narrower one; the other game is
  // folded even in the wide one.
  for (const auto& [game, width, height, state] : {std::tuple("Orchard Row", 1280, 720, "Shown"),
                                                   {"Orchard Row", 1024, 768, "Hidden"},
                                                   {"Paper Lanterns", 1280, 720, "Hidden"}}) {
    Lumen::Screen::SetResolution(width, height);
    Wait(.5);
    Play(game, "100");
    Lumen::StepUntil([] { return Table() && Rows()[1] == "08 The Lamplighters 145"; });
    Wait(1);
    EXPECT_EQ(State(), state) << game << ", " << width << "x" << height;
    finger.Tap(&Table()->ShowWidget->Owner());
    Wait(1);
    // The table must know that it started folded or open. If it didn't, the first press would ask
    // for the state it already has.
    EXPECT_NE(State(), state) << "the first press moves it";
    GoHome();
  }
}

TEST_F(GameLeagueTest, ATableInItsTabIsNeverSeenOpen) {
  Lumen::Screen::SetResolution(1024, 768);
  Wait(.5);
  OpenPage("Orchard Row");
  Bet("100");
  // Takes the first state there is, without a wait. A table that opened and then folded would be
  // caught here as Shown.
  Lumen::StepUntil([] { return Find("Screen/View_GameLeague") && !State().empty(); });
  EXPECT_EQ(State(), "Hidden");
}

TEST_F(GameLeagueTest, TheTableFollowsTheSizeOfTheWindow) {
  PlayWithTable();
  for (const auto& [width, height, state] : {std::tuple(1024, 768, "Hidden"), {1280, 720, "Shown"}}) {
    Lumen::Screen::SetResolution(width, height);
    Wait(1);
    EXPECT_EQ(State(), state) << width << "x" << height;
  }
}

TEST_F(GameLeagueTest, ATableThatCannotBeLoadedIsTriedAgain) {
  Wait(1);
  PlayWithTable();
  PlayThreeRounds();
  // All six refusals have to be used up by one load, which the wait below checks; the load after
  // the next spin then succeeds.
  for (int attempt = 0; attempt < 6; ++attempt) sandbox->Network().AnswerNext("/api/clubs", {500, "{}"});
  const std::size_t before = Calls("/api/clubs");
  PressSpin();
  Lumen::StepUntil([&] { return State() == "MidUp"; });
  Lumen::StepUntil([&] { return Calls("/api/clubs") == before + 6; });
  Lumen::StepUntil([] { return State() == "Shown"; });
  // The points are already those of the new round, 165, while the rank is still 08 because the
  // load failed.
  EXPECT_EQ(Rows()[1], "08 The Lamplighters 165") << "the place is the old one";
  Lumen::StepUntil([] { return Get<IApplicationModel>()->UIEnabled().Value(); });
  PressSpin();
  // One more round gives 170 points and loads the table again, which now brings the new rank.
  Lumen::StepUntil([&] { return Rows()[1] == "07 The Lamplighters 170"; });
}

}  // namespace
}  // namespace Veltro
