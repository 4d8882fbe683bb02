#pragma once

#include <cstdint>

#include "base/Ref.h"

namespace Veltro {

// The player's bet in a game, and what her level lets her bet. Levels and index are places in the list of
// bets.
class IBetConfiguration {
 public:
  virtual ~IBetConfiguration() = default;

  virtual List<std::int64_t> AvailableBets() const = 0;
  virtual std::uint32_t MaxBetLevel() const = 0;
  virtual std::uint32_t MinBetLevel() const = 0;
  virtual std::int64_t TotalBet() const = 0;  // the stake of a spin: the line's bet times the multiplier
  virtual std::int64_t LineBet() const = 0;
  virtual std::int64_t BetMultiplier() const = 0;
  virtual std::uint32_t BetIndex() const = 0;

  virtual void ChangeLevel(std::int32_t level) = 0;
  virtual void ChangeTotalBet(std::int64_t totalBet) = 0;
};

}  // namespace Veltro
