/*
 * Lists, for each class of button properties, its base and its fields by name. A handle that is
 * added to one of these classes needs its name in the matching list too, or the description leaves
 * it out.
 */
#include "app/economy/topbar/TopBarButtonProperties.h"

#include "base/Classes.h"

namespace Veltro::Prefabs::Components::TopBar {

DESCRIBE(BuyButtonProperties, (PrefabBehaviour),
         (BuyButtonGroup, SaleButtonGroup, BuyButton, SaleBuyButton, SaleButton, BuyButtonText,
          SaleBuyButtonText, SaleButtonText))
DESCRIBE(SpecialOfferButtonProperties, (PrefabBehaviour), (Button))
DESCRIBE(HomeButtonProperties, (PrefabBehaviour), (Button, Text))
DESCRIBE(FeedbackButtonProperties, (PrefabBehaviour), (Button))

}  // namespace Veltro::Prefabs::Components::TopBar

namespace Veltro::Prefabs::Components {

DESCRIBE(WatchAdButtonProperties, (PrefabBehaviour), (Animator, Button, FreeCoinsText, WatchVideoText))

}  // namespace Veltro::Prefabs::Components
