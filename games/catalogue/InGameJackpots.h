#pragma once

#include "base/Text.h"
#include "games/catalogue/IBetConfiguration.h"

namespace Veltro {

class IJackpotTierDecorator;
class IJackpotsModel;

// What a game shows of its jackpots, with one value a tier.
struct InGameJackpots {
  List<std::int64_t> Values;
  List<std::int64_t> TickerValues;      // from which the game counts up to the others
  List<std::int64_t> TickingIntervals;  // seconds to the next update
  List<Text> Types;
};

InGameJackpots ReadJackpots(const std::vector<Ref<IJackpotTierDecorator>>& tiers,
                            const IJackpotsModel& jackpots, const IBetConfiguration& bet,
                            std::int32_t gameId);

}  // namespace Veltro
