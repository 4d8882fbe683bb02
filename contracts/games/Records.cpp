/*
 * Adds parsers for the selected game and the recovery log's answer to the given registry.
 */
#include "contracts/registry/Records.h"

#include "contracts/games/SelectedGame.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

void RegisterGameRecords(Registry& registry) {
  registry.AddParser<SelectedGameConfiguration>();
  registry.AddParser<PavexRecoveryLogResponse>();
}

}  // namespace Veltro
