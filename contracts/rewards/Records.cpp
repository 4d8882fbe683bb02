/*
 * Registers records with one fixed class as parsers, and rewards and awards, whose class depends
 * on their "type", as creators, which only the Parse without an exception argument looks up.
 */
#include "contracts/registry/Records.h"

#include "contracts/registry/Registry.h"
#include "contracts/rewards/Award.h"
#include "contracts/rewards/UncollectedReward.h"

namespace Veltro {

void RegisterRewardRecords(Registry& registry) {
  registry.AddParser<UncollectedReward>();
  registry.AddParser<RewardsCollectedData>();
  registry.AddParser<UncollectedRewardsData>();
  registry.AddParser<RecurringRewardsUpdatesData>();
  registry.AddParser<CollectRewardPush>();
  registry.AddCreator<IReward, &Reward::Create>();
  registry.AddCreator<IAward, &Award::Create>();
}

}  // namespace Veltro
