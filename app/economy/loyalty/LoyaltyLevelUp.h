/*
 * Declares the level-up screen: the holder with its scene parts, two holders for benefit items,
 * and the presenter and view that use them. The presenter builds on the regular payment-complete
 * presenter and inherits completion from it, adding access to the loyalty model. The view fills
 * everything in Initialize and binds the button in OnEnterState.
 */
#pragma once

#include "app/economy/ILoyaltyModel.h"
#include "app/payments/screens/PaymentCompletePresenter.h"
#include "framework/mvp/ViewBehaviour.h"
#include "games/assets/Libraries.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Popups::Loyalty {

class LoyaltyLevelUpProperties : public PrefabBehaviour {
 public:
  Ref<Veltro::LoyaltyLibrary> LoyaltyLibrary;
  // Templates for one benefit: the first is used when it has text, the second when it has only a
  // picture.
  Lumen::Handle<Lumen::Object> LevelUpTextPrefab, LevelUpImagePrefab;
  Lumen::Handle<Lumen::Label> Header, StatusHeader, ContinueButtonText;
  Lumen::Handle<Lumen::Image> StatusName, StatusSymbol;
  // The object that owns this transform becomes the parent of the benefit items.
  Lumen::Handle<Lumen::Transform> Container;
  Lumen::Handle<Lumen::Button> ContinueButton;
};

}  // namespace Veltro::Prefabs::Popups::Loyalty

namespace Veltro::Prefabs::Components::Loyalty {

class LoyaltyLevelUpTextProperties : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Label> Name, Value;
};

class LoyaltyLevelUpImageProperties : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Label> Name;
  Lumen::Handle<Lumen::Image> Value;
};

}  // namespace Veltro::Prefabs::Components::Loyalty

namespace Veltro {

// Ends a purchase that has brought the player to a higher tier.
class LoyaltyLevelUpPresenter final : public PaymentCompleteRegularPresenter {
 public:
  // Looked up at each call; the presenter keeps no handle of its own.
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
