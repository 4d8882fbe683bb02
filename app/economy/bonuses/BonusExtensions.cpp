/*
 * Works out how far a timed bonus has filled and what the tiers of another are worth, from the
 * records alone and without keeping anything.
 */
#include "app/economy/bonuses/BonusExtensions.h"

#include <map>

namespace Veltro {

double TimeBonusExtensions::GetPercentComplete(ITimeBonus& bonus) {
  const double elapsed = GetElapsedTime(bonus).TotalSeconds();
  // With an interval of 0 and no time left, 0 is not less than 0, so the bonus is complete and 0
  // is never divided by 0.
  return elapsed < bonus.RecurrenceInterval ? elapsed / bonus.RecurrenceInterval : 1;
}

bool TimeBonusExtensions::GetCanClaim(ITimeBonus& bonus, std::int32_t minClaimLevel) {
  // Two of four bars need 0.5. Without bars, level 0 gives 0 / 0, which isn't a number, so the
  // comparison is false.
  return GetPercentComplete(bonus) >= static_cast<double>(minClaimLevel) / bonus.BarsCount;
}

Ref<IBonusTier> TieredBonusExtensions::GetCurrentTier(ITieredBonus& bonus) {
  const auto tier = std::ranges::find(*bonus.Tiers, true, &BonusTier::Current);
  return tier == bonus.Tiers->end() ? nullptr : *tier;
}

std::vector<std::int64_t> TieredBonusExtensions::GetRewards(ITieredBonus& bonus) {
  // The map sorts by number, whatever the order of the record, and shows a duplicate by refusing
  // it.
  std::map<std::int32_t, std::int64_t> rewards;
  for (const auto& tier : *bonus.Tiers) {
    if (!rewards.try_emplace(tier->Number, tier->Total.value()).second) {
      throw ArgumentException("Two tiers have the same number");
    }
  }
  std::vector<std::int64_t> totals;
  for (const auto& [number, total] : rewards) totals.push_back(total);
  return totals;
}

}  // namespace Veltro
