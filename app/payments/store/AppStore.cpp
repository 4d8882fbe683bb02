/*
 * Leads purchases, product requests and resumptions through the platform's store, with the state
 * machine deciding what may begin. A purchase goes from BuyProduct through Fetch and Start to the
 * client, comes back in WhenPurchased, is checked by Verify and closes in Deliver or Defer.
 * Operations close with End, which settles the state, tells the outcome and lets BeginNext take up
 * what waits. purchases_ keeps the transactions that aren't finished; while one is held there the
 * store settles in Deferred, and Resume tries the held ones again.
 */
#include "app/payments/store/AppStore.h"

#include "app/payments/store/Tell.h"
#include "core/promises/PromiseOf.h"
#include "core/utilities/Given.h"

namespace Veltro {

// The promise that the state machine carries while it is in flight.
class AppStore::Purchase final : public Promise<Ref<IPaymentCreatedData>> {
 public:
  explicit Purchase(std::string productId) : ProductId(std::move(productId)) {}

  const std::string ProductId;
};

namespace {

TextMap PurchasePayload(const Ref<IAppStoreProduct>& product, const Ref<IAppStoreTransaction>& transaction) {
  TextMap payload;
  if (product) {
    payload.Set("productId", product->ProductId.value_or(""));
    payload.Set("productJson", product->OriginalJson.value_or(""));
  }
  if (transaction) payload.Set("transactionId", transaction->TransactionId.value_or(""));
  return payload;
}

// A text that couldn't be read may hold a receipt, so it isn't passed on.
Text ReasonOf(const Ref<IAppStoreError>& error) {
  return error->Type == ErrorType::ParsingException ? "" : error->OriginalJson.value_or("");
}

Failure Refusal(const char* what, AppStoreState state) {
  return MakeFailure<InvalidOperationException>(
      Format("Cannot transition to {0} state from: {1}", what, state));
}

}  // namespace

AppStore::AppStore(Ref<IPurchasingClient> client, Lumen::Handle<IReceiptVerifier> verifier,
                   Ref<IAppStoreLogger> appStoreLogger, Ref<IAppStoreStateMachine> stateMachine)
    : client_(Given(std::move(client), "client")),
      verifier_(std::move(verifier)),
      appStoreLogger_(std::move(appStoreLogger)),
      stateMachine_(stateMachine ? std::move(stateMachine) : MakeRef<AppStoreStateMachine>()) {
  // Subscribed before Initialise, so that no change of state is missed. A fetch begun in Deferred
  // tells twice: on leaving for Fetching and on coming back.
  stateMachine_->ChangedState.Add(this, [this](AppStoreState from, AppStoreState to) {
    if (from == AppStoreState::Deferred || to == AppStoreState::Deferred)
      Tell(DeferredPurchasesChanged, true);
  });
  client_->OnPurchaseComplete.Add(this, &AppStore::WhenPurchased);
  Initialise();
}

bool AppStore::HasPendingPurchases() const {
  return stateMachine_->CurrentState() == AppStoreState::Deferred;
}

// Runs from the constructor, and again from BeginNext when an earlier attempt has failed and
// something new is asked for.
void AppStore::Initialise() {
  const auto from = stateMachine_->CurrentState();
  if (!stateMachine_->TryUpdateState(AppStoreState::Initializing)) {
    return FailWaiting(
        MakeFailure<InvalidOperationException>(Format("Could not transition from {0} to Initialise", from)));
  }
  client_->Init({this, [this](const Ref<IAppStoreError>& error) {
                   if (error) {
                     LogEvent("OnInitializedFailed", {{"reason", ReasonOf(error)}});
                     // The state goes back before the waiting ones are failed, so a listener that
                     // asks again at once starts a new attempt.
                     stateMachine_->TryUpdateState(AppStoreState::Unknown);
                     FailWaiting(error);
                   } else {
                     End([this] { LogEvent("OnInitialized"); });
                   }
                 }});
}

void AppStore::FailWaiting(const Failure& why) {
  // Both fields are emptied before anyone is told. What a listener asks for in reply then waits
  // for the next attempt and isn't failed with this round.
  const auto purchase = std::exchange(firstPurchase_, nullptr);
  const auto requests = std::exchange(requests_, {});
  if (purchase) purchase->ReportFail(why);
  for (const auto& request : requests) request.Outcome->ReportFail(why);
}

// Every operation ends here. Whoever hears of its outcome finds the store free, and may let go of it.
void AppStore::End(const std::function<void()>& tellOutcome) {
  using enum AppStoreState;
  // A listener may drop the last reference to the store, and BeginNext still has to run on it.
  // During the constructor the lock gives null, where shared_from_this would throw.
  const auto self = weak_from_this().lock();
  const auto from = stateMachine_->CurrentState();
  const bool holds = !purchases_->Held().empty();
  // With nothing held the store becomes Ready. With something held, Initializing and Purchasing
  // pass through Ready on their way to Deferred, while others, such as Delivering, go there
  // directly.
  if (!holds || from == Initializing || from == Purchasing) stateMachine_->TryUpdateState(Ready);
  if (holds) stateMachine_->TryUpdateState(Deferred);
  tellOutcome();
  // Comes after the outcome, so a listener may have begun something itself. BeginNext then finds a
  // busy state and leaves the queue for the next End.
  BeginNext();
}

void AppStore::BeginNext() {
  const auto state = stateMachine_->CurrentState();
  if (!firstPurchase_ && requests_.empty()) return;
  // The waiting work stays where it is: a successful Initialise comes back here through End, a
  // failed one reports to it.
  if (state == AppStoreState::Unknown) return Initialise();
  if (state != AppStoreState::Ready && state != AppStoreState::Deferred) return;
  if (firstPurchase_) return FetchAndStart(std::exchange(firstPurchase_, nullptr), "FetchAdditionalProducts");

  // Takes one request at a time. The End of its fetch calls BeginNext again, so three requests
  // become three fetches in a row. It leaves the queue before Fetch, because an answer within that
  // call would otherwise find it there again.
  const auto request = std::move(requests_.front());
  requests_.pop_front();
  Fetch(request.ProductIds, "FetchAdditionalProducts",
        [outcome = request.Outcome](const List<Ref<IAppStoreProduct>>& products,
                                    const Ref<IAppStoreError>& error) {
          if (error) {
            outcome->ReportFail(error);
          } else if (products) {
            outcome->Dispatch(products);
          } else {
            // No error and no list counts as a failure, whereas an empty list that isn't null
            // should be told apart from it by the list's own test.
            outcome->ReportFail(MakeFailure<Exception>("Empty set - IAppStoreProduct"));
          }
        });
}

Ref<Promise<List<Ref<IAppStoreProduct>>>> AppStore::RequestProducts(
    const std::vector<std::string>& productIds) {
  const auto outcome = MakeRef<Promise<List<Ref<IAppStoreProduct>>>>();
  // Attached before BeginNext, which can bring the answer within the call.
  outcome->Then(this, [this](const List<Ref<IAppStoreProduct>>&) { LogEvent("RequestProductsSucceed"); })
      ->Fail(this, &AppStore::LogException);
  requests_.push_back({productIds, outcome});
  BeginNext();
  return outcome;
}

// Unlike product requests, purchases don't queue. One may wait in firstPurchase_ for the
// initialisation it sets off; a second then finds Initializing and is refused by Start. From
// Deferred the fetch still runs, and the state machine decides afterwards in Start. An unset id
// throws, so no promise is made for it.
Ref<Promise<Ref<IPaymentCreatedData>>> AppStore::BuyProduct(const Text& productId, const Text&) {
  if (!productId) throw ArgumentException("productId");
  const auto purchase = MakeRef<Purchase>(*productId);
  switch (stateMachine_->CurrentState()) {
    case AppStoreState::Unknown:
      firstPurchase_ = purchase;
      BeginNext();
      break;
    case AppStoreState::Ready:
    case AppStoreState::Deferred:
      FetchAndStart(purchase, "BuyProductFetchAdditionalProducts");
      break;
    default:
      Start(purchase);  // which is refused
  }
  return purchase;
}

void AppStore::Fetch(const std::vector<std::string>& productIds, const std::string& eventName,
                     const IPurchasingClient::Fetched& tellOutcome) {
  const auto self = weak_from_this().lock();
  // Set before the client is called, since an answer within the call runs End, which reads the
  // state. The result isn't looked at because BuyProduct and BeginNext come here from Ready or
  // Deferred.
  stateMachine_->TryUpdateState(AppStoreState::Fetching);
  client_->Fetch(productIds,
                 {this,
                  [this, eventName, tellOutcome](const List<Ref<IAppStoreProduct>>& products,
                                                 const Ref<IAppStoreError>& error) {
                    End([&] {
                      if (error) {
                        LogEvent(eventName + "Failed", {{"reason", ReasonOf(error)}});
                      } else {
                        LogEvent(eventName + "Succeed");
                      }
                      tellOutcome(products, error);
                    });
                  }},
                 false);
}

// The platform's store tells a purchase with its product only if that is known.
void AppStore::FetchAndStart(const Ref<Purchase>& purchase, const std::string& eventName) {
  // An error alone stops the purchase; a fetch that finds no product still goes on to Start. That
  // runs inside End, ahead of BeginNext, so the purchase comes before waiting product requests.
  Fetch({purchase->ProductId}, eventName,
        {this, [this, purchase](const List<Ref<IAppStoreProduct>>&, const Ref<IAppStoreError>& error) {
           if (error) {
             purchase->ReportFail(error);
           } else {
             Start(purchase);
           }
         }});
}

void AppStore::Start(const Ref<Purchase>& purchase) {
  // Attached before the transition, so that a refusal is logged as well.
  purchase
      ->Then(this,
             [this, id = purchase->ProductId](const Ref<IPaymentCreatedData>&) {
               LogEvent("BuyProductSucceed", {{"productId", id}});
             })
      ->Fail(this, &AppStore::LogException);
  // The purchase travels with the state, and PurchaseMeantBy takes it from there. This has to
  // precede the client's Purchase, whose answer would otherwise find no purchase to belong to.
  if (!stateMachine_->TryUpdateState(AppStoreState::Purchasing, purchase)) {
    return purchase->ReportFail(Refusal("Purchasing", stateMachine_->CurrentState()));
  }
  Tell(PaymentStarted, purchase->ProductId);
  client_->Purchase(purchase->ProductId);
  LogEvent("BuyProductInitiatePurchase");
}

void AppStore::WhenPurchased(const Ref<IAppStoreProduct>& product,
                             const Ref<IAppStoreTransaction>& transaction, const Ref<IAppStoreError>& error) {
  const auto self = weak_from_this().lock();
  // Looked up first, while the state still tells which purchase is in flight. It is null for
  // orders that nobody here is waiting for.
  const auto purchase = PurchaseMeantBy(transaction);
  const auto payload = PurchasePayload(product, transaction);
  if (error) return Fail(purchase, product, error, payload);
  if (!transaction) {
    // An answer with neither error nor transaction gets an error made for it, so it ends like any
    // other failed purchase.
    const auto why = MakeRef<IAppStoreError>("The purchase has no transaction", ErrorType::Unknown, Text(), 0,
                                             ErrorContext::Bridge);
    return Fail(purchase, product, why, payload);
  }

  const auto& id = transaction->TransactionId;
  Log::Debug(this, "ProcessPurchase {0} - {1}", id, transaction->ProductId);
  LogEvent("ProcessPurchase", payload);
  // An id that was added and not yet removed goes no further, so an answer that comes twice isn't
  // sent to the backend twice.
  if (purchases_->Has(id)) return Log::Debug(this, "Attempting to add duplicate transaction id {0}", id);
  const auto paid = purchases_->Add(product, transaction);
  if (purchase) {
    Verify(purchase, paid);
  } else {
    HoldUnclaimed(paid);
  }
}

// The one in flight, unless the platform's store tells of another product: an old order, or one answer twice.
Ref<AppStore::Purchase> AppStore::PurchaseMeantBy(const Ref<IAppStoreTransaction>& transaction) const {
  // Once Verify has moved on to Delivering, the purchase has its transaction and further answers
  // aren't taken for it.
  if (stateMachine_->CurrentState() != AppStoreState::Purchasing) return nullptr;
  const auto purchase = dynamic_pointer_cast<Purchase>(stateMachine_->AsyncState());
  const auto productId = transaction ? transaction->ProductId.value_or("") : "";
  // Without a product id, as when an error brings no transaction, the answer is taken to mean the
  // purchase in flight. While "coins" is being bought, one for "gems" gives null and is held.
  return productId.empty() || productId == purchase->ProductId ? purchase : nullptr;
}

// While a paid purchase is verified, errors change nothing.
void AppStore::Fail(const Ref<Purchase>& purchase, const Ref<IAppStoreProduct>& product,
                    const Ref<IAppStoreError>& error, TextMap payload) {
  payload.Set("reason", ReasonOf(error));
  LogEvent("OnPurchaseFailed", payload);
  // The error belongs to no purchase in flight, so it is logged and the state is left to whatever
  // is running.
  if (!purchase) return;
  End([&] {
    purchase->ReportFail(error);
    if (!product) return;
    Tell(error->Type == ErrorType::UserCancelled ? PaymentCancelled : PaymentFailed, product->ProductId);
  });
}

void AppStore::Verify(const Ref<Purchase>& purchase, const Ref<OpenPurchase>& paid) {
  // From here the purchase is paid. Any failure of the verification, a refused receipt included,
  // leads to Defer and keeps the transaction.
  stateMachine_->TryUpdateState(AppStoreState::Delivering, purchase);
  PromiseOf([&] {
    // No metadata is known here, so ReceiptVerifier sends the store's product id and empty texts
    // for catalogue, offer and intent.
    return verifier_->VerifyTransaction(paid->Product, paid->Transaction, nullptr);
  })->Then(this, [=, this](const Ref<IPaymentCreatedData>& answer) {
      Deliver(purchase, paid, answer);
    })->Fail(this, [=, this](const Failure& why) { Defer(purchase, paid, why); });
}

void AppStore::Deliver(const Ref<Purchase>& purchase, const Ref<OpenPurchase>& paid,
                       const Ref<IPaymentCreatedData>& answer) {
  const auto self = weak_from_this().lock();
  const auto& id = paid->Transaction->TransactionId;
  Log::Debug(this, "Product delivered {0}. Closing {1}", purchase->ProductId, id);
  // Asked for only now that the backend has answered with a credit; finishing earlier would give
  // up the platform's record of an uncredited purchase.
  client_->Finish(id, {this, [this, paid](const Ref<IAppStoreError>& error) {
                         if (error) Log::Warn(this, "A credited purchase stays open: {0}", Failure(error));
                         // Removed even if closing failed, because the credit is given. Until this
                         // answer comes, a repeat of the same id is still caught in WhenPurchased.
                         purchases_->Remove(paid);
                       }});
  // Doesn't wait for Finish. The transaction was added but not put on hold, so it doesn't keep the
  // store in Deferred.
  End([&] {
    purchase->Dispatch(answer);
    Tell(PaymentComplete, purchase->ProductId);
  });
}

void AppStore::Defer(const Ref<Purchase>& purchase, const Ref<OpenPurchase>& paid, const Failure& why) {
  Log::Info(this, "Error {0} prevented verification. Enqueuing transaction and deferring", why->what());
  // Must come before End, which chooses between Ready and Deferred by what is held.
  purchases_->Hold(paid);
  End([&] {
    Tell(PaymentDeferred, purchase->ProductId);
    purchase->ReportFail(why);
  });
}

// The player has paid for it at another time, or another product is being bought now.
void AppStore::HoldUnclaimed(const Ref<OpenPurchase>& paid) {
  Log::Debug(this, "No outcome - autodeferred ProcessPurchase {0}", paid->Transaction->TransactionId);
  purchases_->Hold(paid);
  if (!paid->Product && paid->Transaction->ProductId) FetchProductOf(paid);
  // An idle store shows the held purchase at once. A busy one keeps its state, and its own End
  // finds the purchase and goes to Deferred.
  if (stateMachine_->CurrentState() == AppStoreState::Ready) {
    stateMachine_->TryUpdateState(AppStoreState::Deferred);
  }
  Tell(PaymentDeferred, paid->Transaction->ProductId);
}

void AppStore::FetchProductOf(const Ref<OpenPurchase>& paid) {
  const auto id = *paid->Transaction->ProductId;
  Log::Info(this, "Fetching Product id: {0} as no product metadata", id);
  // Goes to the client directly and not through Fetch, because it may run beside another operation
  // and must not touch the state.
  client_->Fetch(
      {id},
      {this,
       [this, id, paid](const List<Ref<IAppStoreProduct>>& products, const Ref<IAppStoreError>& error) {
         if (error) {
           Log::Warn(this, "Fetch Product fails product id: {0} error: {1}", id, Failure(error));
         } else if (!products || products->empty()) {
           Log::Warn(this, "Product is null when fetching product id: {0}", id);
         } else {
           // Fills in the shared record, so a later resumption can send price and currency. If the
           // fetch fails, the purchase stays held without them.
           paid->Product = products->front();
         }
       }},
      false);
}

Ref<Promise<Ref<IResumeResult>>> AppStore::Resume() {
  const auto self = weak_from_this().lock();
  const auto outcome = MakeRef<Promise<Ref<IResumeResult>>>();
  outcome->Then(this, [this](const Ref<IResumeResult>&) { LogEvent("ResumeSucceed"); })
      ->Fail(this, &AppStore::LogException);
  if (!stateMachine_->TryUpdateState(AppStoreState::Resuming)) {
    outcome->ReportFail(Refusal("Resume", stateMachine_->CurrentState()));
    return outcome;
  }
  // Counted before the run begins, as the run removes what it delivers.
  const auto open = static_cast<std::int32_t>(purchases_->Held().size());
  const auto run = MakeRef<VerifyDeferredPaymentPromise>(client_, verifier_, purchases_);
  run->Then(this, [this, outcome, open](const List<Ref<ITransaction>>& delivered, bool pending) {
    WhenResumed(outcome, open, delivered, pending);
  });
  // Stored before Verify, because WhenResumed takes the run from this field and may be called
  // before Verify returns.
  resumption_ = run;
  run->Verify();
  return outcome;
}

// Purchases that arrived meanwhile have no part in the numbers.
void AppStore::WhenResumed(const Ref<Promise<Ref<IResumeResult>>>& outcome, std::int32_t open,
                           const List<Ref<ITransaction>>& delivered, bool pending) {
  const auto self = weak_from_this().lock();
  const auto result = std::exchange(resumption_, nullptr);
  LogEvent("DeferredPaymentVerified", {{"pendingItemsExist", ToText(pending)}});
  const auto closed = static_cast<std::int32_t>(delivered->size());
  // With 3 open and 2 closed both events are told, each with 3, 2, 1. With 3 closed it is the
  // first alone, with none closed the second, and with nothing open neither.
  if (closed > 0) Tell(ResumptionCompleted, open, closed, open - closed);
  if (closed < open) Tell(ResumptionFailed, open, closed, open - closed);
  outcome->Dispatch(result);
  std::vector<Text> recovered;
  // One entry for each delivered transaction, so a product bought twice is named twice; the list
  // is told even when it's empty.
  for (const auto& transaction : *delivered) recovered.push_back(transaction->ProductId);
  Tell(PaymentRecovered, MakeList(std::move(recovered)));
  // Has nothing left to tell and settles the state: Ready if no purchase is held any more,
  // Deferred if some remain or have arrived meanwhile.
  End();
}

void AppStore::LogEvent(const std::string& name, const TextMap& payload) const {
  // The logger is optional, and without one the events are dropped.
  if (appStoreLogger_) Guarded([&] { appStoreLogger_->RecordEvent(name, payload); });
}

void AppStore::LogException(const Failure& exception) const {
  if (appStoreLogger_) Guarded([&] { appStoreLogger_->RecordException(exception); });
}

}  // namespace Veltro
