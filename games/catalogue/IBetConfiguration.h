#pragma once

#include <cstdint>

namespace Veltro {

// The player's bet in a game, and what her level lets her bet: places in the game's list of bets.
class IBetConfiguration {
 public:
  virtual ~IBetConfiguration() = default;

  virtual std::uint32_t MaxBetLevel() const = 0;
  virtual std::uint32_t MinBetLevel() const = 0;
  virtual void ChangeLevel(std::int32_t level) = 0;
};

}  // namespace Veltro
