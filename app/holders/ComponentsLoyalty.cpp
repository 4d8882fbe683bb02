/*
 * Describes the loyalty holders for catalogue items, level-up rows and status panels. Four of them
 * derive from Lumen::Component and two from PrefabBehaviour, and each entry has to name the same
 * base as the header. The widget headers come in here because the header only forward declares
 * those types.
 */
#include "app/holders/ComponentsLoyalty.h"

#include "base/Classes.h"
#include "framework/ui/widgets/Swaps.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RawImage.h"

namespace Veltro::Prefabs::Components::Loyalty {

DESCRIBE(LoyaltyCatalogItemProperties, (Lumen::Component), (Header, Container, Background))
DESCRIBE(LoyaltyLevelUpImageProperties, (Lumen::Component), (Name, Value))
DESCRIBE(LoyaltyLevelUpTextProperties, (Lumen::Component), (Name, Value))
DESCRIBE(LoyaltyStatusBottomComponentProperties, (Lumen::Component),
         (Header, NextStatusHeader, Percent, CurrentStatusSymbol, NextStatusName, NextStatusSymbol,
          ProgressBar))
DESCRIBE(LoyaltyStatusCashbackComponentProperties, (PrefabBehaviour),
         (Heading, CashbackQualifiedHeading, Subheading, Amount, NotAchievedImage, NotAvailableCanvasGroup))
DESCRIBE(LoyaltyStatusTopComponentProperties, (PrefabBehaviour),
         (PlayerImage, PlayerName, StatusHeader, StatusName, StatusSymbol))

}  // namespace Veltro::Prefabs::Components::Loyalty
