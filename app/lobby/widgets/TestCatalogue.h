/*
 * Turns a short list of categories and game ids into a full games configuration. Each game listed
 * becomes a tile in its category and an entry in the one list of games, and the shared id ties the
 * two together.
 */
#pragma once

#include <utility>
#include <vector>

#include "contracts/games/GameConfiguration.h"

namespace Veltro {

struct TestCatalogueGame {
  std::int32_t Id;
  List<std::int32_t> Jackpots = EmptyList();
};

// What the backend sends of the lobby's categories and the games in them, for tests.
inline Ref<IGamesConfiguration> TestCatalogue(
    const std::vector<std::pair<GameCategory, std::vector<TestCatalogueGame>>>& categories) {
  const auto catalogue = MakeRef<GamesConfiguration>();
  std::vector<Ref<IGameConfiguration>> games;
  for (const auto& [category, shown] : categories) {
    std::vector<Ref<ITileConfiguration>> tiles;
    for (const auto& [id, jackpots] : shown) {
      const auto game = MakeRef<GameConfiguration>();
      game->GameId = id;
      game->InternalName = "game";
      game->CoinDenominations = MakeList<Ref<ICoinDenomination>>({MakeRef<CoinDenomination>()});
      game->JackpotTemplateIds = jackpots;
      // Gathered over all categories without looking for duplicates: id 7 listed under two of them
      // gives two games and two tiles.
      games.push_back(game);
      const auto tile = MakeRef<GameTileConfiguration>();
      // Tile and game share one id, so a test can find either by the number it passed in.
      tile->GameId = tile->GameTileId = id;
      tile->Status = GameStatus::Enabled;
      tiles.push_back(tile);
    }
    catalogue->GameCategories.emplace_back(category, MakeList(std::move(tiles)));
  }
  catalogue->Games = MakeList(std::move(games));
  return catalogue;
}

}  // namespace Veltro
