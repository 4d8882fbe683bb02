#include "contracts/games/CoinDenominationExtensions.h"

#include <cmath>

namespace Veltro {

std::int64_t CoinDenominationExtensions::GetTotalBet(ICoinDenomination& step) {
  if (!step.BetMultiplier) return step.Amount;
  // Bets are rounded in single precision, as far as that tells one coin from the next.
  constexpr double MostExact = 1 << 24;
  const double bet = static_cast<double>(step.Amount) * *step.BetMultiplier;
  return std::llrint(bet > MostExact ? bet : static_cast<float>(bet));
}

bool CoinDenominationExtensions::IsOpenTo(ICoinDenomination& step, std::int32_t level) {
  return step.AvailableFrom <= level && level <= step.AvailableTo;
}

}  // namespace Veltro
