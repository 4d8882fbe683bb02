/*
 * Tells the registry how to read the bonus records. The four concrete ones get a parser, while
 * IBonus, a base of many types, goes through BonusFactory.
 */
#include "contracts/registry/Records.h"

#include "contracts/bonuses/BonusFactory.h"
#include "contracts/bonuses/BonusesStatus.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

void RegisterBonusRecords(Registry& registry) {
  registry.AddParser<BonusesCollectedData>();
  registry.AddParser<BonusesStatus>();
  registry.AddParser<BonusUpdateNotification>();
  registry.AddParser<RewardBonusInfoNotification>();
  registry.AddCreator<IBonus, &BonusFactory::CreateFrom>();
}

}  // namespace Veltro
