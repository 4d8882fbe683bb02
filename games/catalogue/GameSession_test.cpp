/*
 * Checks how a bet follows from the player's level and stake, how a session takes over the
 * backend's answer, and how a game's alias, best bet and main package are found. The games are
 * built from short lists of bet steps, whose order matters, because bets are named by their index
 * in it.
 */
#include "games/catalogue/GameSession.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "contracts/games/Assets.h"
#include "games/catalogue/BetConfiguration.h"
#include "games/catalogue/GameConfigurationExtension.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// From is the lowest level that may use the amount. Without a multiplier the stake equals the line
// bet.
struct BetStep {
  std::int32_t Amount = 0;
  std::int32_t From = 1;
  std::optional<float> Multiplier = {};
};

Ref<GameConfiguration> GameWithBets(std::vector<BetStep> steps) {
  std::vector<Ref<ICoinDenomination>> denominations;
  for (const auto& [amount, from, multiplier] : steps) {
    const auto denomination = MakeRef<CoinDenomination>();
    denomination->Amount = amount;
    denomination->AvailableFrom = from;
    // The same upper limit for each step, so that level 1001 lies beyond them all.
    denomination->AvailableTo = 1000;
    denomination->BetMultiplier = multiplier;
    denominations.push_back(denomination);
  }
  const auto game = MakeRef<GameConfiguration>();
  game->InternalName = "harbour_lights";
  game->CoinDenominations = MakeList(std::move(denominations));
  return game;
}

TEST(BetConfigurationTest, TheLevelLimitsTheBets) {
  BetConfiguration bet(GameWithBets({{100, 3}, {200}, {500, 10}, {1000, 20}}), 5, 200);
  EXPECT_THAT(*bet.AvailableBets(), ElementsAre(100, 200, 500, 1000));
  const struct {
    std::int32_t Level;
    std::uint32_t Minimum, Maximum;
  } cases[] = {{0, 0, 0}, {1, 1, 1}, {5, 0, 1}, {10, 0, 2}, {20, 0, 3}, {1001, 0, 0}};
  for (const auto& [level, minimum, maximum] : cases) {
    bet.ChangeLevel(level);
    EXPECT_EQ(bet.MinBetLevel(), minimum) << level;
    EXPECT_EQ(bet.MaxBetLevel(), maximum) << level;
    // A change of level moves the limits but not the bet already chosen.
    EXPECT_EQ(bet.LineBet(), 200);
  }
}

TEST(BetConfigurationTest, AStakeLeadsToItsLineBet) {
  const auto game = GameWithBets({{100}, {200, 1, 2.5f}, {200, 1, 7}, {5, 1, 2.5f}});
  const struct {
    std::int64_t Stake, LineBet, Multiplier;
    std::uint32_t Index;
  } cases[] = {{100, 100, 1, 0}, {500, 200, 2, 1}, {1400, 200, 2, 1}, {12, 5, 2, 3}, {13, 0, 0, UINT32_MAX}};
  for (const auto& [stake, lineBet, multiplier, index] : cases) {
    const BetConfiguration bet(game, 5, stake);
    EXPECT_EQ(bet.LineBet(), lineBet) << stake;
    EXPECT_EQ(bet.BetMultiplier(), multiplier) << stake;
    EXPECT_EQ(bet.BetIndex(), index) << stake;
  }

  BetConfiguration bet(game, 5, 500);
  // The total is taken as given, and with no step for 13 the line bet and index of the earlier
  // stake remain.
  bet.ChangeTotalBet(13);
  EXPECT_EQ(bet.TotalBet(), 13);
  EXPECT_EQ(bet.LineBet(), 200);
  EXPECT_EQ(bet.BetIndex(), 1);
}

TEST(GameSessionTest, TakesTheTokenOfTheBackendsAnswer) {
  const auto game = GameWithBets({{100}});
  GameSession session(MakeRef<IGameTile>(GameTileConfiguration(), game),
                      MakeRef<BetConfiguration>(game, 1, 100));
  EXPECT_FALSE(session.HasConfiguration());
  EXPECT_EQ(session.ToString(), "Game: harbour_lights, Bet: 100, Configuration: null");

  SelectedGameConfiguration answer;
  answer.GameId = "101";
  answer.Token = 7;
  answer.ApplyRecover = true;
  // The decorator works on a copy, so clearing ApplyRecover below does not reach the answer.
  session.SetConfiguration(MakeRef<SelectedGameConfigurationDecorator>(answer));
  EXPECT_EQ(session.Token(), 7);
  EXPECT_EQ(session.ToString(), "Game: harbour_lights, Bet: 100, Configuration: 101");
  session.Configuration()->ApplyRecover = false;
  EXPECT_TRUE(answer.ApplyRecover);

  // Logging has to work for a session without tile or bet too.
  EXPECT_EQ(GameSession(nullptr, nullptr).ToString(), "Game: null, Bet: null, Configuration: null");
}

// With a variation the separators go as well, so "Alpha-Beta HR" becomes "alphabeta". Without one
// the name is only put in lower case and keeps its space or underscore.
TEST(GameConfigurationExtensionTest, AnAliasLeavesTheVariationOut) {
  const struct {
    const char *Name, *Variation, *Alias;
  } cases[] = {{"Alpha Beta", nullptr, "alpha beta"},
               {"Alpha_Beta", "", "alpha_beta"},
               {"AlphaBeta_HR", "_HR", "alphabeta"},
               {"Alpha-Beta HR", "HR", "alphabeta"}};
  for (const auto& [name, variation, alias] : cases) {
    GameConfiguration game;
    game.InternalName = name;
    if (variation) game.Variation = variation;
    EXPECT_EQ(GameConfigurationExtension::GetAlias(game), alias);
  }
}

TEST(GameConfigurationExtensionTest, OffersTheHighestBetOfTheLevel) {
  // Amounts are out of order on purpose: level 5 gets the 200 at index 2, the highest it reaches
  // and not the first.
  const auto game = GameWithBets({{100, 5}, {500, 10}, {200, 5}, {500, 10}});
  const auto highest = [&](std::int32_t level) {
    return GameConfigurationExtension::GetHighestQualifyingBet(*game, level);
  };
  EXPECT_EQ(highest(5)->Amount, 200);
  // Compares the objects, so of two equal amounts the first is the one returned.
  EXPECT_EQ(highest(10), game->CoinDenominations->at(1));
  // Level 1 reaches no step, and then the highest of all is offered.
  EXPECT_EQ(highest(1)->Amount, 500);
  EXPECT_FALSE(GameConfigurationExtension::GetHighestQualifyingBet(*GameWithBets({}), 1));
}

TEST(GameConfigurationExtensionTest, TheMainPackageHasTheGamesName) {
  const auto asset = [](const char* url) {
    const auto one = MakeRef<CommonAsset>();
    one->Url = url;
    return one;
  };
  const auto game = GameWithBets({});
  game->Asset = asset("https://cdn.example/plain.zip");
  EXPECT_EQ(Adapters::GameConfigurationExtension::GetMainAsset(*game), game->Asset);
  game->RequiredAssets = MakeList(std::vector<Ref<const CommonAsset>>{
      asset("https://cdn.example/Harbour_Lights.zip"), asset("https://cdn.example/a.b/harbour_lights.zip")});
  // The file name has to match the internal name in its case too, which rules out the first
  // package. The dot in the folder "a.b" must not be taken for the start of the extension.
  EXPECT_EQ(Adapters::GameConfigurationExtension::GetMainAsset(*game), game->RequiredAssets->at(1));
  game->InternalName = "other";
  // With no package of that name, the game's plain asset is the fallback.
  EXPECT_EQ(Adapters::GameConfigurationExtension::GetMainAsset(*game), game->Asset);
}

}  // namespace
}  // namespace Veltro
