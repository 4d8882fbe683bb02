/*
 * Plays whole rounds on the sandbox's machines and compares what the player sees, Shown, with what
 * the backend has, Booked, and with the calls that booked it. SetNextNumbers fixes where the reels
 * stop, so that wins can be foretold. Further tests interrupt a game at an awkward moment, by a
 * restart, a new process, a way back or a failed download, and expect it to be finished or to
 * start again.
 */
#include <gmock/gmock.h>

#include "framework/app/IApplicationModel.h"
#include "games/kit/game/IPavexGame.h"
#include "games/kit/host/IPavexModel.h"
#include "lumen/ui/Label.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class GamesTest : public MachineTest {
 protected:
  // What has been booked of rounds and jackpots, in its order.
  std::vector<std::string> Bookings() {
    std::vector<std::string> calls;
    // All calls are walked in the order in which they came and other paths left out, so the result
    // also shows the order of the bookings.
    for (const ServerRequest& request : sandbox->Network().Requests("/api/*")) {
      for (const char* name :
           {"process_spin", "place_bet", "jackpot_win", "jackpots_collect_call", "settle_bet"}) {
        if (request.Path() == std::string("/api/") + name) calls.emplace_back(name);
      }
    }
    return calls;
  }
  static constexpr float Patient = 1;  // else the machine doesn't wait for a slow test's jackpot
  void SpinTwoCrowns() {
    SetNextNumbers("[1,8,0,0,0]");
    PressSpin();
  }
};

TEST_F(GamesTest, ADayAtTheMachine) {
  const auto downloads = [&] {
    return std::pair(Calls("/files/packages/harbour_lights.zip"), Calls("/files/packages/pavex.zip"));
  };
  Play("Harbour Lights", "100");
  // The game's own package and the shared one are each fetched once. The same numbers are expected
  // after the second visit, so nothing is downloaded twice.
  EXPECT_THAT(downloads(), testing::Pair(1, 1));
  EXPECT_EQ(Shown(), 100'000);

  SetNextNumbers("[0,0,0]");
  PressSpin();
  // The balance changes twice: the bet of 100 makes 99'900 at once, and the win of 320 makes
  // 100'220 when the reels have stopped.
  Lumen::StepUntil([] { return Shown() != 100'000; });
  EXPECT_EQ(Shown(), 99'900);
  Lumen::StepUntil([] { return Shown() != 99'900; });
  EXPECT_EQ(Shown(), 100'220);
  EXPECT_EQ(Booked(), 100'220);
  EXPECT_EQ(Calls("/api/process_spin"), 1);

  GoHome();
  Play("Harbour Lights", "100");
  EXPECT_THAT(downloads(), testing::Pair(1, 1));
  EXPECT_EQ(Shown(), 100'220);

  StartAgain();
  // A new process has to get this balance from what was kept, not from what it showed before.
  EXPECT_EQ(Shown(), 100'220);
}

TEST_F(GamesTest, EachMachineTurnsAndWins) {
  struct Machine {
    std::string Game, Bet, Wins;
  };
  // Each machine has its own reels, so each needs other numbers to win, and the bet is one that it
  // offers.
  const Machine machines[] = {{"Harbour Lights", "100", "[0,0,0]"},
                              {"Clockwork Crown", "100", "[7,19,10,14,15]"},
                              {"Orchard Row", "100", "[8,18,5,16,9]"},
                              {"Sugar Comet", "200", "[2,11,17,15,5]"}};
  for (const auto& [game, bet, wins] : machines) {
    Play(game, bet);
    const std::int64_t before = Shown();
    Picture(game + ", at rest");
    SetNextNumbers(wins);
    PressSpin();
    // Less than before means that the bet is taken and the reels turn; more than before means that
    // the win has exceeded the bet.
    Lumen::StepUntil([&] { return Shown() < before; });
    Picture(game + ", turning");
    Lumen::StepUntil([&] { return Shown() > before; });
    Picture(game + ", winning");
    GoHome();
  }
}

TEST_F(GamesTest, APlayerInAHurryIsPaidAtOnce) {
  Play("Harbour Lights", "100", 0);  // the reels would turn for ever
  SetNextNumbers("[0,0,0]");
  // The first press starts the round and the others only hurry it, which is why a single
  // process_spin is booked.
  for (int press = 0; press < 3; ++press) PressSpin();
  Lumen::StepUntil([] { return Shown() == 100'220; });
  EXPECT_THAT(Bookings(), ElementsAre("process_spin"));
  EXPECT_EQ(Booked(), 100'220);
}

TEST_F(GamesTest, CrownsWinAJackpotWithinTheirRound) {
  Play("Clockwork Crown", "500", Patient);
  SpinTwoCrowns();
  Lumen::StepUntil([&] { return Bookings().size() == 4 && Shown() > 100'000; });
  EXPECT_THAT(Bookings(), ElementsAre("place_bet", "jackpot_win", "jackpots_collect_call", "settle_bet"));
  // The least that may come: 100'000 less the bet of 500 and plus a jackpot of 1'000, so 100'500.
  // The round may bring more, hence no exact sum.
  EXPECT_GE(Booked(), 100'000 - 500 + 1'000);
  EXPECT_EQ(Shown(), Booked());
}

TEST_F(GamesTest, AJackpotOutlivesTheProcessThatHasWonIt) {
  Play("Clockwork Crown", "500", Patient);
  SpinTwoCrowns();
  // Two bookings mean that the jackpot is won but not collected. The process ends at this point.
  Lumen::StepUntil([&] { return Bookings().size() == 2; });
  StartAgain();
  Play("Clockwork Crown", "500", Patient);
  // The new process adds only the two missing calls. A repeated bet or win would make the list
  // longer than four.
  Lumen::StepUntil([&] { return Bookings().size() == 4 && Shown() > 100'000; });
  EXPECT_THAT(Bookings(), ElementsAre("place_bet", "jackpot_win", "jackpots_collect_call", "settle_bet"));
  EXPECT_GE(Booked(), 100'000 - 500 + 1'000);
  EXPECT_EQ(Shown(), Booked());
}

TEST_F(GamesTest, ARestartWhileAGameLoadsLeavesRoomForTheNext) {
  WatchStates();
  OpenPage("Harbour Lights");
  Bet("100");
  // The game exists but hasn't been entered yet, which is the moment at which the restart has to
  // clear it away.
  Lumen::StepUntil([] { return Get<IPavexModel>()->CurrentGame().operator bool(); });
  Get<IApplicationModel>()->RestartApplication();
  WaitForReturn();
  Play("Orchard Row", "100");
  // The interrupted game must not turn up after the restart and enter the state a second time.
  EXPECT_THAT(entered, testing::Not(testing::Contains("Game").Times(2)));
  EXPECT_EQ(entered.back(), "Game");
}

TEST_F(GamesTest, WhoGoesBackWhileAGameIsDownloadedNeedsNotBeginAnew) {
  const std::string package = "/files/packages/harbour_lights.zip";
  sandbox->Network().Hold(package);
  WatchStates();
  for (const bool hasKey : {false, true}) {
    OpenPage("Harbour Lights");
    Bet("100");
    Ready("Screen/View_GamePreloader", "HomeButton");
    // Still one call in the second round, too: coming back joins the download that is under way.
    Lumen::StepUntil([&] { return Calls(package) == 1; });
    Picture("A game that loads");
    hasKey ? PressBack() : Press("Screen/View_GamePreloader", "HomeButton");
    WaitForReturn();
    entered.clear();
    // Without this pause the next round could press on a page that is still moving.
    Wait(1);  // until it has come to rest
  }
  OpenPage("Harbour Lights");
  Bet("100");
  WaitFor("Screen/View_GamePreloader");
  sandbox->Network().Release(package);
  WaitFor("Screen/View_Game");
  EXPECT_EQ(Calls(package), 1);
  EXPECT_EQ(Find("Errors")->ChildCount(), 0);
}

TEST_F(GamesTest, APackageThatCannotBeHadIsToldAndTriedAgain) {
  const std::string package = "/files/packages/harbour_lights.zip";
  // Enough refusals for the attempts to run out, so that the error appears. After the restart the
  // same package can be had.
  for (int attempt = 0; attempt < 6; ++attempt) sandbox->Network().AnswerNext(package, {.Status = 404});
  OpenPage("Harbour Lights");
  Bet("100");
  Lumen::StepUntil([] { return Find("Errors")->ChildCount() == 1; });
  const auto popup = Find("Errors")->ChildAt(0);
  EXPECT_EQ(popup->Find("Panel/MessageText")->Get<Lumen::Label>()->Text(), "The game has stopped.");

  RestartByError();
  Play("Harbour Lights", "100");
}

TEST_F(GamesTest, ARoundThatTheProcessDidNotSurviveIsFinishedWhenItsGameStartsAgain) {
  Play("Harbour Lights", "100");
  SetNextNumbers("[0,0,0]");
  PressSpin();
  // The bet is taken and the win not yet shown when the process ends.
  Lumen::StepUntil([] { return Shown() == 99'900; });
  StartAgain();

  int rounds = 0;
  // Added after StartAgain, as the new process has a new model.
  Get<IPavexModel>()->WaitingForLobby.Add([&] { ++rounds; });
  Play("Harbour Lights", "100");
  Lumen::StepUntil([&] { return rounds == 1; });
  // The win of 320 arrives without another press, and the bet isn't taken again: 99'900 becomes
  // 100'220.
  EXPECT_EQ(Shown(), 100'220);
  EXPECT_EQ(Booked(), 100'220);
}

}  // namespace
}  // namespace Veltro
