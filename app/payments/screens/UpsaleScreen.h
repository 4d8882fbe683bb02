/*
 * Declares the upsale wheel's screen: the parts of its design, the presenter with the state of the
 * offer and of the paid turn, and the view that shows them. The presenter takes a product first
 * and the payment later, and keeps the product and the segment ids in between. The view reads the
 * presenter's public fields, and its button presses end in one of the three triggers, which lead
 * to the purchase, onwards or out.
 */
#pragma once

#include "app/economy/bonuses/WheelSegments.h"
#include "app/holders/GenericProperties.h"
#include "app/payments/screens/Transactions.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "framework/ui/sound/AudioComponent.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "framework/ui/wheel/UIWheel.h"
#include "games/assets/Libraries.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Payments::Upsale {

class UpsalePrePurchaseProperties : public PrefabBehaviour {
 public:
  // Switched on and off as a whole: this one shows before the payment, its counterpart after it.
  Lumen::Handle<Lumen::Object> Container;
  Lumen::Handle<Lumen::Label> MultiplierTitle, MultiplierValue, MultiplierSubtext;
};

class UpsalePostPurchaseProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> Container;
  Lumen::Handle<Lumen::Label> OriginalCoinsValue, MultiplierSymbol, MultiplierValue, EqualsSymbol;
  // A ticker and not a label, because the sum counts up from 0 once the wheel has landed.
  Lumen::Handle<TextMeshValueTicker> FinalCoinsValue;
};

}  // namespace Veltro::Prefabs::Payments::Upsale

namespace Veltro::Prefabs::Payments {

class UpsaleProperties : public Prefabs::Popups::GenericProperties {
 public:
  Ref<Veltro::WheelSegmentLibrary> WheelSegmentLibrary;
  Lumen::Handle<UIWheel> Wheel;
  Lumen::Handle<Lumen::Image> TitleImage;
  Lumen::Handle<Lumen::Label> Heading, SubHeading, SpinButtonText;
  Lumen::Handle<Prefabs::Payments::Upsale::UpsalePrePurchaseProperties> PrePurchase;
  Lumen::Handle<Prefabs::Payments::Upsale::UpsalePostPurchaseProperties> PostPurchase;
  // Buys the turn and later collects the coins; SpinButtonText says which.
  Lumen::Handle<Lumen::Button> SpinButton;
  Lumen::Handle<AudioComponent> WheelAudio, CelebrationSound, TickingSound;
};

}  // namespace Veltro::Prefabs::Payments

namespace Veltro {

// A wheel that multiplies the coins of a second product. It is entered with that product, which is the price
// of a turn, and once more with the payment, which says where the wheel stops.
class UpsalePresenter final : public PresenterBehaviour,
                              public IStateComponentWithPayload<Ref<IStoreProduct>>,
                              public IStateComponentWithPayload<Ref<Data::PaymentTransaction>> {
 public:
  // Fires with the payment, whether the player collects or closes after it.
  Trigger<Ref<Data::PaymentTransaction>> Completed;
  Trigger<Ref<IStoreProduct>> PurchaseUpsale;
  // Only for leaving without a purchase.
  Trigger<> Closed;

  // Set by the payload that came last, and decides which half of the design is shown.
  bool HasPurchasedUpsale = false;

  // Before the purchase.
  Text ProductPrice;
  std::vector<WheelSegment> Segments;
  std::int64_t HighestPrizeSegment = 0;  // its multiplier

  // After it.
  std::int64_t OriginalCoinsAmount = 0;
  // Stays 1 when no segment has won, so that the final sum equals the original one.
  std::int64_t Multiplier = 1;
  std::int64_t FinalCoinsAmount = 0;
  std::int32_t WheelLandingPosition = -1;  // that when no segment has won

  void SetPayload(const Ref<IStoreProduct>& product) override;
  void SetPayload(const Ref<Data::PaymentTransaction>& transaction) override;

  void TriggerPurchaseUpsale();
  void TriggerCompleted() { Completed.Fire(transaction_); }
  void Translate(Lumen::Image& image, bool embedded);

 private:
  // Kept from the offer, since the payment's payload needs its coin amount for the sum.
  Ref<IStoreProduct> product_;
  Ref<Data::PaymentTransaction> transaction_;
  // In the order of Segments, one id for each.
  std::vector<std::int32_t> segmentIds_;  // the wallet's multipliers are new ones after each payment
};

class UpsaleView final : public ViewBehaviour<UpsalePresenter, Prefabs::Payments::UpsaleProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
  void OnExitState() override;

 private:
  void ShowOffer();
  void ShowPurchase();
  void Spin();
  // Continues the paid turn when the wheel stops: multiplier, count, then the invitation to
  // collect.
  void OnLanded();
  void ShowMultiplier();
  void InviteToCollect();

  void PressSpin();
  void PressClose();
  void Collect();
  // Locks or frees the spin and the close button together, so that neither offers a way round a
  // purchase or a spin under way.
  void EnableButtons(bool enabled);
};

}  // namespace Veltro
