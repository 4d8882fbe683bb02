#pragma once

#include <boost/describe/class.hpp>

#include "app/payments/screens/Transactions.h"
#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// A popup that shows what a purchase has brought. Until the player confirms, the display lacks the new coins.
class PaymentCompletePresenter : public PresenterBehaviour {
 public:
  std::int64_t PurchasedCoins = 0;
  std::int64_t PurchasedLoyaltyPoints = 0;

  std::int64_t BalanceBeforePurchase();
  std::int64_t BalanceAfterPurchase() { return BalanceBeforePurchase() + PurchasedCoins; }

 protected:
  void ShowNewCoins();
  bool IsLoyaltyLevelUpPending();
};

// For a transaction of that type, which the trigger into its state hands over.
template <std::derived_from<Data::Transaction> TTransaction>
class PaymentCompletePresenterOf : public PaymentCompletePresenter,
                                   public IStateComponentWithPayload<Ref<TTransaction>> {
 public:
  Trigger<> Completed;

  const Ref<TTransaction>& Transaction() const { return transaction_; }  // none if none was handed over

  void SetPayload(const Ref<TTransaction>& transaction) override {
    transaction_ = transaction;
    PurchasedCoins = transaction->Balance;
    PurchasedLoyaltyPoints = transaction->LoyaltyPoints;
  }
  // The player confirms.
  virtual void TriggerCompleted() {
    ShowNewCoins();
    Completed.Fire();
  }

 private:
  Ref<TTransaction> transaction_;

  BOOST_DESCRIBE_CLASS(PaymentCompletePresenterOf, (PaymentCompletePresenter), (Completed), (), ())
};

// ---- After a purchase in the shop

// What the shop offers on top comes next.
class PaymentCompleteRegularPresenter : public PaymentCompletePresenterOf<Data::PaymentTransaction> {
 public:
  Trigger<Ref<IStoreProduct>> CompletedWithUpsale;

  void TriggerCompleted() override;
};

// A new loyalty tier goes before that. Templates name this presenter, or its like, in place of the usual one.
class PaymentCompleteRegularLoyaltyPresenter final : public PaymentCompleteRegularPresenter {
 public:
  Trigger<Ref<Data::PaymentTransaction>> CompletedWithLoyaltyLevelUp;

  void TriggerCompleted() override;
};

// ---- After that of a campaign's product

class PaymentCompleteCrmPresenter : public PaymentCompleteRegularPresenter {};

class PaymentCompleteCrmLoyaltyPresenter final : public PaymentCompleteCrmPresenter {
 public:
  Trigger<Ref<Data::PaymentTransaction>> CompletedWithLoyaltyLevelUp;

  void TriggerCompleted() override;
};

// ---- After that of a turn of the wheel

class PaymentCompleteUpsalePresenter : public PaymentCompletePresenterOf<Data::PaymentTransaction> {
 public:
  std::int32_t Multiplier = 1;
  std::int64_t UnMultipliedPurchasedCoins = 0;

  void SetPayload(const Ref<Data::PaymentTransaction>& transaction) override;
};

class PaymentCompleteUpsaleLoyaltyPresenter : public PaymentCompleteUpsalePresenter {
 public:
  Trigger<> CompletedWithLoyaltyLevelUp;

  void TriggerCompleted() override;
};

}  // namespace Veltro
