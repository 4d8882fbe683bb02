/*
 * Adds the analytics records to the registry, the pushed event through AddParser alone.
 */
#include "contracts/registry/Records.h"

#include "contracts/analytics/EventData.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

void RegisterAnalyticsRecords(Registry& registry) {
  registry.AddType<EventData>();
  registry.AddParser<EventActionTriggered>();
}

}  // namespace Veltro
