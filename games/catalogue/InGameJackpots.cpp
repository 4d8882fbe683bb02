/*
 * Turns the jackpot tiers of a game into the parallel lists it shows, where one index means the
 * same tier in all four.
 */
#include "games/catalogue/InGameJackpots.h"

#include <cmath>

#include "app/ingame/jackpots/IJackpotTierDecorator.h"
#include "app/ingame/jackpots/IJackpotsModel.h"
#include "base/Clock.h"

namespace Veltro {
namespace {

constexpr std::int64_t SapInterval = 3;  // such jackpots are updated with each round

}  // namespace

InGameJackpots ReadJackpots(const std::vector<Ref<IJackpotTierDecorator>>& tiers,
                            const IJackpotsModel& jackpots, const IBetConfiguration& bet,
                            std::int32_t gameId) {
  // What is left of the display interval, rounded to whole seconds: an interval of 60 with 12.4
  // seconds gone leaves 47.6, so 48.
  const TimeSpan sinceUpdate = Clock::Current().LocalNow() - jackpots.LastJackpotsUpdateTime();
  const auto interval = static_cast<std::int64_t>(
      std::nearbyint(jackpots.JackpotsLoadDisplayInterval() - sinceUpdate.TotalSeconds()));

  std::vector<std::int64_t> values, tickerValues, intervals;
  std::vector<Text> types;
  for (const auto& tier : tiers) {
    // Value and ticker value share the factor, so that the count runs on one scale: with a factor
    // of 3, 480 to 500 becomes 1440 to 1500.
    const std::int64_t factor = tier->IsScalable() ? tier->GetScalingFactorForBet(bet.LineBet(), gameId) : 1;
    values.push_back(tier->CurrentValue() * factor);
    tickerValues.push_back(tier->TickerValue() * factor);
    intervals.push_back(tier->Tier()->Type() == JackpotTemplateType::Sap ? SapInterval : interval);
    types.emplace_back(tier->JackpotType());
  }
  return {MakeList(std::move(values)), MakeList(std::move(tickerValues)), MakeList(std::move(intervals)),
          MakeList(std::move(types))};
}

}  // namespace Veltro
