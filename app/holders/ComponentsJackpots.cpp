/*
 * Describes the two jackpot holders. JackpotTierProperties has no entry here, because the header
 * describes it with Boost.Describe.
 */
#include "app/holders/ComponentsJackpots.h"

#include "base/Classes.h"
#include "framework/ui/text/TextMeshMaterialOverrider.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "framework/ui/widgets/Swaps.h"
#include "lumen/ui/Image.h"

namespace Veltro::Prefabs::Components::Jackpots {

// The two classes have different bases, PrefabBehaviour and Lumen::Component.
DESCRIBE(JackpotProperties, (PrefabBehaviour), (JackpotLabel, JackpotGlowLabel, Tickers, TickerContainers))
DESCRIBE(QualifyableJackpotProperties, (Lumen::Component), (Tiers))

}  // namespace Veltro::Prefabs::Components::Jackpots
