/*
 * Works through two queues, one step at a time: toVerify_ must be empty before anything in
 * toFinish_ is finished, and when both are empty the result is dispatched. Each step ends in GoOn,
 * which starts the next. The backend's answers collect in credited_, from which TryDeliver moves a
 * purchase's record to delivered_ and the purchase to toFinish_.
 */
#include "app/payments/store/VerifyDeferredPaymentPromise.h"

#include "core/log/Log.h"
#include "core/promises/PromiseOf.h"

namespace Veltro {
namespace {

// Skips null payments and those without an id. A later record with the same id replaces the
// earlier one.
template <class T>
void PutById(std::map<Text, Ref<ITransaction>>& records, const List<Ref<T>>& payments) {
  if (!payments) return;
  for (const auto& payment : *payments) {
    if (payment && !payment->TransactionId.value_or("").empty()) records[payment->TransactionId] = payment;
  }
}

// The queue must not be empty, which DoNext checks first. The returned Ref keeps the purchase
// alive once it has left the queue.
template <class T>
Ref<T> TakeFirst(std::deque<Ref<T>>& queue) {
  const auto first = queue.front();
  queue.pop_front();
  return first;
}

}  // namespace

VerifyDeferredPaymentPromise::VerifyDeferredPaymentPromise(Ref<IPurchasingClient> client,
                                                           Lumen::Handle<IReceiptVerifier> verifier,
                                                           Ref<OpenPurchases> purchases)
    : client_(std::move(client)), verifier_(std::move(verifier)), purchases_(std::move(purchases)) {}

void VerifyDeferredPaymentPromise::Verify() {
  if (std::exchange(isStarted_, true)) return;
  const auto held = purchases_->Held();
  // Filled once, so a purchase that is held again during the run isn't verified a second time in
  // it.
  toVerify_.assign(held.begin(), held.end());
  GoOn();
}

// Called at the end of each step, which may come inside the call that began it.
void VerifyDeferredPaymentPromise::GoOn() {
  // A step that ends inside DoNext raises the count to 2 and returns here; the loop below brings
  // it to 1 and runs the next step. This keeps a long queue from nesting calls.
  if (++stepsDue_ > 1) return;
  // Keeps the promise alive through the loop, even if a step lets go of the last other reference.
  const auto self = shared_from_this();
  do DoNext();
  while (--stepsDue_ > 0);
}

void VerifyDeferredPaymentPromise::DoNext() {
  if (!toVerify_.empty()) {
    VerifyOne(TakeFirst(toVerify_));
  } else if (!toFinish_.empty()) {
    FinishOne(TakeFirst(toFinish_));
  } else {
    Dispatch(DeliveredReceipts(), ArePurchasesPending());
  }
}

void VerifyDeferredPaymentPromise::VerifyOne(const Ref<OpenPurchase>& purchase) {
  purchase->IsHeld = false;
  if (TryDeliver(purchase)) return GoOn();
  const auto& id = purchase->Transaction->TransactionId;
  PromiseOf(
      [&] { return verifier_->VerifyResumedTransaction(purchase->Product, purchase->Transaction, nullptr); })
      ->Then(this,
             [this, id](const Ref<IPaymentsConsumedData>& answer) {
               PutById(credited_, answer->Payments);
               PutById(credited_, answer->UpsalePayments);
               if (!credited_.contains(id)) {
                 Log::Info(this, "Unexpected transaction id {0}. Cannot close transaction.", id);
               }
             })
      ->Fail(this,
             [this](const Failure& why) {
               Log::Info(this, "Unable to verify resumed transaction {0}", why->what());
             })
      ->Finally(this, [this, purchase] {
        // Reached after an answer and after a failure alike. If G1's answer also credits G2, G2's
        // record waits in credited_ and its own turn needs no request.
        if (!TryDeliver(purchase)) {
          purchases_->Hold(purchase);
          ++closedUndelivered_;
        }
        GoOn();
      });
}

// The backend may have credited it along with an earlier one.
bool VerifyDeferredPaymentPromise::TryDeliver(const Ref<OpenPurchase>& purchase) {
  // Taking the record out means that it can be delivered only once.
  const auto record = credited_.extract(purchase->Transaction->TransactionId);
  if (!record) return false;
  delivered_.push_back(record.mapped());
  toFinish_.push_back(purchase);
  return true;
}

void VerifyDeferredPaymentPromise::FinishOne(const Ref<OpenPurchase>& purchase) {
  const auto& id = purchase->Transaction->TransactionId;
  client_->Finish(id, {this, [this, purchase, id](const Ref<IAppStoreError>& error) {
                         if (error) {
                           Log::Warn(this, "Fail to finish transaction transactionId: {0} error: {1}", id,
                                     Failure(error));
                         }
                         // An error is only logged: the purchase already counts as delivered, so
                         // it is removed and the run goes on.
                         purchases_->Remove(purchase);
                         GoOn();
                       }});
}

}  // namespace Veltro
