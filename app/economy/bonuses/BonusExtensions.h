#pragma once

#include <algorithm>

#include "base/Clock.h"
#include "base/Exception.h"
#include "contracts/bonuses/ScheduledBonus.h"

namespace Veltro {

// All by the device's clock, as are the dates in the records.
struct ScheduledBonusExtensions {
  static TimeSpan GetTimeRemaining(IScheduledBonus& bonus) {
    return std::max(TimeSpan{}, bonus.ExpirationDate - Clock::Current().UtcNow());
  }
  static bool GetIsReady(IScheduledBonus& bonus) { return GetTimeRemaining(bonus) == TimeSpan{}; }
};

struct TimeBonusExtensions {
  static TimeSpan GetElapsedTime(ITimeBonus& bonus) {
    return TimeSpan::FromSeconds(bonus.RecurrenceInterval) -
           ScheduledBonusExtensions::GetTimeRemaining(bonus);
  }
  static double GetPercentComplete(ITimeBonus& bonus);                     // from 0 to 1
  static bool GetCanClaim(ITimeBonus& bonus, std::int32_t minClaimLevel);  // so many bars are full
};

struct TieredBonusExtensions {
  static Ref<IBonusTier> GetCurrentTier(ITieredBonus& bonus);        // may be none
  static std::vector<std::int64_t> GetRewards(ITieredBonus& bonus);  // by the tiers' numbers
};

}  // namespace Veltro
