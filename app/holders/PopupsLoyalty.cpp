/*
 * Names the fields of the four loyalty popups, one DESCRIBE entry for each class. The lists are
 * written by hand, so a field that is added or renamed in the header has to be changed here too.
 */
#include "app/holders/PopupsLoyalty.h"

#include "app/holders/ComponentsLoyalty.h"
#include "base/Classes.h"
#include "framework/ui/scrolling/ScrollSnap.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs::Popups::Loyalty {

// The catalog and status entries name GenericProperties as their base, so CloseButton does not
// appear in their lists. The level-up and overview entries name PrefabBehaviour and have no close
// button at all. The parentheses keep each comma-separated list together as one macro argument.
DESCRIBE(LoyaltyCatalogProperties, (Prefabs::Popups::GenericProperties),
         (LoyaltyLibrary, CatalogItemPrefab, CatalogItemHeaderOnlyPrefab, CatalogItemImagePrefab,
          CatalogItemTextPrefab, CatalogItemDividerPrefab, Container, Highlight, HighlightXIncrement,
          HighlightHeightIncrement))
DESCRIBE(LoyaltyLevelUpProperties, (PrefabBehaviour),
         (LoyaltyLibrary, LevelUpTextPrefab, LevelUpImagePrefab, Header, StatusHeader, ContinueButtonText,
          StatusName, StatusSymbol, Container, ContinueButton))
DESCRIBE(LoyaltyOverviewProperties, (PrefabBehaviour),
         (StatusPrefab, CatalogPrefab, Container, Scroller, RightArrow, LeftArrow))
DESCRIBE(LoyaltyStatusProperties, (Prefabs::Popups::GenericProperties),
         (LoyaltyLibrary, Header, SubHeader, LoyaltyBenefitsButtonText, TopComponent, CashbackComponent,
          BottomComponent, LoyaltyBenefitsButton))

}  // namespace Veltro::Prefabs::Popups::Loyalty
