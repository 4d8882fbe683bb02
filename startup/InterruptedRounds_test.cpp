/*
 * Breaks off rounds of play at chosen backend calls and checks that the player's balance is right
 * once the round has been finished later. Spin starts a round and returns when the display has
 * fallen; then a test makes a call fail, holds it or restarts the app, and playing the same game
 * again finishes what was left open. The checks compare Shown, the coins on display, with Booked,
 * the coins in the sandbox's books. The parameterised tests first play an undisturbed round and
 * use its gain as the measure for the interrupted ones.
 */
#include <gmock/gmock.h>

#include "app/ingame/GameScreen.h"
#include "games/kit/game/IPavexGame.h"
#include "sandbox/services/world/Levels.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

struct TestRound {
  std::string Game;
  std::string Stake;
  std::string Stops;
  float Speed;
  std::vector<std::string> Calls;  // of each kind, the first one is interrupted
  std::int64_t Growth = 0;         // of its jackpot meanwhile, which pays 1000 at least
};

// Gives the stops of several spins as one JSON array, with one copy even for a count of zero:
// "3,0" with 3 spins becomes [3,0,3,0,3,0].
std::string Repeated(const std::string& stops, int spins) {
  std::string all = stops;
  while (--spins > 0) all += "," + stops;
  return "[" + all + "]";
}

const TestRound FreeSpins{
    "Sugar Comet", "200", Repeated("3,0,7,0,6", 11), 100, {"place_bet", "feature_win", "settle_bet"}};
const TestRound TwoCrowns{"Clockwork Crown",
                          "500",
                          "[1,8,0,0,0]",
                          10,
                          {"place_bet", "jackpot_win", "jackpots_collect_call", "settle_bet"},
                          300};

class InterruptedRoundsTest : public MachineTest {
 protected:
  // No new level's coins come between.
  InterruptedRoundsTest() {
    // The change is made in the backend's world, so the app has to start again to read it.
    sandbox->Backend().Change(
        [](BackendWorld& world) { world.Accounts[0].Keep<LevelsCorner>().Xp = LevelsCorner::BeginOf(50); });
    StartAgain();
  }

  void Spin(const TestRound& round) {
    Play(round.Game, round.Stake, round.Speed);
    const std::int64_t before = Shown();
    SetNextNumbers(round.Stops);
    PressSpin();
    // The display falls when the stake is taken, so from here on the round is under way and can be
    // interrupted.
    Lumen::StepUntil([&] { return Shown() < before; });
  }
  static bool IsPlaying() { return Get<IPavexModel>()->CurrentGameState()->IsPlaying(); }
};

class EachInterruptedRoundTest : public InterruptedRoundsTest, public testing::WithParamInterface<TestRound> {
 protected:
  // "interrupt" spins, and leads back to the lobby before the round is over.
  void FinishAfterwards(
      const std::function<void(const TestRound& round, const std::string& call)>& interrupt) {
    const TestRound& round = GetParam();
    const std::int64_t atFirst = Shown();
    Spin(round);
    GoHome();
    const std::int64_t gain = Shown() - atFirst;
    // Playing the game again after the interruption finishes the open round, so the display must
    // move by the same gain; a round that is lost or paid twice would miss it. Each pass starts
    // from the display just before it, as the earlier passes have moved the balance.
    for (const std::string& call : round.Calls) {
      const std::int64_t before = Shown();
      interrupt(round, "/api/" + call);
      Play(round.Game, round.Stake, round.Speed);
      GoHome();
      EXPECT_EQ(Shown(), Booked()) << call;
      EXPECT_NEAR(Shown() - before, gain, round.Growth) << call;
    }
  }
};

// GoogleTest takes no spaces in these names: Sugar Comet becomes SugarComet.
INSTANTIATE_TEST_SUITE_P(Catalogue, EachInterruptedRoundTest, testing::Values(FreeSpins, TwoCrowns),
                         [](const auto& info) { return Replace(info.param.Game, " ", ""); });

TEST_P(EachInterruptedRoundTest, ACallThatFailsForGoodCostsNothingOfItsRound) {
  FinishAfterwards([this](const TestRound& round, const std::string& call) {
    // The failures are queued before the spin, since a call can leave while Spin still waits for
    // the display.
    for (int attempt = 0; attempt < 6; ++attempt) sandbox->Network().AnswerNext(call, {.Status = 503});
    Spin(round);
    RestartByError();
  });
}

TEST_P(EachInterruptedRoundTest, AProcessThatDiesWithinACallCostsNothingOfItsRound) {
  FinishAfterwards([this](const TestRound& round, const std::string& call) {
    sandbox->Network().Hold(call);
    Spin(round);
    Lumen::StepUntil([&] { return Calls(call) > 0; });
    StartAgain();
  });
}

TEST_F(InterruptedRoundsTest, TheMachineRestsUntilALateJackpotIsCollected) {
  const std::string collection = "/api/jackpots_collect_call";
  sandbox->Network().Hold("/api/jackpot_win");
  sandbox->Network().Hold(collection);
  Spin(TwoCrowns);
  Lumen::StepUntil([] { return !Get<IPavexModel>()->CanBeEnabled(); });  // it has been shown
  sandbox->Network().Release("/api/jackpot_win");
  Lumen::StepUntil([&] { return Calls(collection) == 1; });
  EXPECT_EQ(Calls("/api/settle_bet"), 1);

  // The message is raised by hand. Closing it must not wake the machine while the collection is
  // still held.
  Find("Screen/View_Game")->Get<Norvik::GamePresenter>()->LowOnCoins.Fire();
  Press("Popup/Popup_LowOnCoins", "CloseButton");
  Wait(1);
  EXPECT_FALSE(Get<IPavexModel>()->CurrentGameState()->IsLoadedAndEnabled());
  EXPECT_TRUE(IsPlaying());
  sandbox->Network().Release(collection);
  GoHome();
  // 100,000 less the stake of 500 and with at least 1,000 from the jackpot gives 100,500.
  EXPECT_GE(Shown(), 100'000 - 500 + 1'000);
  EXPECT_EQ(Shown(), Booked());
}

TEST_F(InterruptedRoundsTest, AJackpotOfWhichTheAnswerSaysNothingIsPaidAfterwards) {
  sandbox->Network().AnswerNext("/api/jackpot_win", {200, "{}"});
  Spin(TwoCrowns);
  RestartByError();
  Play(TwoCrowns.Game, TwoCrowns.Stake, TwoCrowns.Speed);
  GoHome();
  EXPECT_GE(Shown(), 100'000 - 500 + 1'000);
  EXPECT_EQ(Shown(), Booked());
}

TEST_F(InterruptedRoundsTest, ARestartWhileARoundIsRecoveredLeavesRoomForTheNextGame) {
  Spin(FreeSpins);
  StartAgain();
  OpenPage(FreeSpins.Game);
  Bet(FreeSpins.Stake);
  WaitFor("Popup/Popup_RecoveryEntered");
  WatchStates();
  Get<IApplicationModel>()->RestartApplication();
  WaitForReturn();
  Play(FreeSpins.Game, FreeSpins.Stake, FreeSpins.Speed);
  GoHome();
  EXPECT_EQ(Shown(), Booked());
}

TEST_F(InterruptedRoundsTest, ARecoveredRoundThatIsRefusedLeadsToARestart) {
  Spin(FreeSpins);
  StartAgain();
  for (int attempt = 0; attempt < 6; ++attempt) {
    sandbox->Network().AnswerNext("/api/process_spin", {.Status = 503});
  }
  Play(FreeSpins.Game, FreeSpins.Stake, FreeSpins.Speed);  // the message has given way to the game
  RestartByError();
  Play(FreeSpins.Game, FreeSpins.Stake, FreeSpins.Speed);
  GoHome();
  EXPECT_EQ(Shown(), Booked());
}

TEST_F(InterruptedRoundsTest, ARoundThatCanNoLongerBePaidFailsOnlyOnce) {
  const std::string call = "/api/process_spin";
  for (int attempt = 0; attempt < 6; ++attempt) sandbox->Network().AnswerNext(call, {.Status = 503});
  Play("Harbour Lights", "500");
  PressSpin();
  Lumen::StepUntil([&] { return Calls(call) > 0; });
  // The open round has a stake of 500, which 150 can't cover, so its recovery fails and restarts
  // the app. The next Play must then get through; nothing is spun there, so 150 stays.
  sandbox->Backend().Change([](BackendWorld& world) { world.Accounts[0].Balance = 150; });
  StartAgain();
  OpenPage("Harbour Lights");
  Bet("100");
  RestartByError();
  Play("Harbour Lights", "100");
  GoHome();
  EXPECT_EQ(Shown(), 150);
  EXPECT_EQ(Booked(), 150);
}

}  // namespace
}  // namespace Veltro
