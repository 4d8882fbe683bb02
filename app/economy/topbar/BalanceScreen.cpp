#include "app/economy/topbar/BalanceScreen.h"

#include "app/economy/IWalletModel.h"
#include "base/Classes.h"
#include "framework/app/IApplicationModel.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/text/GroupedText.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro {

DESCRIBE(BalancePresenter, (PresenterBehaviour), (OpenShop))
DESCRIBE(BalanceView, (BalanceView::Base), ())

IBindableProperty<std::int64_t>& BalancePresenter::DisplayBalance() {
  return Get<IWalletModel>()->DisplayBalance();
}
IBindableProperty<bool>& BalancePresenter::UIEnabled() { return Get<IApplicationModel>()->UIEnabled(); }

void BalanceView::Initialize() {
  balance_.JumpTo(Presenter()->DisplayBalance().Value());
  Presenter()->DisplayBalance().OnChange.Add(this, &BalanceView::ChangeBalance);
  Presenter()->UIEnabled().AddListenerAndCallIt(this, &BalanceView::EnableButton);
}

void BalanceView::OnEnterState() {
  Prefab()->Button->Clicked.Add(Presenter().Get(), &BalancePresenter::TriggerOpenShop);
}

void BalanceView::OnExitState() {
  Prefab()->Button->Clicked.Remove(Presenter().Get(), &BalancePresenter::TriggerOpenShop);
}

void BalanceView::Dispose() {
  Presenter()->DisplayBalance().OnChange.Remove(this, &BalanceView::ChangeBalance);
  Presenter()->UIEnabled().OnChange.Remove(this, &BalanceView::EnableButton);
  balance_.Finish();
}

void BalanceView::ChangeBalance(std::int64_t balance) {
  if (!balance_.ChangeTo(balance)) return;
  Prefab()->BalanceAnimation->PlayAnimation(BalanceAnimationState::BalanceUpdated);
}

void BalanceView::ShowAmount(std::int64_t amount) {
  Prefab()->Text->SetText(Translate(TranslationKeys::COMPONENT_BALANCE_COINS, GroupedText(amount)));
}

void BalanceView::EnableButton(bool enabled) { Prefab()->Button->SetInteractable(enabled); }

}  // namespace Veltro
