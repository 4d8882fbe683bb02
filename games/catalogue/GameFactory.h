/*
 * Holds no games itself but passes each question to the functions given through WithLookup, whose
 * calls can be chained. Both functions start empty, and calling an empty std::function throws.
 */
#pragma once

#include <functional>

#include "games/catalogue/GameTile.h"
#include "games/catalogue/IGameFactory.h"

namespace Veltro {

class GameFactory final : public IGameFactory {
 public:
  using GameLookup = std::function<Ref<IGameConfiguration>(std::int32_t gameId)>;
  using CategoryLookup = std::function<Ref<ICategory>(GameCategory name)>;

  GameFactory& WithLookup(GameLookup games);
  GameFactory& WithLookup(CategoryLookup categories);

  std::vector<std::int32_t> LockedGameIds() const override;
  // Returns what the lookup returns, null included.
  Ref<IGameConfiguration> Create(std::int32_t gameId) const override { return games_(gameId); }
  std::vector<Ref<IGameConfiguration>> Create(const std::vector<std::int32_t>& gameIds) const override;

 private:
  GameLookup games_;
  CategoryLookup categories_;
};

}  // namespace Veltro
