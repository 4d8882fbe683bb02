/*
 * Decides where a popup of a finished purchase leads once the player confirms. Each loyalty
 * presenter first looks for a pending level-up and otherwise falls back on its base class, which
 * may offer an upsale before it plainly completes. The new coins are released to the display on
 * the ways without a level-up.
 */
#include "app/payments/screens/PaymentCompletePresenter.h"

#include <algorithm>

#include "app/economy/ILoyaltyModel.h"
#include "app/economy/IWalletModel.h"

namespace Veltro {

DESCRIBE(PaymentCompletePresenter, (PresenterBehaviour), ())
DESCRIBE(PaymentCompleteRegularPresenter, (PaymentCompletePresenterOf<Data::PaymentTransaction>),
         (CompletedWithUpsale))
DESCRIBE(PaymentCompleteRegularLoyaltyPresenter, (PaymentCompleteRegularPresenter),
         (CompletedWithLoyaltyLevelUp))
DESCRIBE(PaymentCompleteCrmPresenter, (PaymentCompleteRegularPresenter), ())
DESCRIBE(PaymentCompleteCrmLoyaltyPresenter, (PaymentCompleteCrmPresenter), (CompletedWithLoyaltyLevelUp))
DESCRIBE(PaymentCompleteUpsalePresenter, (PaymentCompletePresenterOf<Data::PaymentTransaction>), ())
DESCRIBE(PaymentCompleteUpsaleLoyaltyPresenter, (PaymentCompleteUpsalePresenter),
         (CompletedWithLoyaltyLevelUp))

std::int64_t PaymentCompletePresenter::BalanceBeforePurchase() {
  // To be read before ShowNewCoins: afterwards the display holds the new coins, and
  // BalanceAfterPurchase would add them a second time.
  return Get<IWalletModel>()->DisplayBalance().Value();
}
void PaymentCompletePresenter::ShowNewCoins() { Get<IWalletModel>()->ShowNewCoins(); }
bool PaymentCompletePresenter::IsLoyaltyLevelUpPending() {
  const auto loyalty = Get<ILoyaltyModel>();
  return loyalty->IsEnabled() && loyalty->IsPendingLevelUp();
}

void PaymentCompleteRegularPresenter::TriggerCompleted() {
  Ref<IStoreProduct> upsale;
  // Without a transaction, or without a product to offer, the popup ends in Completed.
  if (!Transaction() || !Transaction()->TryGetUpsaleProduct(upsale)) {
    return PaymentCompletePresenterOf::TriggerCompleted();
  }
  ShowNewCoins();
  CompletedWithUpsale.Fire(upsale);
}

// The popup of the new tier then shows the new balance.
void PaymentCompleteRegularLoyaltyPresenter::TriggerCompleted() {
  if (!IsLoyaltyLevelUpPending()) return PaymentCompleteRegularPresenter::TriggerCompleted();
  CompletedWithLoyaltyLevelUp.Fire(Transaction());
}
void PaymentCompleteCrmLoyaltyPresenter::TriggerCompleted() {
  if (!IsLoyaltyLevelUpPending()) return PaymentCompleteCrmPresenter::TriggerCompleted();
  CompletedWithLoyaltyLevelUp.Fire(Transaction());
}

void PaymentCompleteUpsalePresenter::SetPayload(const Ref<Data::PaymentTransaction>& transaction) {
  // Has to come first, as it sets the PurchasedCoins that are divided below. The transaction must
  // not be null.
  PaymentCompletePresenterOf::SetPayload(transaction);
  const auto multiplier = transaction->FindMultiplier(*Get<IWalletModel>());
  Multiplier = multiplier ? multiplier->Multiplier : 1;
  // With 10,000 coins and a multiplier of 3 this is 10,000 / 2 = 5,000. The lower bound of 1
  // prevents a division by zero when the multiplier is 1.
  UnMultipliedPurchasedCoins = PurchasedCoins / std::max(std::int64_t{1}, std::int64_t{Multiplier} - 1);
}

void PaymentCompleteUpsaleLoyaltyPresenter::TriggerCompleted() {
  if (!IsLoyaltyLevelUpPending()) return PaymentCompleteUpsalePresenter::TriggerCompleted();
  // This trigger carries no transaction, so the next state gets none from here.
  CompletedWithLoyaltyLevelUp.Fire();
}

}  // namespace Veltro
