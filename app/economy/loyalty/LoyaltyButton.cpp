/*
 * Connects the loyalty button of the top bar to the OpenLoyalty trigger, and hides the view's
 * object if the programme is switched off.
 */
#include "app/economy/loyalty/LoyaltyButton.h"

#include "app/economy/ILoyaltyModel.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::TopBar::LoyaltyButtonProperties, (PrefabBehaviour), (Button))
DESCRIBE(LoyaltyButtonPresenter, (TopBarButtonPresenter), (OpenLoyalty))
DESCRIBE(LoyaltyButtonView, (LoyaltyButtonView::Base), ())

bool LoyaltyButtonPresenter::IsLoyaltyEnabled() { return Get<ILoyaltyModel>()->IsEnabled(); }

void LoyaltyButtonView::Initialize() {
  Base::Initialize();
  // Asked only once, after the base has set itself up; this view doesn't follow a later change of
  // IsEnabled.
  if (!Presenter()->IsLoyaltyEnabled()) Owner().SetActive(false);
}

LoyaltyButtonView::ButtonList LoyaltyButtonView::Buttons() const {
  return {{Prefab()->Button, &LoyaltyButtonPresenter::TriggerOpenLoyalty}};
}

}  // namespace Veltro
