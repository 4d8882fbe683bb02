/*
 * Runs payment work behind a waiting popup and reports how it ended through triggers. The base
 * presenter starts ProcessPayment() after a short delay and measures coins and points against
 * figures noted beforehand. The purchase presenters share one flow and differ in what they sell,
 * so each supplies only Purchase(), ProductId() and StoreProduct(). Their payload must be set
 * before the state starts, since the work reads it.
 */
#pragma once

#include "app/liveops/LiveOpsEndLocations.h"
#include "app/payments/screens/PaymentProperties.h"
#include "app/payments/screens/Transactions.h"
#include "core/promises/Promise.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// The popup that stands while store and backend work. The work begins once the player sees it.
class PaymentProcessingPresenter : public PresenterBehaviour, public IStateComponentWithStartState {
 public:
  Trigger<> Failed;
  Trigger<> Cancelled;

  void OnStartState() override;
  // Public because a derived class hands &PaymentProcessingPresenter::TriggerFailed to an error as
  // its callback. C++ refuses that pointer for a protected member named through the base.
  void TriggerFailed() { Failed.Fire(); }

 protected:
  // Each implementation has to end in a trigger, on failure too: the popup has a message but no
  // button, so the player can't leave it herself.
  virtual void ProcessPayment() = 0;

  // Since then. What went down reads 0.
  std::int64_t BalanceChange();
  std::int64_t LoyaltyPointsChange();

  // False for a failure that the player isn't told of, such as her own "Cancel".
  bool TellOfFailure(const Failure& why);

 private:
  Lumen::Routine ProcessPaymentAfterDelay();

  // Must be noted before the work begins, as the work itself moves the balance: 1,000 before and
  // 8,000 after make a change of 7,000.
  std::int64_t balanceBefore_ = 0;
  std::int64_t loyaltyPointsBefore_ = 0;
};

// ---- Purchases

class PaymentProcessingPurchasePresenter : public PaymentProcessingPresenter {
 public:
  Trigger<Ref<Data::PaymentTransaction>> Success;

 protected:
  // May resolve to null when the backend tells nothing of the payment; the coins then come from
  // BalanceChange().
  virtual Ref<Promise<Ref<IPaymentTransaction>>> Purchase() = 0;
  virtual Text ProductId() const = 0;
  virtual Ref<IStoreProduct> StoreProduct() = 0;  // may be none

 private:
  void ProcessPayment() override;
  void OnPaymentSuccess(const Ref<IPaymentTransaction>& payment);
  void OnPaymentFailed(const Failure& why);
};

class PaymentProcessingRegularPresenter : public PaymentProcessingPurchasePresenter,
                                          public IStateComponentWithPayload<Ref<IStoreProduct>> {
 public:
  void SetPayload(const Ref<IStoreProduct>& product) override { product_ = product; }

 private:
  Ref<Promise<Ref<IPaymentTransaction>>> Purchase() override;
  // Reads the payload, so SetPayload() must have run with a product.
  Text ProductId() const override { return product_->ProductId; }
  Ref<IStoreProduct> StoreProduct() override { return product_; }

  Ref<IStoreProduct> product_;
};

// A turn of the wheel.
class PaymentProcessingUpsalePresenter final : public PaymentProcessingRegularPresenter {};

// A campaign's product.
class PaymentProcessingCrmPresenter final
    : public PaymentProcessingPurchasePresenter,
      public IStateComponentWithPayload<Ref<ILiveOpsProductEndLocation>> {
 public:
  void SetPayload(const Ref<ILiveOpsProductEndLocation>& endLocation) override { endLocation_ = endLocation; }

 private:
  Ref<Promise<Ref<IPaymentTransaction>>> Purchase() override;
  Text ProductId() const override;
  Ref<IStoreProduct> StoreProduct() override;

  Ref<ILiveOpsProductEndLocation> endLocation_;
};

// ---- Views

class PaymentProcessingRegularView final
    : public ViewBehaviour<PaymentProcessingRegularPresenter,
                           Prefabs::Payments::Regular::PaymentProcessingRegularProperties> {
 public:
  void Initialize() override;
};

class PaymentProcessingUpsaleView final
    : public ViewBehaviour<PaymentProcessingUpsalePresenter,
                           Prefabs::Payments::Upsale::PaymentProcessingUpsaleProperties> {
 public:
  void Initialize() override;
};

class PaymentProcessingCrmView final
    : public ViewBehaviour<PaymentProcessingCrmPresenter,
                           Prefabs::Payments::Crms::PaymentProcessingCrmProperties> {
 public:
  void Initialize() override;
};

}  // namespace Veltro
