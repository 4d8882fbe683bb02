/*
 * Adds parsers for the session's answers to the given registry. Nested records such as FeatureFlag
 * need no entry here, because ServerConfiguration::Read names their types itself.
 */
#include "contracts/registry/Records.h"

#include "contracts/registry/Registry.h"
#include "contracts/session/GameUpdate.h"
#include "contracts/session/InitData.h"

namespace Veltro {

void RegisterSessionRecords(Registry& registry) {
  registry.AddParser<InstallData>();
  registry.AddParser<InitData>();
  registry.AddParser<AfterSpinUpdateData>();
  registry.AddParser<ProcessedSpinData>();
  registry.AddParser<BetPlacedData>();
  registry.AddParser<BetSettledData>();
  registry.AddParser<GameUpdate>();
  registry.AddParser<FeatureTotalWinChangedData>();
}

}  // namespace Veltro
