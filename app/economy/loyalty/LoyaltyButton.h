#pragma once

#include "app/holders/ComponentsTopBar.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

class LoyaltyButtonPresenter final : public PresenterBehaviour {
 public:
  Trigger<> OpenLoyalty;

  IBindableProperty<bool>& UIEnabled();
  bool IsLoyaltyEnabled();
  void TriggerOpenLoyalty() { OpenLoyalty.Fire(); }
};

// Leads from the top bar to the loyalty programme. While that is switched off when the bar is made, nobody
// sees it.
class LoyaltyButtonView final
    : public ViewBehaviour<LoyaltyButtonPresenter, Prefabs::Components::TopBar::LoyaltyButtonProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
  void OnExitState() override;

 private:
  void Enable(bool enabled);
};

}  // namespace Veltro
