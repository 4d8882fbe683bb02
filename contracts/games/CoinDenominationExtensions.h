#pragma once

#include "contracts/games/GameConfiguration.h"

namespace Veltro::CoinDenominationExtensions {

// The amount, as often as the multiplier says. Halves go to the even number.
std::int64_t GetTotalBet(ICoinDenomination& step);

}  // namespace Veltro::CoinDenominationExtensions
