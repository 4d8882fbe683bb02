#pragma once

#include "app/economy/loyalty/LoyaltyOverview.h"
#include "contracts/bonuses/UnscheduledBonus.h"

namespace Lumen {
class Texture;
}

namespace Veltro {

class IFacebookModel;
class ILoyaltyModel;

class LoyaltyStatusPresenter final : public PresenterBehaviour {
 public:
  Lumen::Handle<ILoyaltyModel> Loyalty();
  Lumen::Handle<IFacebookModel> Account();
  Ref<ICashbackBonus> CashbackBonus();  // none if the player has none
};

// The player's tier, the cashback that it brings, and how far the next one is.
class LoyaltyStatusView final
    : public ViewBehaviour<LoyaltyStatusPresenter, Prefabs::Popups::Loyalty::LoyaltyStatusProperties>,
      public ILoyaltyView {
 public:
  void Initialize() override;

 private:
  void ShowPlayer();
  void ShowPicture(const Ref<Lumen::Texture>& picture);
  void ShowCashback();
  void ShowProgress();
};

}  // namespace Veltro
