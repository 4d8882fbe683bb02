#pragma once

#include "app/economy/topbar/CountUp.h"
#include "app/holders/ComponentsTopBar.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

class BalancePresenter final : public PresenterBehaviour {
 public:
  Trigger<> OpenShop;

  IBindableProperty<std::int64_t>& DisplayBalance();
  IBindableProperty<bool>& UIEnabled();
  void TriggerOpenShop() { OpenShop.Fire(); }
};

// The player's coins in the top bar, and the button that leads to more. What is won is counted up.
class BalanceView final
    : public ViewBehaviour<BalancePresenter, Prefabs::Components::TopBar::BalanceProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
  void OnExitState() override;
  void Dispose() override;

 private:
  void ChangeBalance(std::int64_t balance);
  void ShowAmount(std::int64_t amount);
  void EnableButton(bool enabled);

  CountUp balance_{{this, &BalanceView::ShowAmount}};
};

}  // namespace Veltro
