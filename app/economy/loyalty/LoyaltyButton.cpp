#include "app/economy/loyalty/LoyaltyButton.h"

#include "app/economy/ILoyaltyModel.h"
#include "framework/app/IApplicationModel.h"
#include "lumen/ui/Button.h"

namespace Veltro {

DESCRIBE(LoyaltyButtonPresenter, (PresenterBehaviour), (OpenLoyalty))
DESCRIBE(LoyaltyButtonView, (LoyaltyButtonView::Base), ())

IBindableProperty<bool>& LoyaltyButtonPresenter::UIEnabled() { return Get<IApplicationModel>()->UIEnabled(); }
bool LoyaltyButtonPresenter::IsLoyaltyEnabled() { return Get<ILoyaltyModel>()->IsEnabled(); }

void LoyaltyButtonView::Initialize() {
  if (!Presenter()->IsLoyaltyEnabled()) return Owner().SetActive(false);
  Presenter()->UIEnabled().AddListenerAndCallIt(this, &LoyaltyButtonView::Enable);
}

void LoyaltyButtonView::OnEnterState() {
  Prefab()->Button->Clicked.Add(Presenter().Get(), &LoyaltyButtonPresenter::TriggerOpenLoyalty);
}

void LoyaltyButtonView::OnExitState() {
  Prefab()->Button->Clicked.Remove(Presenter().Get(), &LoyaltyButtonPresenter::TriggerOpenLoyalty);
}

void LoyaltyButtonView::Enable(bool enabled) { Prefab()->Button->SetInteractable(enabled); }

}  // namespace Veltro
