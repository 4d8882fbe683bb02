#pragma once

#include "contracts/games/GameConfiguration.h"

namespace Veltro::CoinDenominationExtensions {

// The amount, as often as the multiplier says. Halves go to the even number.
std::int64_t GetTotalBet(ICoinDenomination& step);
bool IsOpenTo(ICoinDenomination& step, std::int32_t level);

}  // namespace Veltro::CoinDenominationExtensions
