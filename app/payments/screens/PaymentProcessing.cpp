/*
 * Runs a purchase while a waiting popup is shown and turns its outcome into triggers. OnStartState
 * starts a routine that notes the balance and the loyalty points and then calls ProcessPayment,
 * which the purchase presenters fill with a promise from the wallet. On success the differences
 * from the noted values go into the transaction for the next popup. The derived presenters differ
 * in what they buy and where the product is found.
 */
#include "app/payments/screens/PaymentProcessing.h"

#include <algorithm>

#include "app/economy/ILoyaltyModel.h"
#include "app/economy/IWalletModel.h"
#include "app/payments/PaymentResult.h"
#include "app/payments/store/StoreRecords.h"
#include "framework/errors/PaymentError.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/ui/Label.h"

namespace Veltro {

DESCRIBE(PaymentProcessingPresenter, (PresenterBehaviour), (Failed, Cancelled))
DESCRIBE(PaymentProcessingPurchasePresenter, (PaymentProcessingPresenter), (Success))
DESCRIBE(PaymentProcessingRegularPresenter, (PaymentProcessingPurchasePresenter), ())
DESCRIBE(PaymentProcessingUpsalePresenter, (PaymentProcessingRegularPresenter), ())
DESCRIBE(PaymentProcessingCrmPresenter, (PaymentProcessingPurchasePresenter), ())
DESCRIBE(PaymentProcessingRegularView, (PaymentProcessingRegularView::Base), ())
DESCRIBE(PaymentProcessingUpsaleView, (PaymentProcessingUpsaleView::Base), ())
DESCRIBE(PaymentProcessingCrmView, (PaymentProcessingCrmView::Base), ())

void PaymentProcessingPresenter::OnStartState() { StartRoutine(ProcessPaymentAfterDelay()); }

Lumen::Routine PaymentProcessingPresenter::ProcessPaymentAfterDelay() {
  // The purchase starts one frame after the state does, not within OnStartState itself.
  co_yield Lumen::NextFrame{};
  // Both values must be noted before ProcessPayment, or the changes below would be measured from
  // an outdated start.
  balanceBefore_ = Get<IWalletModel>()->ServerBalance().Value();
  loyaltyPointsBefore_ = Get<ILoyaltyModel>()->CurrentPoints();
  ProcessPayment();
}

// The server's balance is used here, not the displayed one. From 10,000 to 15,000 the change is
// 5,000; a fall to 9,000 gives 0 instead of a negative amount.
std::int64_t PaymentProcessingPresenter::BalanceChange() {
  return std::max<std::int64_t>(0, Get<IWalletModel>()->ServerBalance().Value() - balanceBefore_);
}
std::int64_t PaymentProcessingPresenter::LoyaltyPointsChange() {
  return std::max<std::int64_t>(0, Get<ILoyaltyModel>()->CurrentPoints() - loyaltyPointsBefore_);
}

// Shows an error for the two kinds of failure it knows and returns true. For another kind it only
// logs and returns false.
bool PaymentProcessingPresenter::TellOfFailure(const Failure& why) {
  Log::Warn(this, "Warning: Payment Failed {0} with reason: {1}", TypeName(typeid(*why)), why->what());
  // Handed to the error, so that TriggerFailed is called by way of it and not directly from here.
  const Listener<> leave(this, &PaymentProcessingPresenter::TriggerFailed);
  if (dynamic_pointer_cast<const PaymentException>(why)) {
    ThrowError(PaymentError::PaymentFailed, leave);
  } else if (dynamic_pointer_cast<const ReceiptVerificationException>(why)) {
    ThrowError(PaymentError::PaymentNotConsumed, leave);
  } else {
    return false;
  }
  return true;
}

// ---- Purchases

void PaymentProcessingPurchasePresenter::ProcessPayment() {
  // The promise comes from the derived class, and exactly these two handlers take its outcome.
  Purchase()
      ->Then(this, &PaymentProcessingPurchasePresenter::OnPaymentSuccess)
      ->Fail(this, &PaymentProcessingPurchasePresenter::OnPaymentFailed);
}

void PaymentProcessingPurchasePresenter::OnPaymentSuccess(const Ref<IPaymentTransaction>& payment) {
  auto record = payment;
  if (!record) {  // the backend has credited the coins, and says no more
    // The amount is worked out from the balance: 10,000 before and 15,000 now make a record of
    // 5,000 coins.
    const auto made = MakeRef<DataContracts::PaymentTransaction>();
    made->ProductId = ProductId();
    made->Amount = static_cast<double>(BalanceChange());
    record = made;
  }
  // StoreProduct may give null. The transaction then has no product from which an upsale could
  // follow.
  Success.Fire(MakeRef<Data::PaymentTransaction>(record, LoyaltyPointsChange(), StoreProduct()));
}

void PaymentProcessingPurchasePresenter::OnPaymentFailed(const Failure& why) {
  if (Get<IWalletModel>()->IsResumptionRequired()) {
    ThrowError(PaymentError::PaymentNotConsumed, {this, &PaymentProcessingPresenter::TriggerFailed});
  } else {
    TellOfFailure(why);
  }
  Cancelled.Fire();
}

Ref<Promise<Ref<IPaymentTransaction>>> PaymentProcessingRegularPresenter::Purchase() {
  return Get<IWalletModel>()->Purchase(product_);
}

Ref<Promise<Ref<IPaymentTransaction>>> PaymentProcessingCrmPresenter::Purchase() {
  // The campaign's catalogs and offer go along with the product, so endLocation_ must be set
  // before the state starts.
  return Get<IWalletModel>()->Purchase(endLocation_->Product, endLocation_->CrmCatalog,
                                       endLocation_->UpsaleCatalog, endLocation_->OfferId);
}

Text PaymentProcessingCrmPresenter::ProductId() const { return endLocation_->Product->ProductId; }

Ref<IStoreProduct> PaymentProcessingCrmPresenter::StoreProduct() {
  const IProduct& product = *endLocation_->Product;
  // The store's own identifier comes first, and the product's identifier stands in where there is
  // none.
  const Text& id = product.StoreProductId ? product.StoreProductId : product.ProductId;
  Ref<IStoreProduct> found;
  // The result of the search is not checked: found stays null if the campaign's catalog lacks the
  // product.
  Get<IWalletModel>()->TryGetProduct(id, endLocation_->CrmCatalog->CatalogId, found);
  return found;
}

// ---- Views

void PaymentProcessingRegularView::Initialize() {
  Prefab()->Message->SetText(Translate(TranslationKeys::POPUP_PAYMENT_PROCESSING_MESSAGE));
}
void PaymentProcessingUpsaleView::Initialize() {
  Prefab()->Message->SetText(Translate(TranslationKeys::POPUP_PAYMENT_UPSALE_PROCESSING_MESSAGE));
}
void PaymentProcessingCrmView::Initialize() {
  Prefab()->Message->SetText(Translate(TranslationKeys::POPUP_PAYMENT_PROCESSING_MESSAGE));
}

}  // namespace Veltro
