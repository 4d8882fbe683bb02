#pragma once

#include "app/economy/topbar/TopBarButtons.h"
#include "lumen/ui/Button.h"

namespace Veltro::Prefabs::Components::TopBar {

class LoyaltyButtonProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> Button;
};

}  // namespace Veltro::Prefabs::Components::TopBar

namespace Veltro {

class LoyaltyButtonPresenter final : public TopBarButtonPresenter {
 public:
  Trigger<> OpenLoyalty;

  bool IsLoyaltyEnabled();
  void TriggerOpenLoyalty() { OpenLoyalty.Fire(); }
};

// Leads from the top bar to the loyalty programme. While that is switched off when the bar is made, nobody
// sees it.
class LoyaltyButtonView final
    : public TopBarButtonView<LoyaltyButtonPresenter, Prefabs::Components::TopBar::LoyaltyButtonProperties> {
 public:
  void Initialize() override;

 private:
  ButtonList Buttons() const override;
};

}  // namespace Veltro
