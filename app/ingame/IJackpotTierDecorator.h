#pragma once

#include "app/ingame/ITier.h"

namespace Veltro {

// A tier of a jackpot as players see it.
class IJackpotTierDecorator {
 public:
  virtual ~IJackpotTierDecorator() = default;

  virtual std::int64_t CurrentValue() const = 0;  // as the server has told it
  virtual std::int64_t TickerValue() const = 0;   // on its way there
  virtual bool IsScalable() const = 0;            // with the line's bet
  virtual Ref<Jackpots::ITier> Tier() const = 0;
  virtual std::string JackpotType() const = 0;  // in capitals
  virtual std::int64_t GetScalingFactorForBet(std::int64_t lineBet, std::int32_t gameId) const = 0;
};

}  // namespace Veltro
