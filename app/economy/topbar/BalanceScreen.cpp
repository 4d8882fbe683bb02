/*
 * Shows the wallet's balance and a button that opens the shop. The view passes each change to a
 * CountUp, which calls back ShowAmount with the numbers to display.
 */
#include "app/economy/topbar/BalanceScreen.h"

#include "app/economy/IWalletModel.h"
#include "base/Classes.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/text/GroupedText.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::TopBar::BalanceProperties, (PrefabBehaviour),
         (Text, ButtonText, Button, BalanceAnimation))
DESCRIBE(BalancePresenter, (TopBarButtonPresenter), (OpenShop))
DESCRIBE(BalanceView, (BalanceView::Base), ())

IBindableProperty<std::int64_t>& BalancePresenter::DisplayBalance() {
  return Get<IWalletModel>()->DisplayBalance();
}

void BalanceView::Initialize() {
  Base::Initialize();
  // The first balance is shown without counting, and the listener is added afterwards for later
  // changes only.
  balance_.JumpTo(Presenter()->DisplayBalance().Value());
  Presenter()->DisplayBalance().OnChange.Add(this, &BalanceView::ChangeBalance);
}

BalanceView::ButtonList BalanceView::Buttons() const {
  return {{Prefab()->Button, &BalancePresenter::TriggerOpenShop}};
}

void BalanceView::ChangeBalance(std::int64_t balance) {
  // An equal or smaller balance is shown at once and plays no animation.
  if (!balance_.ChangeTo(balance)) return;
  Prefab()->BalanceAnimation->PlayAnimation(BalanceAnimationState::BalanceUpdated);
}

// Runs for each step of a count, not just for its end.
void BalanceView::ShowAmount(std::int64_t amount) {
  Prefab()->Text->SetText(Translate(TranslationKeys::COMPONENT_BALANCE_COINS, GroupedText(amount)));
}

}  // namespace Veltro
