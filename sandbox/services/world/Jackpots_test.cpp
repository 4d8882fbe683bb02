/*
 * Plays rounds against a test backend to check how jackpots are won, how they grow, and what
 * happens to them while the backend is down.
 */
#include "sandbox/services/world/Jackpots.h"

#include <gmock/gmock.h>

#include <limits>

#include "sandbox/services/BackendTest.h"

namespace Veltro {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::Ge;
using testing::IsEmpty;
using testing::Le;

class JackpotsTest : public BackendTest {
 protected:
  static constexpr int OrchardRow = 106;
  static constexpr int SugarComet = 109;
  static constexpr int Fund = 2'000'000;  // of its jackpot

  JackpotsTest() {
    Ask("/api/install", Install);
    // Enough for the bets of 800,000,000 below.
    backend->Change([](BackendWorld& world) { world.Accounts[0].Balance = 1'000'000'000'000; });
  }

  // Each spin has a new id and its answer tells only of its own wins, so none is counted twice.
  std::size_t CountWins(int rounds, int wager) {
    std::size_t wins = 0;
    for (int i = 0; i < rounds; ++i) wins += (*SpinAt(SugarComet, ++round, wager))["jackpots_wins"].Size();
    return wins;
  }

  int round = 0;
};

TEST_F(JackpotsTest, TheChanceGrowsWithTheBet) {
  backend->Change([](BackendWorld& world) {
    // At this rate bets add nothing to the fund, so the chances stay as worked out. Nothing has
    // been wagered yet that would need scaling.
    world.Keep<JackpotRules>() = {.WagersForGrowth = std::numeric_limits<std::int64_t>::max()};
  });
  constexpr int certain = WagersForAWonCoin * Fund;
  EXPECT_EQ(CountWins(3, certain), 3);
  // Half the certain bet wins every other time, about 20 of 40; a run outside these bounds comes
  // once in some five million.
  EXPECT_THAT(CountWins(40, certain / 2), AllOf(Ge(5), Le(35)));
  EXPECT_EQ(CountWins(1, 500), 0);
}

TEST_F(JackpotsTest, ANewRuleTakesNothingFromWhatHasGrown) {
  const auto grown = [this](int wager) {
    const KeptJson answer = SpinAt(OrchardRow, ++round, wager);
    return (*answer)["jackpots"][0]["instances"][0]["value"].AsLong() - 100'000;
  };
  EXPECT_EQ(grown(100'000), 1'000);
  // Now 400 wagers make a coin, so the next bet adds one to the 1,000.
  backend->Change([](BackendWorld& world) { world.Keep<JackpotRules>() = {}; });
  EXPECT_EQ(grown(400), 1'001);
}

TEST_F(JackpotsTest, OthersAlsoWinWhileThereIsNoBackend) {
  const auto jackpots = [this] {
    const KeptJson answer = KeptJson::Parse(Ask("/api/game_updates", "jackpots=true&" + Token()));
    // Parsed again, so that the result outlives the answer.
    return KeptJson::Parse((*answer)["jackpots"].Compact());
  };
  jackpots();
  backend.reset();
  clock.SetUtcNow(clock.UtcNow() + TimeSpan::FromDays(1));
  Restart();
  std::vector<std::string> told;
  backend->Pushed().Add([&](const std::string&, const JsonValue& message) {
    told.push_back(message["jackpot"].TextOf("template_id"));
  });

  const KeptJson now = jackpots();
  // Of 959 missed wins, this is number 955 counted from 0, dated 956 * 90 seconds in, which is 360
  // before the day ends.
  EXPECT_EQ((*now)[2]["instances"][0]["starting_fund"].AsLong(), 5'000 + 360 * 2);  // won six minutes ago
  EXPECT_EQ((*now)[3]["starting_fund"].AsLong(), 10'000'000 + 540 * 90);
  EXPECT_THAT(told, IsEmpty());
  clock.Advance(TimeSpan::FromSeconds(90));
  EXPECT_THAT(told, ElementsAre("8")) << "it goes on";
}

}  // namespace
}  // namespace Veltro
