#pragma once

#include "app/economy/topbar/CountUp.h"
#include "app/economy/topbar/TopBarButtons.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Components::TopBar {

class BalanceProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Text, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Handle<AnimationBehaviour> BalanceAnimation;
};

}  // namespace Veltro::Prefabs::Components::TopBar

namespace Veltro {

class BalancePresenter final : public TopBarButtonPresenter {
 public:
  Trigger<> OpenShop;

  IBindableProperty<std::int64_t>& DisplayBalance();
  void TriggerOpenShop() { OpenShop.Fire(); }
};

// The player's coins in the top bar, and the button that leads to more. What is won is counted up.
class BalanceView final
    : public TopBarButtonView<BalancePresenter, Prefabs::Components::TopBar::BalanceProperties> {
 public:
  void Initialize() override;

 private:
  ButtonList Buttons() const override;
  void ChangeBalance(std::int64_t balance);
  void ShowAmount(std::int64_t amount);

  CountUp balance_{{this, &BalanceView::ShowAmount}};
};

}  // namespace Veltro
