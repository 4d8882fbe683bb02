/*
 * Adds parsers for the progress pushes and the unlocked season to the registry it is given.
 */
#include "contracts/registry/Records.h"

#include "contracts/pushes/Progress.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

void RegisterPushRecords(Registry& registry) {
  registry.AddParser<BattlePassProgressMessage>();
  registry.AddParser<StashesProgressMessage>();
  registry.AddParser<SeasonUnlockedPush>();
}

}  // namespace Veltro
