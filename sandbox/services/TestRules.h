#pragma once

#include "sandbox/services/world/Bonuses.h"
#include "sandbox/services/world/Campaigns.h"
#include "sandbox/services/world/Jackpots.h"

namespace Veltro {

// What players wait for comes soon, and by numbers in place of chance.
inline void SetTestRules(BackendWorld& world) {
  world.Keep<JackpotRules>() = {.RoundsForAWin = 25, .WagersForGrowth = 100};
  world.Keep<CampaignRules>().RoundsToLetter = 3;
  auto& bonuses = world.Keep<BonusRules>();
  bonuses.SecondsToGift = 4;
  bonuses.HotRoundsToLantern = 3;
  bonuses.LeastInLantern = 500;
}

}  // namespace Veltro
