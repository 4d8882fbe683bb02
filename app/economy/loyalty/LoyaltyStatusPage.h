/*
 * Declares the loyalty status page: a prefab in three blocks, with a presenter and a view on top.
 * LoyaltyStatusProperties holds the handles to the blocks, and the view fills them with what it
 * gets through the presenter.
 */
#pragma once

#include "app/economy/loyalty/LoyaltyOverview.h"
#include "app/holders/GenericProperties.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "games/assets/Libraries.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RawImage.h"

namespace Lumen {
class Texture;
}

namespace Veltro::Prefabs::Components::Loyalty {

class LoyaltyStatusTopComponentProperties : public PrefabBehaviour {
 public:
  // Takes a texture, the account's picture, where the other two images take sprites from the
  // library.
  Lumen::Handle<Lumen::RawImage> PlayerImage;
  Lumen::Handle<Lumen::Label> PlayerName, StatusHeader;
  Lumen::Handle<Lumen::Image> StatusName, StatusSymbol;
};

class LoyaltyStatusCashbackComponentProperties : public PrefabBehaviour {
 public:
  // Heading and CashbackQualifiedHeading take turns: once the cashback is achieved the first is
  // empty, until then the second is.
  Lumen::Handle<Lumen::Label> Heading, CashbackQualifiedHeading, Subheading, Amount;
  Lumen::Handle<Lumen::Image> NotAchievedImage;
  Lumen::Handle<Lumen::CanvasGroup> NotAvailableCanvasGroup;
};

class LoyaltyStatusBottomComponentProperties : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Label> Header, NextStatusHeader, Percent;
  // NextStatusName and NextStatusSymbol are switched off at the top level, while ProgressBar stays
  // and shows its fill from 0 to 1.
  Lumen::Handle<Lumen::Image> CurrentStatusSymbol, NextStatusName, NextStatusSymbol, ProgressBar;
};

}  // namespace Veltro::Prefabs::Components::Loyalty

namespace Veltro::Prefabs::Popups::Loyalty {

class LoyaltyStatusProperties : public Prefabs::Popups::GenericProperties {
 public:
  // Holds the tiers' names and symbols as pictures, each looked up by level position.
  Ref<Veltro::LoyaltyLibrary> LoyaltyLibrary;
  Lumen::Handle<Lumen::Label> Header, SubHeader, LoyaltyBenefitsButtonText;
  Lumen::Handle<Prefabs::Components::Loyalty::LoyaltyStatusTopComponentProperties> TopComponent;
  Lumen::Handle<Prefabs::Components::Loyalty::LoyaltyStatusCashbackComponentProperties> CashbackComponent;
  Lumen::Handle<Prefabs::Components::Loyalty::LoyaltyStatusBottomComponentProperties> BottomComponent;
  Lumen::Handle<Lumen::Button> LoyaltyBenefitsButton;
};

}  // namespace Veltro::Prefabs::Popups::Loyalty

namespace Veltro {

class IFacebookModel;
class ILoyaltyModel;

// Looks a model up anew on each call and keeps none.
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
