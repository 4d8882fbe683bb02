/*
 * Lets a finger press its way through rounds and checks what the lobby hears of them. Start stops
 * the clock, begins a game and prescribes where its reels stop; the tests then press, read the
 * events in their order with HearRound or host.Next, and use IsSilent to show that none is left.
 * Raising the timer modifier lets time do what the presses did not.
 */
#include <gmock/gmock.h>

#include <ostream>

#include "sandbox/kit/TestHost.h"

namespace {

using testing::ElementsAre;

struct TestRound {
  const char* Game;
  const char* Stops;
  int Presses;  // which are enough to show it to its end
};

void PrintTo(const TestRound& round, std::ostream* out) { *out << round.Game; }

const TestRound SmallWin{"harbour_lights", "[true,[0,0,0]]", 2};
const TestRound FreeSpins{"paper_lanterns", "[true,[16,6,10,18,5]]", 3 * 9};
const TestRound Jackpot{"clockwork_crown", "[true,[1,8,0,0,0]]", 2};

// Time stands still where it isn't said to pass: what happens is the fingers' work.
class HurryTest : public testing::Test {
 protected:
  // The clock is stopped before the game begins. Entries of "changes" are laid over the defaults
  // and win where both have the same name.
  void Start(const TestRound& round, const TestHost::Json& changes = {}) {
    host.Call("setTimerModifier", "[0]");
    TestHost::Json configuration{{"betIndex", 2}, {"clearRecoveryData", true}};
    for (const auto& [name, value] : changes) configuration[name] = value;
    host.Start(round.Game, configuration);
    host.Await("loaded");
    host.Call("setRandomNumbers", round.Stops);
  }
  void Press(int times = 1) {
    for (; times > 0; --times) host.TouchKnob(1040, 632);
  }
  // Whether all events that have been sent were read.
  bool IsSilent() {
    // A stake event that comes next proves that nothing was queued before it. When something was,
    // this call takes it out, and the stake event stays unread.
    host.Call("maxBet");
    return host.Next() == "stakeChanged";
  }
  std::vector<std::string> HearRound() {
    std::vector<std::string> heard;
    while (heard.empty() || heard.back() != "roundPresented") heard.push_back(host.Next());
    return heard;
  }

  TestHost host{testing::UnitTest::GetInstance()->current_test_info()->name()};
};

class EachHurriedRoundTest : public HurryTest, public testing::WithParamInterface<TestRound> {};

TEST_P(EachHurriedRoundTest, TellsTheSameInTheSameOrder) {
  Start(GetParam());
  Press();
  host.Call("setTimerModifier", "[50]");
  const std::vector<std::string> patient = HearRound();

  Start(GetParam());
  Press();
  // The lobby's spin meets a round that is still shown and brings one error, which is taken out
  // before the two lists are compared.
  host.Call("spin");  // only fingers hurry
  Press(GetParam().Presses);
  std::vector<std::string> hurried = HearRound();
  EXPECT_EQ(std::erase(hurried, "error"), 1u);
  EXPECT_EQ(hurried, patient);
}

INSTANTIATE_TEST_SUITE_P(Rounds, EachHurriedRoundTest, testing::Values(SmallWin, FreeSpins),
                         [](const auto& round) { return std::string(round.param.Game); });

TEST_F(HurryTest, ThreePressesPlayARoundAndTheNextWaitsForItsBooking) {
  Start(SmallWin);
  // One press begins the round and two show it to its end; the fourth comes before any event is
  // read and must leave no trace.
  Press(1 + SmallWin.Presses);
  Press();
  EXPECT_THAT(HearRound(), ElementsAre("roundStarted", "roundEnded", "roundPresented"));
  EXPECT_TRUE(IsSilent());
  Press();
  EXPECT_EQ(host.Next(), "roundStarted");
}

TEST_F(HurryTest, AJackpotIsWaitedForAndSeen) {
  Start(Jackpot);
  // Three presses more than the round needs: they must not get past the wait for the lobby's
  // answer. Those after the answer must not skip the jackpot either, which takes time to be seen.
  Press(1 + Jackpot.Presses + 3);
  EXPECT_EQ(host.Next(), "roundStarted");
  EXPECT_EQ(host.Next(), "triggerJackpotWin");
  EXPECT_TRUE(IsSilent());

  host.Call("jackpotWinAvailable", "[12,4,2140]");
  Press(3);
  EXPECT_TRUE(IsSilent());
  host.Call("setTimerModifier", "[50]");
  EXPECT_THAT(HearRound(), ElementsAre("collectJackpotWin", "roundEnded", "roundPresented"));
}

TEST_F(HurryTest, AJackpotThatIsKnownTooLateIsSeenBehindItsRound) {
  Start(Jackpot);
  Press();
  host.Call("setTimerModifier", "[50]");
  // Here the round ends without an answer from the lobby. The win that is told afterwards is still
  // collected, but not before time runs again.
  host.Await("roundPresented");
  host.Call("setTimerModifier", "[0]");
  host.Call("jackpotWinAvailable", "[12,4,2140]");
  EXPECT_TRUE(IsSilent());
  host.Call("setTimerModifier", "[50]");
  EXPECT_EQ(host.Next(), "collectJackpotWin");
}

TEST_F(HurryTest, OnlyTheLobbyBeginsRoundsOfAutomaticPlay) {
  Start(SmallWin);
  host.Call("notifyAutoPlay", "[true]");
  for (int round = 0; round < 2; ++round) {
    // During automatic play a press between rounds does nothing, while within a round it hurries
    // as usual.
    Press();
    EXPECT_TRUE(IsSilent());
    host.Call("spin");
    Press(SmallWin.Presses);
    EXPECT_THAT(HearRound(), ElementsAre("roundStarted", "roundEnded", "roundPresented"));
  }
}

TEST_F(HurryTest, APausedMachineStandsStill) {
  Start(SmallWin);
  Press();
  EXPECT_EQ(host.Next(), "roundStarted");
  EXPECT_EQ(host.Next(), "roundEnded");
  host.Call("setPaused", "[true]");
  Press(SmallWin.Presses);
  EXPECT_TRUE(IsSilent());
  host.Call("setPaused", "[false]");
  Press(SmallWin.Presses);
  EXPECT_EQ(host.Next(), "roundPresented");
}

TEST_F(HurryTest, ARoundThatWasInterruptedIsHurriedOnceItIsSeen) {
  Start(FreeSpins);
  Press();
  host.Await("roundStarted");
  host.Call("destroyGame");
  host.Await("destroyed");

  // With clearRecoveryData false the interrupted round is reported again at once; its
  // roundPresented waits until the machine is enabled and pressed.
  Start(FreeSpins, {{"clearRecoveryData", false}});
  for (const char* event : {"roundStarted", "roundEnded", "recoveryStatus"}) EXPECT_EQ(host.Next(), event);
  host.Call("setEnabled", "[false]");  // as long as the lobby hides the machine
  Press(FreeSpins.Presses);
  EXPECT_TRUE(IsSilent());
  host.Call("setEnabled", "[true]");
  Press(FreeSpins.Presses);
  EXPECT_EQ(host.Next(), "roundPresented");
}

}  // namespace
