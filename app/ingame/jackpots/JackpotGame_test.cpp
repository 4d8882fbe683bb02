/*
 * Checks how a jackpot takes in statuses and answers for bets, and how a game picks tiers from
 * several jackpots. The JackpotTest cases drive Jackpot directly with templates and statuses from
 * the shared helpers. The JackpotGameTest cases build a game over two jackpots and compare the
 * hashes of the chosen tiers, which show the jackpot, its type and the position.
 */
#include "app/ingame/jackpots/JackpotGame.h"

#include "app/ingame/jackpots/TestJackpots.h"

namespace Veltro {
namespace {

using Jackpots::Jackpot;
using Jackpots::NoBet;
using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::int64_t> ValuesOf(const Jackpot& jackpot) {
  std::vector<std::int64_t> values;
  for (const auto& tier : jackpot.Tiers()) values.push_back(tier->CurrentValue());
  return values;
}

TEST(JackpotTest, OnlyNewsChangesTheValues) {
  Jackpot jackpot(JackpotFor("wap", 7, 1, 9, {"grand", "mini"}));
  // The rows run in order on one jackpot, so each expectation rests on those before it. A repeat
  // of second 60 is no news, and a status without a time is applied. That one does not reset the
  // clock, as 59 is still refused afterwards and 61 accepted.
  const struct {
    std::int64_t Value;
    std::optional<std::int64_t> Second;
    std::int64_t Expected;
  } statuses[] = {{10, 60, 10}, {20, 60, 10}, {30, {}, 30}, {40, 59, 30}, {50, 61, 50}};
  for (const auto& [value, second, expected] : statuses) {
    jackpot.Update(StatusOf(7, {value, 1}, second));
    EXPECT_THAT(ValuesOf(jackpot), ElementsAre(expected, 1));
  }
}

TEST(JackpotTest, AStatusForATierThatIsNotThereCostsNoOther) {
  Jackpot jackpot(JackpotFor("multi_tier", 17, 1, 9, {"mini"}));
  // A copy, so that its tier list can be replaced. The entry without a matching tier is put first
  // to show that the one behind it still arrives.
  const auto status = MakeRef<JackpotStatus>(*StatusOf(17, {5, 6}));
  const auto& tiers = *status->JackpotTierStatuses;
  status->JackpotTierStatuses = MakeList<Ref<IJackpotTierStatus>>({tiers[1], tiers[0]});
  jackpot.Update(status);
  EXPECT_THAT(ValuesOf(jackpot), ElementsAre(5));
}

TEST(JackpotTest, APositionHasOneTier) {
  // Neither tier states a position, so both claim the same one and a single value is expected.
  Jackpot jackpot(
      JackpotFor("wap", 7, 1, 9, {}, R"(, "jackpot_tiers": [{"tier_name": "a"}, {"tier_name": "b"}])"));
  jackpot.Update(StatusOf(7, {5}));
  EXPECT_THAT(ValuesOf(jackpot), ElementsAre(5));
}

TEST(JackpotTest, AnotherPlayersWinLeavesWhatIsThePlayersOwn) {
  // Position 1 is a sap tier inside a wap jackpot, which makes it the player's own.
  Jackpot jackpot(JackpotFor("wap", 7, 1, 9, {}, R"(, "jackpot_tiers": [
      {"tier_position": 0}, {"tier_position": 1, "tier_type": "sap"}])"));
  // Before any regular status has come, a win by another player leaves the jackpot without one.
  jackpot.UpdateWinningJackpot(StatusOf(7, {10, 20}, 90));
  EXPECT_FALSE(jackpot.Status());
  jackpot.Update(StatusOf(7, {100, 200}, 60));
  // Position 0 drops from 100 to 10, the sap tier keeps 200, and the third value has no tier to go
  // to.
  jackpot.UpdateWinningJackpot(StatusOf(7, {10, 20, 30}, 61));
  EXPECT_THAT(ValuesOf(jackpot), ElementsAre(10, 200));
}

TEST(JackpotTest, TopupsAndFactorsAreThoseOfTheGameOrTheLargest) {
  Jackpot jackpot(JackpotFor("wap", 7, 1, 9, {"grand", "mini"}));
  jackpot.AssignGame(1, Read<GameJackpotTemplate>(
                            R"({"id": 7, "scalable_multipliers": {"10": 2, "20": 5},
                                "jackpot_win_topups": [{"bet_level": 100, "topups": {"0": 50}}]})"));
  jackpot.AssignGame(2, Read<GameJackpotTemplate>(
                            R"({"id": 7, "jackpot_win_topups": [{"bet_level": 100, "topups": {"0": 70}},
                                                                {"bet_level": 200, "topups": {"0": 90}}]})"));
  const auto tier = jackpot.TryGetTier(0);
  // Without a game the largest answer counts: at 100 the top-ups 50 and 70 give 70. NoBet looks
  // across all bet levels, hence 90 and factor 5. Levels must match exactly, so 15 does not fall
  // back to the factor for 10. Where nothing matches, as for the unassigned game 3, the top-up is
  // 0 and the factor 1.
  const struct {
    std::int64_t Bet;
    std::optional<std::int32_t> Game;
    std::int64_t Topup, Factor;
  } cases[] = {{100, {}, 70, 1}, {300, {}, 0, 1},   {NoBet, {}, 90, 5}, {100, 1, 50, 1}, {20, 1, 0, 5},
               {15, 1, 0, 1},    {NoBet, 1, 50, 5}, {20, 2, 0, 1},      {NoBet, 3, 0, 1}};
  for (const auto& [bet, game, topup, factor] : cases) {
    SCOPED_TRACE(testing::Message() << bet << " in " << game.value_or(0));
    EXPECT_EQ(tier->GetTopupForBet(bet, game), topup);
    EXPECT_EQ(tier->GetScalingFactorForBet(bet, game), factor);
  }
  // The top-ups above are listed for position 0 alone.
  EXPECT_EQ(jackpot.TryGetTier(1)->GetTopupForBet(100), 0);
  // Without game 2 its 70 no longer counts, and the 50 of game 1 is the largest left.
  jackpot.UnassignGame(2);
  EXPECT_EQ(tier->GetTopupForBet(100), 50);
}

TEST(JackpotTest, WagerAndTierBothSayWhichBetQualifies) {
  const Jackpot jackpot(JackpotFor("wap", 7, 100, 500, {}, R"(, "jackpot_tiers": [
      {"tier_position": 0}, {"tier_position": 1, "qualifying_bet": 200}])"));
  // Both ends of the wager range count, so 100 and 500 qualify while 99 and 501 do not. The second
  // tier also needs its own 200, which a bet of exactly 200 meets.
  const std::tuple<std::int64_t, bool, bool> bets[] = {
      {99, false, false}, {100, true, false}, {200, true, true}, {500, true, true}, {501, false, false}};
  for (const auto& [bet, first, second] : bets) {
    EXPECT_EQ(jackpot.TryGetTier(0)->DoesQualify(bet), first) << bet;
    EXPECT_EQ(jackpot.TryGetTier(1)->DoesQualify(bet), second) << bet;
  }
}

TEST(JackpotGameTest, EachPositionShowsTheRichestTierInReachOrElseTheClosest) {
  const JackpotGame game(GameWith(1, {5, 6}),
                         {MakeRef<Jackpot>(JackpotFor("wap", 5, 500, 900, {"a", "b", "c"})),
                          MakeRef<Jackpot>(JackpotFor("sap", 6, 100, 900, {"a", "b"}))});
  EXPECT_THAT(HashesOf(game.GetInGameProgressiveTiers(600)), ElementsAre("5-Wap-0", "5-Wap-1", "5-Wap-2"));
  // The bet reaches just the sap jackpot, which wins positions 0 and 1. Position 2 exists in the
  // wap jackpot alone, so it comes from there although 500 is out of reach.
  EXPECT_THAT(HashesOf(game.GetInGameProgressiveTiers(200)), ElementsAre("6-Sap-0", "6-Sap-1", "5-Wap-2"));
  // Neither jackpot is reached, and 100 is closer to 50 than 500 is.
  EXPECT_THAT(HashesOf(game.GetInGameProgressiveTiers(50)), ElementsAre("6-Sap-0", "6-Sap-1", "5-Wap-2"));
  // One wap jackpot is enough to make this false.
  EXPECT_FALSE(game.IsSinglePlayerGame());
}

TEST(JackpotGameTest, ASingleJackpotIsThatOfTheBetOrTheRichest) {
  const JackpotGame game(GameWith(1, {5, 6}), {MakeRef<Jackpot>(JackpotFor("single", 5, 100, 500)),
                                               MakeRef<Jackpot>(JackpotFor("single", 6, 1000, 5000))});
  EXPECT_EQ(game.GetSingleTierJackpot(500)->Hash(), "5-Single-0");
  EXPECT_EQ(game.GetSingleTierJackpot(NoBet)->Hash(), "6-Single-0");
  // 700 lies between the two ranges. Unlike in-game tiers, a Single jackpot has no closest match
  // to fall back on.
  EXPECT_FALSE(game.GetSingleTierJackpot(700));
  EXPECT_THAT(game.GetMultiLevelProgressiveTiers(NoBet), IsEmpty());
}

}  // namespace
}  // namespace Veltro
