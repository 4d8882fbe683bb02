#pragma once

#include "app/economy/topbar/TopBarButtons.h"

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
