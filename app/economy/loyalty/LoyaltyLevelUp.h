#pragma once

#include "app/economy/ILoyaltyModel.h"
#include "app/holders/PopupsLoyalty.h"
#include "app/payments/screens/PaymentCompletePresenter.h"
#include "framework/mvp/ViewBehaviour.h"

namespace Veltro {

// Ends a purchase that has brought the player to a higher tier.
class LoyaltyLevelUpPresenter final : public PaymentCompleteRegularPresenter {
 public:
  Lumen::Handle<ILoyaltyModel> Loyalty() { return Get<ILoyaltyModel>(); }

  void Initialize() override;
};

// The new tier and what it brings.
class LoyaltyLevelUpView final
    : public ViewBehaviour<LoyaltyLevelUpPresenter, Prefabs::Popups::Loyalty::LoyaltyLevelUpProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void AddBenefits();
  void Continue();
};

}  // namespace Veltro
