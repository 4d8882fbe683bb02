#pragma once

#include "base/Clock.h"
#include "contracts/bonuses/ScheduledBonus.h"

namespace Veltro {

struct ScheduledBonusExtensions {
  // The waiting is over, by the device's clock.
  static bool GetIsReady(IScheduledBonus& bonus) { return Clock::Current().UtcNow() >= bonus.ExpirationDate; }
};

}  // namespace Veltro
