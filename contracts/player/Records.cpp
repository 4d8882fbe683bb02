/*
 * Adds parsers for three player records to the registry it is given.
 */
#include "contracts/registry/Records.h"

#include "contracts/player/AllocatedItem.h"
#include "contracts/player/Player.h"
#include "contracts/player/PlayerProfile.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

void RegisterPlayerRecords(Registry& registry) {
  // The namespace matters: PlayerProfileClient has a PlayerProfile too, with other fields.
  registry.AddParser<DataContracts::PlayerProfile>();
  registry.AddParser<AllocatedItem>();
  registry.AddParser<Player>();
}

}  // namespace Veltro
