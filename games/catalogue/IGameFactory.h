#pragma once

#include <vector>

#include "contracts/games/GameConfiguration.h"

namespace Veltro {

// Finds games by their ids, for offers that name some.
class IGameFactory {
 public:
  virtual ~IGameFactory() = default;

  virtual std::vector<std::int32_t> LockedGameIds() const = 0;  // those that the player can't open yet
  virtual Ref<IGameConfiguration> Create(std::int32_t gameId) const = 0;  // none where it is unknown
  virtual std::vector<Ref<IGameConfiguration>> Create(const std::vector<std::int32_t>& gameIds) const = 0;
};

}  // namespace Veltro
