/*
 * Adds a running display value and a type name to a tier. Implementers supply Tier, TickerValue
 * and JackpotType; the other methods ask Tier() anew at each call and use it unchecked, so it must
 * not be null.
 */
#pragma once

#include "app/ingame/jackpots/ITier.h"

namespace Veltro {

// A tier of a jackpot as players see it.
class IJackpotTierDecorator {
 public:
  virtual ~IJackpotTierDecorator() = default;

  virtual Ref<Jackpots::ITier> Tier() const = 0;
  virtual std::int64_t TickerValue() const = 0;  // on its way to the current one
  virtual std::string JackpotType() const = 0;   // in capitals

  Text Name() const { return Tier()->Name(); }
  std::string Hash() const { return Tier()->Hash(); }
  std::int32_t Position() const { return Tier()->Position(); }
  std::int64_t CurrentValue() const { return Tier()->CurrentValue(); }
  // NoBet without a game picks the largest topup of all: a ticker at 500 with topups of 20 and 50
  // shows 550.
  std::int64_t TopupTickerValue() const { return TickerValue() + Tier()->GetTopupForBet(Jackpots::NoBet); }
  bool IsScalable() const { return Tier()->IsScalable(); }
  List<Ref<const Requirement>> Requirements() const { return Tier()->Requirements(); }
  bool DoesQualify(std::int64_t totalBet) const { return Tier()->DoesQualify(totalBet); }
  std::int64_t GetScalingFactorForBet(std::int64_t lineBet, std::int32_t gameId) const {
    return Tier()->GetScalingFactorForBet(lineBet, gameId);
  }
  std::int64_t GetHighestScalingFactor() const { return Tier()->GetScalingFactorForBet(Jackpots::NoBet); }
};

}  // namespace Veltro
