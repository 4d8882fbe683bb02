#pragma once

#include "app/economy/bonuses/WheelSegments.h"
#include "app/holders/Payments.h"
#include "app/payments/screens/Transactions.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// A wheel that multiplies the coins of a second product. It is entered with that product, which is the price
// of a turn, and once more with the payment, which says where the wheel stops.
class UpsalePresenter final : public PresenterBehaviour,
                              public IStateComponentWithPayload<Ref<IStoreProduct>>,
                              public IStateComponentWithPayload<Ref<Data::PaymentTransaction>> {
 public:
  Trigger<Ref<Data::PaymentTransaction>> Completed;
  Trigger<Ref<IStoreProduct>> PurchaseUpsale;
  Trigger<> Closed;

  bool HasPurchasedUpsale = false;

  // Before the purchase.
  Text ProductPrice;
  std::vector<WheelSegment> Segments;
  std::int64_t HighestPrizeSegment = 0;  // its multiplier

  // After it.
  std::int64_t OriginalCoinsAmount = 0;
  std::int64_t Multiplier = 1;
  std::int64_t FinalCoinsAmount = 0;
  std::int32_t WheelLandingPosition = -1;  // that when no segment has won

  void SetPayload(const Ref<IStoreProduct>& product) override;
  void SetPayload(const Ref<Data::PaymentTransaction>& transaction) override;

  void TriggerPurchaseUpsale();
  void TriggerCompleted() { Completed.Fire(transaction_); }
  void Translate(Lumen::Image& image, bool embedded);

 private:
  Ref<IStoreProduct> product_;
  Ref<Data::PaymentTransaction> transaction_;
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
  void OnLanded();
  void ShowMultiplier();
  void InviteToCollect();

  void PressSpin();
  void PressClose();
  void Collect();
  void EnableButtons(bool enabled);
};

}  // namespace Veltro
