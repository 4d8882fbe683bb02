/*
 * Plays whole rounds against a TestHost that takes the lobby's part: calls and touches go in,
 * events come back and are checked for their order, tokens, wins and saved rounds. Await passes
 * over other events until the named one comes, while Next takes the very next one, so Next stands
 * where nothing may come between. Random numbers have to be set before the spin they are meant
 * for. Two tests kill a child process in mid-round and let this one finish what was saved.
 */
#include <gmock/gmock.h>

#include <csignal>
#include <thread>

#include "sandbox/kit/TestHost.h"

namespace {

namespace json = boost::json;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

// Where the buttons are.
struct Place {
  float X;
  float Y;
};
constexpr Place Spin{1040, 632};
constexpr Place BetUp{560, 646};
constexpr Place AutoPlay{922, 640};
constexpr Place Wins{106, 640};

// Index 2 is a stake of 500 on clockwork_crown; one step lower, the same reels play for no
// jackpot.
const TestHost::Json CrownsStake{{"betIndex", 2}};
// The leading true drops numbers that still wait, then these five are queued for the next draw. At
// bet index 2 they win the jackpot of tier 4.
constexpr const char* TwoCrowns = "[true,[1,8,0,0,0]]";

class FerrowaneTest : public testing::Test {
 protected:
  void Touch(Place place) { host.TouchKnob(place.X, place.Y); }
  static std::int64_t NumberOf(const TestHost::Json& values, const char* member) {
    return values.at(member).to_number<std::int64_t>();
  }

  // A death test runs its test anew in a child process, so the child's host gets the same name as
  // this one.
  TestHost host{testing::UnitTest::GetInstance()->current_test_info()->name()};
};

TEST_F(FerrowaneTest, TellsTheLobbyOfASpin) {
  host.Start("harbour_lights");
  EXPECT_EQ(host.Await("loaded"), (TestHost::Json{{"success", true}}));

  host.Call("setRandomNumbers", "[true,[0,0,0]]");
  Touch(Spin);
  const TestHost::Json started = host.Await("roundStarted");
  // Spin writes the round before it sends roundStarted, so the file has to exist by now.
  EXPECT_TRUE(exists(host.SavedRound("harbour_lights")));
  EXPECT_EQ(NumberOf(started, "wager"), 100);
  EXPECT_EQ(NumberOf(started, "token"), 1);
  EXPECT_EQ(started.at("pavex_session_id"), "session-1");

  const TestHost::Json ended = host.Await("roundEnded");
  EXPECT_EQ(NumberOf(ended, "win"), 320);
  // Each signed event takes the next token: 1 for the start, 2 for the end.
  EXPECT_EQ(NumberOf(ended, "token"), 2);
  EXPECT_NE(ended.at("signature"), started.at("signature"));
  EXPECT_EQ(ended.at("persistent_game_data"), (json::value{{"updated", true}, {"persistent_data", "320"}}));

  // The reels still turn: without free spins or a jackpot, roundEnded goes out together with
  // roundStarted, ahead of the show.
  host.Call("spin");
  EXPECT_EQ(NumberOf(host.Await("error"), "code"), 5001);
  host.Await("roundPresented");
  host.Call("clearRecoveryData");
  EXPECT_FALSE(exists(host.SavedRound("harbour_lights")));

  host.Call("setRandomNumbers", "[true,[0,0,0]]");
  Touch(Spin);
  // The second 320 only equals the best win, and only a higher one is kept.
  EXPECT_EQ(host.Await("roundEnded").at("persistent_game_data"), (json::value{{"updated", false}}));
}

TEST_F(FerrowaneTest, TheNextRoundWaitsUntilTheLobbyHasSettledTheLast) {
  host.Start("harbour_lights");
  host.Call("spin");
  host.Await("roundEnded");
  std::this_thread::sleep_for(std::chrono::milliseconds(300));  // it has been shown, too
  // The finished round has disabled the machine, so this touch is dropped without a round or an
  // error.
  Touch(Spin);
  EXPECT_EQ(host.Next(), "roundPresented");
  EXPECT_THAT(host.Heard(), IsEmpty());
  Touch(Spin);
  EXPECT_EQ(host.Next(), "roundStarted");
}

TEST_F(FerrowaneTest, PlaysFreeSpins) {
  // Tokens go on from 7: 8 for the start, 9 to 16 for the eight changes of the total and 17 for
  // the end. featureStarted and featureEnded aren't signed and take none.
  host.Start("paper_lanterns", {{"initialRoundToken", 7}});
  host.Await("loaded");
  host.Call("setRandomNumbers", "[true,[16,6,10,18,5]]");
  host.Call("spin");

  EXPECT_EQ(NumberOf(host.Await("roundStarted"), "token"), 8);
  host.Await("featureStarted");
  TestHost::Json total;
  for (int i = 1; i <= 8; ++i) {
    total = host.Await("featureTotalWinChanged");
    EXPECT_EQ(NumberOf(total, "feature_win_changed_count"), i);
  }
  host.Await("featureEnded");
  const TestHost::Json ended = host.Await("roundEnded");
  EXPECT_EQ(NumberOf(ended, "token"), 17);
  // The last accumulated_win already includes the paid spin, so it must equal the win of the
  // round.
  EXPECT_EQ(ended.at("win"), total.at("accumulated_win"));
  host.Await("roundPresented");
  EXPECT_THAT(host.Heard(), IsEmpty());
}

TEST_F(FerrowaneTest, PlaysARoundOfTheKindThatIsAskedFor) {
  enum { FreeSpins = 1, BestWin, Jackpot };
  const auto trigger = [this](int feature) {
    return host.Call("trigger", "[" + std::to_string(feature) + "]").as_bool();
  };
  // Clearing the recovery data keeps a round of the machine before from being played again on
  // loading.
  const auto start = [this](const char* game, int bet) {
    host.Start(game, {{"betIndex", bet}, {"recoveryRetries", 0}, {"clearRecoveryData", true}});
    host.Await("loaded");
  };
  start("paper_lanterns", 0);
  EXPECT_TRUE(trigger(FreeSpins));
  EXPECT_FALSE(trigger(FreeSpins)) << "it is being played";
  host.Await("featureStarted");
  host.Await("roundPresented");
  EXPECT_TRUE(trigger(BestWin));
  EXPECT_GE(NumberOf(host.Await("roundEnded"), "win"), 20 * 250);
  host.Await("roundPresented");
  EXPECT_FALSE(trigger(Jackpot));
  EXPECT_FALSE(trigger(99));

  start("clockwork_crown", 0);
  EXPECT_FALSE(trigger(Jackpot)) << "the stake is too low";
  start("clockwork_crown", 2);
  EXPECT_FALSE(trigger(FreeSpins));
  EXPECT_THAT(host.Heard(), IsEmpty());
  EXPECT_TRUE(trigger(BestWin));
  host.Await("roundStarted");
  // A triggerJackpotWin would come right here, between start and end, which is why Next is asked
  // and not Await.
  EXPECT_EQ(host.Next(), "roundEnded") << "it brings no jackpot";
  host.Await("roundPresented");
  EXPECT_TRUE(trigger(Jackpot));
  EXPECT_EQ(NumberOf(host.Await("triggerJackpotWin"), "tier_position"), 4);
}

TEST_F(FerrowaneTest, ARoundWithAJackpotEndsOnceThatIsCollected) {
  host.Start("clockwork_crown", CrownsStake);
  host.Await("loaded");
  host.Call("setRandomNumbers", TwoCrowns);
  host.Call("setTimerModifier", "[0]");  // or its patience may end before the answer
  host.Call("spin");
  EXPECT_EQ(NumberOf(host.Await("roundStarted"), "token"), 1);
  const TestHost::Json won = host.Await("triggerJackpotWin");
  EXPECT_EQ(NumberOf(won, "tier_position"), 4);
  EXPECT_EQ(NumberOf(won, "wager"), 500);
  EXPECT_EQ(NumberOf(won, "token"), 2);

  // 12 is the id of the win and 2140 its amount; the Machine doesn't read the 4. The event that
  // collects it is planned for the end of the show, so nothing is heard while the clock stands
  // still.
  host.Call("jackpotWinAvailable", "[12,4,2140]");
  EXPECT_THAT(host.Heard(), IsEmpty());
  host.Call("setTimerModifier", "[50]");
  EXPECT_EQ(NumberOf(host.Await("collectJackpotWin"), "winID"), 12);
  EXPECT_EQ(host.Next(), "roundEnded");
  host.Await("roundPresented");

  host.Call("decrementBet");
  host.Call("setRandomNumbers", TwoCrowns);
  host.Call("spin");
  host.Await("roundStarted");
  EXPECT_EQ(host.Next(), "roundEnded") << "a lower stake doesn't play for it";
}

TEST_F(FerrowaneTest, AJackpotOfWhichNothingIsHeardHoldsUpNoRound) {
  host.Start("clockwork_crown", CrownsStake);
  host.Call("setRandomNumbers", TwoCrowns);
  host.Call("spin");
  host.Await("triggerJackpotWin");
  EXPECT_EQ(host.Next(), "roundEnded");
  host.Await("roundPresented");
  // The round is over, so the machine plays the jackpot's part of the show by itself and collects
  // at its end.
  host.Call("jackpotWinAvailable", "[12,4,2140]");
  EXPECT_EQ(host.Next(), "collectJackpotWin") << "it is paid all the same";
}

TEST_F(FerrowaneTest, FinishesTheRoundOfAProcessThatWasKilled) {
  // The child then starts the program afresh; a mere fork would carry over no thread but the
  // calling one.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto play = [this] {
    host.Start("harbour_lights");
    host.Call("setRandomNumbers", "[true,[0,0,0]]");
    host.Call("spin");
    host.Await("roundStarted");
    // SIGKILL can't be caught, so nothing tidies up and only what Spin had written is left.
    std::raise(SIGKILL);
  };
  EXPECT_EXIT(play(), testing::KilledBySignal(SIGKILL), "");

  host.Start("harbour_lights", {{"sessionId", "session-2"}});
  EXPECT_EQ(NumberOf(host.Await("recoveryStatus"), "status"), 1);
  host.Await("loaded");
  // The saved event is sent as it was once signed, with the session of that time.
  EXPECT_EQ(host.Await("roundStarted").at("pavex_session_id"), "session-1");
  EXPECT_EQ(NumberOf(host.Await("roundEnded"), "win"), 320);
  EXPECT_EQ(NumberOf(host.Await("recoveryStatus"), "status"), 2);
  host.Await("roundPresented");

  host.Call("spin");
  EXPECT_EQ(host.Await("roundStarted").at("pavex_session_id"), "session-2");
}

TEST_F(FerrowaneTest, AJackpotIsWonAgainByTheRoundThatIsFinished) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto play = [this] {
    host.Start("clockwork_crown", CrownsStake);
    host.Call("setRandomNumbers", TwoCrowns);
    host.Call("spin");
    host.Await("triggerJackpotWin");
    std::raise(SIGKILL);
  };
  EXPECT_EXIT(play(), testing::KilledBySignal(SIGKILL), "");

  host.Call("setTimerModifier", "[0]");
  host.Start("clockwork_crown", {{"sessionId", "session-2"}});
  host.Await("loaded");
  EXPECT_EQ(host.Next(), "roundStarted");
  EXPECT_EQ(host.Await("triggerJackpotWin").at("pavex_session_id"), "session-1");
  host.Call("setEnabled", "[false]");  // as long as the lobby hides the machine
  host.Call("jackpotWinAvailable", "[12,4,2140]");
  // A recovered round sends these as soon as the jackpot is known. They don't wait for its show,
  // since the clock stands still here.
  for (const char* event : {"collectJackpotWin", "roundEnded", "recoveryStatus"}) {
    EXPECT_EQ(host.Next(), event);
  }
  host.Call("setEnabled", "[true]");
  host.Call("setTimerModifier", "[50]");
  EXPECT_EQ(host.Next(), "roundPresented");
}

TEST_F(FerrowaneTest, GivesUpARoundThatWasTriedTooOften) {
  host.Start("harbour_lights");
  host.Call("spin");
  host.Await("roundEnded");
  // Starts the game again over the same save and returns the first status. That is 1 whenever
  // there is a save, even one that is given up or damaged.
  const auto recover = [&](int retries, bool forgets = false) {
    host.Call("destroyGame");
    host.Await("destroyed");
    host.Start("harbour_lights", {{"recoveryRetries", retries}, {"clearRecoveryData", forgets}});
    return NumberOf(host.Await("recoveryStatus"), "status");
  };
  EXPECT_EQ(recover(1), 1);
  // One retry is allowed and the start before has used it, so -3 follows the usual 1.
  EXPECT_EQ(recover(1), 1);
  EXPECT_EQ(NumberOf(host.Await("recoveryStatus"), "status"), -3);
  host.Await("loaded");
  // Giving up has left the file in place, or no status would come at all.
  EXPECT_EQ(recover(-1), 1);

  std::filesystem::resize_file(host.SavedRound("harbour_lights"), 20);
  EXPECT_EQ(recover(-1), 1);
  EXPECT_EQ(NumberOf(host.Await("recoveryStatus"), "status"), -5);
  host.Call("destroyGame");
  host.Await("destroyed");
  host.Start("harbour_lights", {{"clearRecoveryData", true}});
  host.Await("loaded");
  EXPECT_THAT(host.Heard(), IsEmpty());
  EXPECT_FALSE(exists(host.SavedRound("harbour_lights")));
}

TEST_F(FerrowaneTest, KeepsTheStakeWithinItsLimits) {
  // Levels 0 to 2 stake 100, 500 and 2500. The last is out of reach at first, and 400 coins pay
  // only for level 0.
  host.Start("harbour_lights", {{"maxBetLevel", 1}, {"balance", 400}});
  host.Await("loaded");
  const auto stake = [this] { return NumberOf(host.Await("stakeChanged"), "value"); };
  Touch(BetUp);
  EXPECT_EQ(stake(), 500);
  // Unlike the button, the call reports the stake even where the limit leaves it as it was.
  host.Call("incrementBet");
  EXPECT_EQ(stake(), 500);
  EXPECT_EQ(host.Call("getBetIndex"), 1);

  Touch(Spin);
  const TestHost::Json lacking = host.Await("balanceInsufficient");
  EXPECT_EQ(NumberOf(lacking, "balance"), 400);
  EXPECT_EQ(NumberOf(lacking, "stake"), 500);

  host.Call("updateMaxBetLevel", "[2]");
  host.Call("maxBet");
  EXPECT_EQ(stake(), 2500);
  // Level 2 now lies beyond the limit, so the stake falls to level 0 and is reported unasked.
  host.Call("updateMaxBetLevel", "[0]");
  EXPECT_EQ(stake(), 100);
  Touch(Spin);
  EXPECT_EQ(NumberOf(host.Await("roundStarted"), "wager"), 100);
}

TEST_F(FerrowaneTest, LeavesAutomaticPlayToTheLobby) {
  host.Start("orchard_row");
  host.Await("loaded");
  for (const bool on : {true, false}) {
    // The button only tells the lobby what is wanted. Without the notifyAutoPlay below, the second
    // touch would report true again.
    Touch(AutoPlay);
    EXPECT_EQ(host.Await("autoPlayToggled").at("enabled"), on);
    host.Call("notifyAutoPlay", on ? "[true]" : "[false]");
  }
}

TEST_F(FerrowaneTest, StopsAutomaticPlayBeforeTheLobbyHasBookedTheRound) {
  host.Start("orchard_row");
  host.Call("notifyAutoPlay", "[true]");
  host.Call("spin");
  host.Await("roundPresented");
  // The finished round has disabled the machine, but automatic play that is on can still be
  // stopped.
  Touch(AutoPlay);
  EXPECT_EQ(host.Await("autoPlayToggled").at("enabled"), false);
}

TEST_F(FerrowaneTest, ShowsItsWins) {
  host.Start("orchard_row");
  host.Await("loaded");
  for (const bool on : {true, false}) {
    // While the wins are shown, a press closes them; only Spin then goes on to do its own work.
    Touch(Wins);
    EXPECT_EQ(host.Await("notifyGameRulesActive").at("activeState"), on);
  }
}

TEST_F(FerrowaneTest, TakesNothingWhileItIsDisabled) {
  host.Start("harbour_lights");
  host.Await("loaded");
  host.Call("setEnabled", "[false]");
  for (const Place place : {Spin, BetUp, AutoPlay, Wins}) Touch(place);
  host.Call("spin");
  host.Call("setEnabled", "[true]");
  // Calls that set the bet aren't barred and report in any case, which gives an event to wait for
  // behind those that were dropped.
  host.Call("maxBet");
  host.Await("stakeChanged");
  EXPECT_THAT(host.Heard(), IsEmpty());
}

TEST_F(FerrowaneTest, StandsStillWhileItIsPaused) {
  host.Start("harbour_lights");
  host.Call("setPaused", "[true]");
  host.Call("spin");
  // roundStarted and roundEnded are due at time 0 and go out with the spin itself; roundPresented
  // needs the clock to run.
  host.Await("roundEnded");
  std::this_thread::sleep_for(std::chrono::milliseconds(200));
  EXPECT_THAT(host.Heard(), IsEmpty());
  host.Call("setPaused", "[false]");
  host.Await("roundPresented");
}

TEST_F(FerrowaneTest, StaysEnabledWhenItIsRestarted) {
  host.Start("harbour_lights");
  host.Call("spin");
  host.Await("roundPresented");
  TestHost::Json changed = host.Configuration("harbour_lights");
  changed["balance"] = 500;
  EXPECT_EQ(host.Call("restartGame", json::serialize(changed)), true);
  host.Await("loaded");
  // That round has been shown, so its save is gone and loading finds nothing to play again.
  EXPECT_THAT(host.Heard(), IsEmpty());
  Touch(Spin);
  host.Await("roundStarted");
}

TEST_F(FerrowaneTest, NeverSignsTwoRoundsAlike) {
  host.Start("harbour_lights");
  host.Call("spin");  // of which the lobby hasn't heard when it restarts the game
  host.Call("restartGame", json::serialize(host.Configuration("harbour_lights")));
  host.Await("roundPresented");
  host.Call("spin");
  // The round before took tokens 1 and 2, though the configuration alone would begin with 1 again.
  EXPECT_EQ(host.Await("roundStarted").at("token"), 3);
}

TEST_F(FerrowaneTest, RefusesWhatItCantRead) {
  TestHost::Json configuration = host.Configuration("harbour_lights");
  // The Machine reads only the first path, so a bad third one has to be refused outside it.
  configuration["paths"].as_array()[2] = "/nowhere";
  EXPECT_EQ(host.Call("createGame", json::serialize(configuration)), false);
  EXPECT_EQ(host.Call("createGame", "{"), false);
  // No game has been created, yet calls are answered with true, even one of an unknown name.
  EXPECT_EQ(host.Call("setEnabled", "[true]"), true);
  EXPECT_EQ(host.Call("dance"), true);
  for (const char* method : {"pavexVersion", "getDeviceName", "getSystemInfo"}) {
    EXPECT_FALSE(host.Call(method).as_string().empty());
  }
}

}  // namespace
