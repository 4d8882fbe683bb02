/*
 * Describes the multi-tier holders, whose member lists are empty because the classes add no
 * fields.
 */
#include "app/holders/MultiTier.h"

#include "base/Classes.h"

namespace Veltro::Prefabs::MultiTier {

DESCRIBE(MultiTierJackpotWinProperties, (PrefabBehaviour), ())
DESCRIBE(MultiTierProperties, (PrefabBehaviour), ())
DESCRIBE(MultiTierTapToSpinProperties, (PrefabBehaviour), ())
DESCRIBE(MultiTierTotalWinProperties, (PrefabBehaviour), ())

}  // namespace Veltro::Prefabs::MultiTier
