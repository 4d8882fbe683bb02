/*
 * Drives the model as the backend does: JSON is parsed into a configuration and published on the
 * router, and the tests then read the model's lists. A test user raises the change of player.
 * Publishing reaches the model before Send returns, so the expectations can follow directly. The
 * cases cover which tiles survive, how the current category moves along, and how long an unlock
 * lasts.
 */
#include "games/catalogue/GameModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/routing/DataRouterService.h"
#include "backend/routing/TestUser.h"
#include "framework/mvp/ModelLocator.h"
#include "lumen/scene/World.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class CatalogueModels : public ModelLocator {
  void CreateModels() override { AddModel<BrumFixed::GameModel>(); }
};

// The extra text goes in before the last field, so it must end with a comma. A key that it repeats
// has to win over the earlier one, as the empty coin_denominations do for game 102.
std::string GameTileJson(int tile, int game, const std::string& more = "") {
  return Format(R"({"id": {0}, "game_id": {1}, "tile_size": "small", "xp_multiplier": 1, "display_name": "",
                    "big_win_multiplier": 1, "sider": "", "status": "locked", "internal_name": "game",
                    "coin_denominations": [[10, 1, 9, true]], {2} "footer": "none"})",
                tile, game, more);
}

std::string CategoryJson(const std::string& name, const std::vector<std::string>& tiles) {
  return Format(R"({"name": "{0}", "game_configurations": [{1}]})", name, Join(tiles, ","));
}

class GameModelTest : public testing::Test {
 protected:
  GameModelTest() {
    const auto context = MakeRef<VeltroContext>();
    context->Register<IDataRouterService>(ServiceType::Public, router);
    context->Register<IUserService>(ServiceType::Public, user);
    // The context with both services is set before the model is fetched, because its Initialize
    // subscribes to the router and the user.
    locator->SetVeltroContext(context);
    games = locator->Get<BrumFixed::GameModel>();
  }

  void Send(const std::vector<std::string>& categories) {
    const std::string text = R"({"game_categories": [)" + Join(categories, ",") + "]}";
    router->Publish<IGamesConfiguration>(ToObject<GamesConfiguration>(*KeptJson::Parse(text)));
  }

  const Ref<DataRouterService> router = MakeRef<DataRouterService>();
  const Ref<TestUser> user = MakeRef<TestUser>();
  const Lumen::Handle<CatalogueModels> locator = Lumen::Object::Make("Models")->Add<CatalogueModels>();
  Lumen::Handle<BrumFixed::GameModel> games;
};

constexpr const char* NewsTile =
    R"({"config_type": "crm_tile", "tile_size": "wide", "crm_tile_id": "news", "max_crms": 3, "scroll_interval": 5,
        "name": ""})";

TEST_F(GameModelTest, ShowsOnlyGamesThatCanBePlayed) {
  Send({CategoryJson("lobby", {GameTileJson(1, 101), GameTileJson(2, 102, R"("coin_denominations": [],)"),
                               NewsTile, R"({"config_type": "placeholder_tile", "tile_size": "small"})",
                               GameTileJson(3, 103, R"("internal_name": "",)")}),
        CategoryJson("featured", {GameTileJson(4, 104, R"("download_on_demand": true,)"),
                                  GameTileJson(1, 104), GameTileJson(5, 101)})});
  // Games 101 and 104 remain. 102 has no coin denominations and 103 has an empty name.
  ASSERT_EQ(games->Games()->size(), 2);
  // The lobby keeps the tile of game 101 and the news; the placeholder and the tiles of the two
  // refused games are gone.
  EXPECT_EQ(games->Categories()->front()->Tiles->size(), 2);
  EXPECT_FALSE(games->TryGetGameById(102));
  EXPECT_FALSE(games->TryGetGameTileById(3));
  EXPECT_TRUE(games->GetCrmTileConfiguration("news"));
  EXPECT_FALSE(games->GetCrmTileConfiguration("olds"));

  std::vector<std::int32_t> shown;  // the game of each tile: of an id that stands twice, the last one
  for (const auto& tile : *games->GameTiles()) shown.push_back(tile->GameId());
  // Tile 1 comes first with game 101 and again with 104, so it keeps the first place but shows
  // 104. Tiles 4 and 5 follow with 104 and 101.
  EXPECT_THAT(shown, ElementsAre(104, 104, 101));
  // The lobby's own list still has tile 1 with game 101; only the list of all tiles took the later
  // one.
  EXPECT_EQ(games->FindGameInAnyCategory(games->GetGame(101)), GameCategory::Default);
  EXPECT_EQ(games->FindGameInAnyCategory(games->GetGame(104)), GameCategory::Featured);
  EXPECT_EQ(games->FindGameInAnyCategory(MakeRef<GameConfiguration>()), GameCategory::Unknown);
  EXPECT_EQ(games->FindGameInAnyCategory(nullptr), GameCategory::Unknown);
}

TEST_F(GameModelTest, TheCurrentCategoryFollowsTheConfiguration) {
  std::vector<std::size_t> heard;  // how many tiles there are now
  games->CurrentCategory().OnChange.Add(
      [&](const Ref<ICategory>& category) { heard.push_back(category ? category->Tiles->size() : 0); });
  // Works before any configuration has come, and yields an empty list.
  EXPECT_THAT(*games->CurrentCategoryTiles(), IsEmpty());
  Send({CategoryJson("lobby", {NewsTile}), CategoryJson("jackpots", {GameTileJson(1, 101)})});
  // With no category chosen, a new configuration changes nothing here and raises no event.
  EXPECT_THAT(heard, IsEmpty());
  games->ChangeCurrentCategory(GameCategory::Jackpots);
  // Choosing the same category again must stay silent, as the single 1 in the list below shows.
  games->ChangeCurrentCategory(GameCategory::Jackpots);
  EXPECT_TRUE(games->CurrentCategoryContainsGame(games->GetGame(101)));
  EXPECT_EQ(games->GetCategoryIndex(GameCategory::Jackpots), 1);

  Send({CategoryJson("jackpots", {GameTileJson(1, 101), GameTileJson(2, 102)})});
  Send({CategoryJson("lobby", {GameTileJson(1, 101)})});
  // The 1 is from choosing the jackpots and the 2 from the configuration with two tiles. The 0 is
  // the null category, after a configuration without jackpots.
  EXPECT_THAT(heard, ElementsAre(1, 2, 0));
  EXPECT_FALSE(games->CurrentCategoryContainsGame(games->GetGame(101)));
  EXPECT_EQ(games->GetCategoryIndex(GameCategory::Jackpots), -1);
}

TEST_F(GameModelTest, AnotherPlayerBeginsWithoutACategory) {
  const std::string jackpots = CategoryJson("jackpots", {GameTileJson(1, 101)});
  Send({jackpots});
  games->ChangeCurrentCategory(GameCategory::Jackpots);
  // The handler does not look at the player, so null will do.
  user->UserChanged.Raise(nullptr);
  // The same categories again: had the choice survived the change of player, this would reopen the
  // jackpots.
  Send({jackpots});
  EXPECT_FALSE(games->CurrentCategory().Value());
}

TEST_F(GameModelTest, AGameStaysUnlockedUntilTheNextConfiguration) {
  const std::string lobby = CategoryJson("lobby", {GameTileJson(1, 101)});
  Send({lobby});
  // Adds up the ids, so 101 proves both that the right game was reported and that it was reported
  // once.
  int unlocked = 0;
  games->GameUnlocked.Add([&](const Ref<IGameConfiguration>& game) { unlocked += game->GameId; });
  // The tile's status is locked in the JSON, so only an unlock can open it.
  EXPECT_FALSE(games->IsEnabledOrUnlocked(*games->TryGetGameTileById(1)));
  games->UnlockGame(games->GetGame(101));
  EXPECT_EQ(unlocked, 101);
  EXPECT_TRUE(games->IsEnabledOrUnlocked(*games->TryGetGameTileById(1)));
  // Even an unchanged configuration takes the unlock back.
  Send({lobby});
  EXPECT_FALSE(games->IsEnabledOrUnlocked(*games->TryGetGameTileById(1)));

  // A reset through the locator empties the model without a message from the backend.
  locator->ResetModels();
  EXPECT_THAT(*games->Games(), IsEmpty());
}

}  // namespace
}  // namespace Veltro
