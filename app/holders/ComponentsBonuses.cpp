/*
 * Describes the two bonus reward holders; their field names have to stay in step with the header.
 */
#include "app/holders/ComponentsBonuses.h"

#include "base/Classes.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Components::Bonuses {

DESCRIBE(BetUnlockedRewardProperties, (PrefabBehaviour), (BetUnlockedHeader, AmountText))
DESCRIBE(CoinsRewardProperties, (PrefabBehaviour), (AmountText, CoinsText))

}  // namespace Veltro::Prefabs::Components::Bonuses
