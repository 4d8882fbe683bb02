/*
 * Adds parsers to the registry for the mission and quest answers and the progress push.
 */
#include "contracts/registry/Records.h"

#include "contracts/missions/MissionsData.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

void RegisterMissionRecords(Registry& registry) {
  registry.AddParser<MissionProgressPush>();
  registry.AddParser<MissionsData>();
  registry.AddParser<QuestsData>();
}

}  // namespace Veltro
