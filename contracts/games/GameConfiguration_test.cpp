/*
 * Checks how games, tiles, bet steps, selected games and recovery logs are read from JSON, and how
 * total bets are rounded. Game and Category build the JSON text, so that a test spells out just
 * the members it is about. Much of it concerns irregular input: nulls, unknown names, numbers sent
 * as text, and objects in place of arrays.
 */
#include "contracts/games/GameConfiguration.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "contracts/games/Assets.h"
#include "contracts/games/CoinDenominationExtensions.h"
#include "contracts/games/Provider.h"
#include "contracts/games/SelectedGame.h"
#include "contracts/jackpots/JackpotTemplate.h"
#include "contracts/registry/Registry.h"
#include "contracts/registry/TestRecords.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A game of the lobby, with further members in front.
std::string Game(int id, const std::string& more = "") {
  // The extra members go directly in front of "game_id", so they have to end with a comma.
  return "{" + more + R"("game_id": )" + std::to_string(id) +
         R"(, "id": 1, "tile_size": "tall", "xp_multiplier": 1, "big_win_multiplier": 2, "sider": "",
             "status": "unlocked", "internal_name": "game", "display_name": "Game"})";
}

// The games are the bare items of the array, joined by commas if there are several.
std::string Category(const std::string& name, const std::string& games) {
  return R"({"name": ")" + name + R"(", "game_configurations": [)" + games + "]}";
}

TEST(GamesTest, CategoriesAndGamesKeepTheirFirstPlacesAndTheirLastContents) {
  std::vector<std::string> warnings;
  DataContracts::Logger::Warn.Add(
      [&](const std::string&, const std::string& message) { warnings.push_back(message); });
  // "LOBBY" and "default" mean the same category, so the fourth entry meets the first. In between
  // stand a category with an unknown name and one whose sole tile has an unknown type.
  const auto configuration = Read<GamesConfiguration>(
      R"({"favourite_games": [3, "4"], "game_categories": [)" + Category("LOBBY", Game(7) + "," + Game(5)) +
      "," + Category("vip", "{}") + "," + Category("High_Roller", R"({"config_type": "poster"})") + "," +
      Category("default", Game(7, R"("theme": "new", )")) + "]}");

  ASSERT_EQ(configuration->GameCategories.size(), 2);
  const auto& [category, tiles] = configuration->GameCategories[0];
  EXPECT_EQ(category, GameCategory::Default);
  // The tiles of "default" have replaced the two of "LOBBY".
  ASSERT_EQ(tiles->size(), 1);
  EXPECT_EQ(As<GameTileConfiguration>(tiles->front())->Status, GameStatus::Enabled);
  EXPECT_EQ(configuration->GameCategories[1].first, GameCategory::HighRollerRoom);
  // A known category is kept even if none of its tiles could be created.
  EXPECT_THAT(*configuration->GameCategories[1].second, IsEmpty());

  // Game 5 is still listed though its tile was replaced. Game 7 keeps the first place but has the
  // theme from its second tile.
  ASSERT_EQ(configuration->Games->size(), 2);
  EXPECT_EQ(configuration->Games->front()->GameId, 7);
  EXPECT_EQ(configuration->Games->front()->Theme, "new");
  EXPECT_THAT(*configuration->FavouriteGames, ElementsAre(3, 4));
  // The unknown category gives a single warning, as its tile is never looked at.
  EXPECT_THAT(warnings, ElementsAre("Unknown game category vip", "Unknown tile type: poster"));

  // Lists that are missing altogether come out empty, so they can be dereferenced.
  const auto empty = Read<GamesConfiguration>("{}");
  EXPECT_THAT(*empty->Games, IsEmpty());
  EXPECT_THAT(*empty->GamesHistory, IsEmpty());
}

TEST(GamesTest, ATextChoosesTheTile) {
  const auto create = [](const std::string& text) { return TileFactory::Create(*KeptJson::Parse(text)); };
  const auto game = As<GameTileConfiguration>(create(
      Game(7, R"("config_type": "game", "topper": "featured", "footer": "Hot", "unlock_level": null, )")));
  EXPECT_EQ(game->Topper, GameTopper::FeaturedGame);
  // An unknown footer isn't an error: the value becomes Unknown and the text is kept in
  // FooterName.
  EXPECT_EQ(game->Footer, GameFooter::Unknown);
  EXPECT_EQ(game->FooterName, "Hot");
  EXPECT_EQ(game->TileSize, TileSize::Tall);
  const auto campaign = As<CrmTileConfiguration>(
      create(R"({"config_type": "crm_tile", "tile_size": "wide", "crm_tile_id": "a", "max_crms": 2,
                 "scroll_interval": 5, "name": ""})"));
  EXPECT_EQ(campaign->MaxCrms, 2);
  // A tile size with an unknown name is accepted, but one that is missing altogether makes the
  // tile fail, as the last check shows.
  EXPECT_TRUE(As<PlaceHolderTileConfiguration>(
      create(R"({"config_type": "placeholder_tile", "tile_size": "huge"})")));
  EXPECT_THROW(create(R"({"config_type": "placeholder_tile"})"), JsonException);
}

TEST(GamesTest, BetStepsComeAsArraysOrAsObjects) {
  const auto steps = [](const std::string& members) {
    return Read<GameConfiguration>(Game(7, members))->CoinDenominations;
  };
  // Ends with a comma because it is passed to Game as extra members.
  const std::string info =
      R"("coin_denominations_info": [{"bet_multiplier": 20, "available_from": 1, "available_to": 9,
                                      "display": true, "min_bet": 0.5}], )";
  // Both forms are given, and the arrays win. The null item is dropped, which leaves two steps,
  // and the seventh value of the last one is ignored.
  const auto byPlace =
      steps(R"("coin_denominations": [[100, 1, 50, true], null, [1, 2, 3, false, 1.5, 4, 5]], )" + info);
  ASSERT_EQ(byPlace->size(), 2);
  EXPECT_EQ(byPlace->front()->AvailableTo, 50);
  EXPECT_TRUE(byPlace->front()->IsVisble);
  EXPECT_EQ(byPlace->front()->BetMultiplier, std::nullopt);
  EXPECT_EQ(byPlace->back()->BetUpIndex, 4);

  const auto byName = steps(info);
  EXPECT_EQ(byName->front()->Amount, 20);
  EXPECT_EQ(byName->front()->BetMultiplier, 0.5f);
  // An empty object under the first name still shuts out the second form, so there is no list at
  // all.
  EXPECT_FALSE(steps(R"("coin_denominations": {}, )" + info));
}

TEST(GamesTest, AGameWithoutASpriteSheetHasOneOfItsOwnName) {
  // The null name has to leave the fallback "game" in place, and the empty object under
  // "required_assets" has to count as no list.
  const auto game = Read<GameConfiguration>(
      Game(7, R"("spritesheet_name": null, "link_type": "Ossory", "provider": {"name": "halden"},
                 "required_assets": {},
                  "jackpots_templates": [{"id": 3, "scalable_multipliers": {"10": 2}}], )"));
  EXPECT_EQ(game->SpritesheetName, "game");
  EXPECT_EQ(game->LinkType, LinkType::Ossory);
  EXPECT_EQ(game->Provider->Type, ProviderType::Halden);
  // The two kinds of missing list differ: ids become an empty list, while assets and features stay
  // unset.
  EXPECT_THAT(*game->JackpotTemplateIds, IsEmpty());
  EXPECT_EQ(game->GameJackpotTemplates->front()->ScalableMultipliers->at(10), 2);
  EXPECT_FALSE(game->RequiredAssets);
  EXPECT_FALSE(game->GameFeatures);
}

TEST(GamesTest, ASelectedGameStandsInAnObjectOfItsOwn) {
  const auto game = Factory<ISelectedGameConfiguration>::Parse(
      *KeptJson::Parse(R"({"id": "not this one", "game_configuration": {"id": 7, "token": "42", "width": null,
          "apply_recover": null, "provider": {"name": "halden"}, "halden_data": {"halden_url": "/play"},
          "required_assets": [{"url": "a", "file_signature": "b"}]}})"));
  // The id comes from the inner object and not from the one around it. Numbers and texts are
  // converted to the field's type: 7 becomes "7", and "42" becomes 42.
  EXPECT_EQ(game->Id, "7");
  EXPECT_EQ(game->Token, 42);
  EXPECT_FALSE(game->ApplyRecover);
  EXPECT_EQ(game->Provider->Name, "halden");
  EXPECT_EQ(game->HaldenData->HaldenUrl, "/play");
  EXPECT_EQ(game->RequiredAssets->front()->Url, "a");

  // A refusal carries an error and no game, and it still has to be readable.
  const auto refused = Read<SelectedGameConfiguration>(R"({"error": {"code": 5}})");
  EXPECT_EQ(refused->Error->Code, 5);
  EXPECT_FALSE(refused->HaldenData);
}

TEST(GamesTest, RecoveryLogsAreDatedInTheDevicesTime) {
  TestClock clock;
  // With a fixed offset the result doesn't depend on the machine that runs the test.
  clock.SetUtcOffset(TimeSpan::FromHours(2));
  const auto log = Read<PavexRecoveryLogResponse>(
      R"({"created_at": "2021-03-04T05:06:07", "updated_at": "2021-03-04T05:06:07Z"})");
  // A time without a zone is taken as local and stays 5:06. The one marked Z is in UTC and moves
  // by two hours to 7:06.
  EXPECT_EQ(log->CreatedAt, DateTime::Of(2021, 3, 4, 5, 6, 7));
  EXPECT_EQ(log->UpdatedAt, DateTime::Of(2021, 3, 4, 7, 6, 7));
  EXPECT_THROW(Read<PavexRecoveryLogResponse>(R"({"created_at": "soon"})"), JsonException);
}

TEST(CoinDenominationTest, ATotalBetIsRoundedToEvenAndLosesNoCoin) {
  // 12.5 and 4.5 go to the even 12 and 4. 25 times 0.1f is slightly above 2.5 in double precision
  // and would give 3, but in single precision it is exactly 2.5 and gives 2. 16,777,217 is the
  // first whole number that a float can't hold, so it has to stay in double precision. The last
  // product doesn't fit into 32 bits.
  const std::tuple<std::int32_t, std::optional<float>, std::int64_t> cases[] = {
      {3, {}, 3},
      {5, 2.5f, 12},
      {3, 1.5f, 4},
      {25, 0.1f, 2},
      {16'777'217, {}, 16'777'217},
      {16'777'217, 1.f, 16'777'217},
      {2'147'483'647, 3.f, 6'442'450'941}};
  for (const auto& [amount, multiplier, bet] : cases) {
    CoinDenomination step;
    step.Amount = amount;
    step.BetMultiplier = multiplier;
    EXPECT_EQ(CoinDenominationExtensions::GetTotalBet(step), bet) << amount;
  }
}

}  // namespace
}  // namespace Veltro
