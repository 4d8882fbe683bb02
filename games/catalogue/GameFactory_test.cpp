/*
 * Feeds the factory with lookups over a small fixed lobby and a single game, and checks the order
 * of the ids and of the games that come back.
 */
#include "games/catalogue/GameFactory.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace Veltro {
namespace {

using testing::ElementsAre;

Ref<ITileConfiguration> LobbyTile(std::int32_t gameId, GameStatus status) {
  GameTileConfiguration tile;
  tile.Status = status;
  const auto game = MakeRef<GameConfiguration>();
  game->GameId = gameId;
  return MakeRef<GameTile>(tile, game);
}

TEST(GameFactoryTest, ListsEachLockedGameAtItsFirstPlace) {
  using Tiles = std::vector<Ref<ITileConfiguration>>;
  const std::map<GameCategory, List<Ref<ITileConfiguration>>> lobby{
      {GameCategory::Default,
       MakeList(Tiles{LobbyTile(1, GameStatus::Enabled), MakeRef<CrmTileConfiguration>(),
                      LobbyTile(2, GameStatus::Locked), LobbyTile(3, GameStatus::ComingSoon)})},
      {GameCategory::Featured, nullptr},
      {GameCategory::Jackpots,
       MakeList(Tiles{LobbyTile(5, GameStatus::Locked), LobbyTile(2, GameStatus::Locked)})},
      {GameCategory::HighRollerRoom, MakeList(Tiles{LobbyTile(4, GameStatus::LevelLocked)})}};
  GameFactory games;
  // at throws for a category that the map lacks, so the test also fails if the factory asks for a
  // fifth one.
  games.WithLookup([&](GameCategory name) { return MakeRef<ICategory>(name, lobby.at(name)); });
  // Game 1 is enabled and drops out. The high roller room is asked before the jackpots, so 4
  // precedes 5, and the second tile of 2 adds nothing.
  EXPECT_THAT(games.LockedGameIds(), ElementsAre(2, 3, 4, 5));
}

TEST(GameFactoryTest, FindsGamesInTheOrderOfTheirIds) {
  const auto game = MakeRef<GameConfiguration>();
  GameFactory games;
  games.WithLookup([&](std::int32_t id) { return id == 7 ? game : nullptr; });
  // An unknown id leaves a null in its place, so results line up with the ids.
  EXPECT_THAT(games.Create({8, 7}), ElementsAre(nullptr, game));
}

}  // namespace
}  // namespace Veltro
