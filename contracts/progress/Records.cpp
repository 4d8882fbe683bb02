/*
 * Adds parsers for the progress records that are read as whole messages; what they nest, such as a
 * Season, is read by their own Read.
 */
#include "contracts/registry/Records.h"

#include "contracts/progress/Level.h"
#include "contracts/progress/ProgressionMeter.h"
#include "contracts/progress/Season.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

void RegisterProgressRecords(Registry& registry) {
  registry.AddParser<LevelUpBonusNotification>();
  registry.AddParser<SeasonUpdate>();
  registry.AddParser<ProgressionMeterRewardPush>();
  registry.AddParser<ProgressionMeterCollectedData>();
}

}  // namespace Veltro
