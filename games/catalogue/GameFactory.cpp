/*
 * Looks games up by id and collects the ids of lobby games that are not open to play. Both answers
 * come from the lookup functions, so the matching WithLookup has to be called first.
 */
#include "games/catalogue/GameFactory.h"

#include <algorithm>

namespace Veltro {

GameFactory& GameFactory::WithLookup(GameLookup games) {
  games_ = std::move(games);
  return *this;
}

GameFactory& GameFactory::WithLookup(CategoryLookup categories) {
  categories_ = std::move(categories);
  return *this;
}

std::vector<std::int32_t> GameFactory::LockedGameIds() const {
  std::vector<std::int32_t> ids;
  for (const GameCategory name : {GameCategory::Default, GameCategory::Featured, GameCategory::HighRollerRoom,
                                  GameCategory::Jackpots}) {
    const auto category = categories_(name);
    if (!category || !category->Tiles) continue;
    for (const auto& tile : *category->Tiles) {
      const auto game = dynamic_pointer_cast<IGameTile>(tile);
      // Every status but Enabled counts as locked, ComingSoon included.
      if (!game || !game->IsValid() || game->Status == GameStatus::Enabled) continue;
      // A game can have tiles in several categories. Searching the list keeps the order of first
      // appearance, which a sorted set would lose.
      if (std::ranges::find(ids, game->GameId()) == ids.end()) ids.push_back(game->GameId());
    }
  }
  return ids;
}

std::vector<Ref<IGameConfiguration>> GameFactory::Create(const std::vector<std::int32_t>& gameIds) const {
  std::vector<Ref<IGameConfiguration>> games;
  for (const std::int32_t id : gameIds) games.push_back(Create(id));
  return games;
}

}  // namespace Veltro
