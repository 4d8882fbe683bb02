/*
 * Takes a purchase from the catalogue to the credited payment. Catalogue data from the backend
 * goes into the product store, and the app store adds the prices. A sale then registers an intent,
 * asks the store to buy and, when the store comes back with a transaction, writes it to the ledger
 * before the receipt goes to the verifier. The ledger entry is deleted once the purchase is
 * credited, at once or in a later Resume. The state of a sale lives in one Order, which order_ and
 * placed_ point to; while its outcome is pending, a further sale is refused.
 */
#include "app/payments/service/PaymentsService.h"

#include <algorithm>

#include "app/payments/service/Bind.h"
#include "app/payments/service/IntentsApi.h"
#include "app/payments/store/AppStoreFake.h"
#include "app/payments/store/Tell.h"
#include "backend/api/IAnalyticsEventService.h"
#include "backend/api/IEbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/FirstSessions.h"
#include "contracts/configuration/ABTestExtensions.h"

namespace Veltro {

// One purchase, as the ledger will know it. Its product may change meanwhile: a campaign can offer it, too.
struct PaymentsService::Order {
  // Filled in steps: Sell sets the product, the answer to RegisterIntent the intent id, and
  // VerifyTransaction the transaction id and the time.
  LedgerEntry Entry;
  // OpenOrder looks at the state of this promise, so it has to be settled on success and on
  // failure, or no further sale could begin.
  const Ref<Sale> Outcome = MakeRef<Sale>();
};

namespace {

constexpr const char* LedgerFile = "PaymentsLedger";
const TimeSpan DefaultLifespan = TimeSpan::FromDays(7);

std::string CauseOf(const Failure& failure) {
  const auto ours = dynamic_pointer_cast<const Exception>(failure);
  // Goes one level deep into an exception of ours, so that analytics get the cause and not the
  // wrapper.
  return ours && ours->Inner() ? ours->Inner()->what() : failure->what();
}

// What the backend is told of a purchase; none without an entry.
Ref<IProductMetadata> MetadataOf(const std::optional<LedgerEntry>& entry) {
  if (!entry) return nullptr;
  return MakeRef<IProductMetadata>(
      ProductMetadata{entry->CatalogId, entry->OfferId, entry->ProductId, entry->IntentId});
}

auto Refused(const Failure& why) {
  return PromiseFactory::CreateFailedPromise<Ref<IPaymentTransaction>, Ref<IPaymentResult>>(why);
}

// A sale ends with two values, the payment and the result. Purchase passes on the one through this
// function, PurchaseProduct the other through ResultOf.
Ref<IPaymentTransaction> PaymentOf(const Ref<IPaymentTransaction>& payment, const Ref<IPaymentResult>&) {
  return payment;
}
Ref<IPaymentResult> ResultOf(const Ref<IPaymentTransaction>&, const Ref<IPaymentResult>& result) {
  return result;
}

}  // namespace

PaymentsService::PaymentsService(Ref<IEbrixService> ebrix, Ref<IDataRouterService> router,
                                 Ref<IAnalyticsEventService> analytics, Ref<IFileManager> files,
                                 Ref<IIntentsApi> intents, Ref<IReceiptVerifier> verifier,
                                 const MakeStore& makeStore)
    : ebrix_(std::move(ebrix)),
      router_(std::move(router)),
      analytics_(std::move(analytics)),
      intents_(std::move(intents)),
      verifier_(std::move(verifier)),
      ledger_(std::move(files), LedgerFile, DefaultLifespan),
      platformStore_(makeStore(this)) {
  // Marks the order that the store has taken over. From here on the store's cancel and failure
  // events withdraw the intent, with the right reason, and Fail leaves it alone so that it isn't
  // withdrawn twice.
  store_->PaymentStarted.Add(this, [this](const Text&) { placed_ = OpenOrder(); });
  const auto withdrawFor = [this](IncompletePurchaseReason reason) {
    return [this, reason](const Text&) { WithdrawIntent(placed_, reason); };
  };
  store_->PaymentCancelled.Add(this, withdrawFor(IncompletePurchaseReason::Cancelled));
  store_->PaymentFailed.Add(this, withdrawFor(IncompletePurchaseReason::Failed));
  store_->PaymentRecovered.Add(this, [this](const List<Text>& productIds) {
    for (const Text& id : *productIds) Tell(PurchaseRecovered, id);
  });
  store_->DeferredPurchasesChanged.Add(this, [this](bool isRequired) {
    Log::Debug(this, "DeferredPurchasesChanged changed: {0}", isRequired);
    Tell(ResumptionRequiredChanged, isRequired);
  });
  const auto tellCurrency = [this] {
    ebrix_->SendMobilePayload(TextMap::Of({{"currency", products_->CurrencyCode()}}));
  };
  products_->CurrencyCodeUpdated.Add(this, tellCurrency);
  router_->Subscribe<IInitData>(
      this, [this, tellCurrency, isFirst = FirstSessions()](const auto& session) mutable {
        // isFirst is asked before the currency is compared, so it sees the sessions in the usual
        // currency as well.
        if (isFirst(session) && products_->CurrencyCode() != ProductStore::UsualCurrency) tellCurrency();
      });
  router_->Subscribe<Sequence<IAbTest>>(this, [this](const List<Ref<IAbTest>>& tests) {
    const auto test = ABTestExtensions::Get(tests, "veltro_ledger_time_period");
    // Unless the test is enabled, the lifespan goes back to the default of seven days. An enabled
    // test leaves a lifespan that was set before.
    if (!test || test->Value != "enabled") SetInactivePurchaseLifespan({});
  });
}

// The ledger compares ages just once, when it first manages to read its file, so a lifespan that
// is set after that drops nothing more.
void PaymentsService::SetInactivePurchaseLifespan(std::optional<TimeSpan> lifespan) {
  ledger_.SetInactivePurchaseLifespan(lifespan.value_or(DefaultLifespan));
}

void PaymentsService::TurnDebugScriptableOn() {
  if (IsDebugScriptable()) return;
  // The new store gets a single handler. Its start of a payment isn't heard, so placed_ doesn't
  // follow its orders and Fail withdraws their intents itself.
  store_ = MakeRef<AppStoreFake>(router_);
  store_->DeferredPurchasesChanged.Add(
      this, [this](bool isRequired) { Tell(ResumptionRequiredChanged, isRequired); });
}

void PaymentsService::Report(const char* event, const char* itemType, const Text& itemId) const {
  Guarded([&] { analytics_->SendAnalyticsEvent(event, itemType, itemId); });
}

// Catalogues

Ref<Promise<>> PaymentsService::Initialize() {
  Log::Debug(this, "Initialize");
  // Calls share one promise, running or finished. After a failure FailInitialisation has cleared
  // it, and the next call loads again.
  if (initialisation_) return initialisation_;
  // Kept in a local in case the load fails before the return, which clears initialisation_.
  const auto begun = initialisation_ = MakeRef<Promise<>>();
  ReloadCatalog({}, {});
  return begun;
}

Ref<Promise<>> PaymentsService::ReloadCatalog(const Text& location, const Text& type) {
  const auto known = type ? CatalogTypeFactory::Create(type) : CatalogType::Unknown;
  return TakeCatalogs(ebrix_->LoadCatalog(location, type), MakeList<CatalogType>({known}));
}

Ref<Promise<>> PaymentsService::ReloadCatalogs(const Text& location, const std::vector<CatalogType>& types,
                                               const List<std::string>& tags) {
  return TakeCatalogs(ebrix_->LoadCatalogs(location, types, tags), MakeList(types));
}

Ref<Promise<>> PaymentsService::TakeCatalogs(const Ref<Promise<Ref<ICatalogData>>>& answer,
                                             const List<CatalogType>& types) {
  answer->Fail(this, [this](const Failure& why) {
    Report("catalogue_open_failed_kvn", "error_message", CauseOf(why));
    if (IsInitializing()) FailInitialisation(why);
  });
  return Payments::Bind(answer, [self = Lumen::Handle(this), types](const Ref<ICatalogData>& data) {
    return self->LoadCatalog(data, {}, types);
  });
}

Ref<Promise<>> PaymentsService::LoadCatalog(const Ref<ICatalogData>& data, const Text& specialProductId,
                                            const List<CatalogType>& types) {
  // A sale can load a catalogue before Initialize was called. A later Initialize then finds this
  // promise and doesn't load again.
  if (!initialisation_) initialisation_ = MakeRef<Promise<>>();
  Guarded([&] { products_->UpdateStore(data, types); });
  const auto ids = products_->StoreProductsIds();
  const auto prices = store_->RequestProducts(ids);
  prices->Fail(this, [this](const Failure& why) {
    Report("catalogue_open_failed_store", "error_message", CauseOf(why));
    FailInitialisation(why);
  });
  // The number of ids is kept from the time of the request, since another load can change the
  // product store before the answer comes.
  return Following<>(prices, [self = Lumen::Handle(this), specialProductId,
                              count = ids.size()](const List<Ref<IAppStoreProduct>>& found) {
    self->TakePrices(found);
    // Comes before the check for missing products: an incomplete answer fails this load, but not
    // the initialisation.
    if (const auto initialisation = self->initialisation_) initialisation->Dispatch();
    // A sale needs just its own product. With 10 ids requested and 9 found it goes on if its id is
    // among the 9, while a reload fails with MissingProduct.
    const bool hasSpecial =
        specialProductId &&
        std::ranges::find(*found, specialProductId, &AppStoreProduct::ProductId) != found->end();
    if (!hasSpecial && found->size() != count) {
      throw PaymentException(Payments::PaymentError::MissingProduct, "Missing product");
    }
  });
}

void PaymentsService::TakePrices(const List<Ref<IAppStoreProduct>>& products) {
  for (const auto& product : *products) Guarded([&] { products_->UpdateLocalizationForProduct(*product); });
}

void PaymentsService::FailInitialisation(const Failure& why) {
  // Cleared before it is failed, so a handler that calls Initialize again gets a new promise.
  if (const auto failed = std::exchange(initialisation_, nullptr)) failed->ReportFail(why);
}

// Purchases

Ref<Promise<Ref<IPaymentTransaction>>> PaymentsService::Purchase(const Ref<IStoreProduct>& product) {
  return Following<Ref<IPaymentTransaction>>(Sell(product), PaymentOf);
}
Ref<Promise<Ref<IPaymentResult>>> PaymentsService::PurchaseProduct(const Ref<IStoreProduct>& product) {
  return Following<Ref<IPaymentResult>>(Sell(product), ResultOf);
}
Ref<Promise<Ref<IPaymentTransaction>>> PaymentsService::Purchase(const Ref<IProduct>& item,
                                                                 const Ref<ICatalog>& catalog,
                                                                 const Ref<ICatalog>& upsaleCatalog,
                                                                 const Text& offerId) {
  return Following<Ref<IPaymentTransaction>>(Sell(item, catalog, upsaleCatalog, offerId), PaymentOf);
}
Ref<Promise<Ref<IPaymentResult>>> PaymentsService::PurchaseProduct(const Ref<IProduct>& item,
                                                                   const Ref<ICatalog>& catalog,
                                                                   const Ref<ICatalog>& upsaleCatalog,
                                                                   const Text& offerId) {
  return Following<Ref<IPaymentResult>>(Sell(item, catalog, upsaleCatalog, offerId), ResultOf);
}

Ref<PaymentsService::Sale> PaymentsService::Sell(const Ref<IProduct>& item, const Ref<ICatalog>& catalog,
                                                 const Ref<ICatalog>& upsaleCatalog, const Text& offerId) {
  if (const auto why = WhyNotNow()) return Refused(why);  // or it would begin when the other one ends
  const Text id = item->StoreProductId ? item->StoreProductId : item->ProductId;
  const auto data = MakeRef<CatalogData>();
  data->Catalog = catalog;
  data->UpsaleCatalog = upsaleCatalog;
  const auto loaded = LoadCatalog(data, id, nullptr);
  loaded->Fail(this, [this, id](const Failure&) { Report("payment_failed", "product", id); });
  return Payments::Bind(loaded, [self = Lumen::Handle(this), id, catalog, offerId] {
    // The catalogue that the caller named goes first, before the search by id alone.
    auto product = self->products_->GetProductWithStoreAndCatalogId(id, catalog->CatalogId);
    if (!product) product = self->products_->GetProduct(id);
    if (!product) {
      self->Report("catalogue_open_failed_kvn", "product not available", id);
      throw Exception("Product not exist");
    }
    // Has to precede Sell, which copies the offer id into the order.
    product->SetOfferId(offerId);
    return self->Sell(product);
  });
}

Ref<PaymentsService::Sale> PaymentsService::Sell(const Ref<IStoreProduct>& product) {
  if (!product->IsProductAvailable()) {
    Report("payment_failed", "product", product->ProductId);
    return Refused(MakeFailure<ArgumentException>(
        Format("Product is not available to buy, productId: {0}", product->ProductId)));
  }
  // Asked again for a sale that had to load its catalogue, as another could have begun meanwhile.
  if (const auto why = WhyNotNow()) return Refused(why);
  // From this line on OpenOrder finds the order, so a sale that starts while the intent is being
  // registered is refused.
  const auto order = order_ = MakeRef<Order>(LedgerEntry{.ProductId = product->ProductId,
                                                         .StoreProductId = product->StoreProductId,
                                                         .OfferId = product->OfferId(),
                                                         .CatalogId = product->CatalogId});
  // The intent comes first, because its id has to be in the order when the store asks for
  // verification. A failure of either step ends in Fail.
  Payments::Bind(RegisterIntent(product), [self = Lumen::Handle(this),
                                           order](const Ref<IRegisterIntentResponse>& intent) {
    order->Entry.IntentId = intent->IntentId;
    return self->Place(order);
  })->Then(this, [this, order](const Ref<IPaymentCreatedData>& answer) {
      Complete(order, answer);
    })->Fail(this, [this, order](const Failure& why) { Fail(order, why); });
  return order->Outcome;
}

Ref<PaymentsService::Order> PaymentsService::OpenOrder() const {
  // order_ isn't reset after a sale. A settled order counts as none.
  return order_ && order_->Outcome->State() == PromiseState::Pending ? order_ : nullptr;
}

// The store would refuse it too, but the backend could take its intent for that of the order that is held.
Failure PaymentsService::WhyNotNow() const {
  const bool isBusy = !!OpenOrder();
  if (!isBusy && !store_->HasPendingPurchases()) return nullptr;
  return MakeFailure<InvalidOperationException>(
      Format("Cannot transition to Purchasing state from: {0}", isBusy ? "Purchasing" : "Deferred"));
}

Ref<Promise<Ref<IRegisterIntentResponse>>> PaymentsService::RegisterIntent(
    const Ref<IStoreProduct>& product) {
  Ref<Promise<Ref<IRegisterIntentResponse>>> answer;
  // An upsale offer is named to the backend by its set pack id, in place of product, catalogue and
  // offer.
  if (const auto offer = dynamic_pointer_cast<Purchasables::IUpsaleOffer>(product)) {
    const auto intent = MakeRef<UpsaleIntentMetadata>();
    intent->StoreProductId = offer->StoreProductId;
    intent->UpsaleSetPackId = offer->UpsaleSetPackId;
    answer = intents_->PurchaseIntentUpsalePost(intent, ApiToken);
  } else {
    const auto intent = MakeRef<IntentMetadata>();
    intent->StoreProductId = product->StoreProductId;
    intent->ProductId = product->ProductId;
    intent->CatalogId = product->CatalogId;
    intent->OfferId = product->OfferId();
    answer = intents_->RegisterPurchaseIntent(intent, ApiToken);
  }
  // A second promise lets the failure be passed on as another one, a PaymentException that holds
  // the original inside.
  const auto outcome = MakeRef<Promise<Ref<IRegisterIntentResponse>>>();
  answer->Then([outcome](const Ref<IRegisterIntentResponse>& intent) { outcome->Dispatch(intent); })
      ->Fail([outcome](const Failure& why) {
        Log::Warn("PaymentsService", "RegisterPurchaseIntent failed exception message {0}", why->what());
        outcome->ReportFail(MakeFailure<PaymentException>(Payments::PaymentError::UnknownError,
                                                          "The purchase can't be registered", why));
      });
  return outcome;
}

Ref<Promise<Ref<IPaymentCreatedData>>> PaymentsService::Place(const Ref<Order>& order) {
  const auto self = weak_from_this().lock();
  return store_->BuyProduct(order->Entry.StoreProductId, order->Entry.ProductId)
      ->Then(this,
             [this, order](const Ref<IPaymentCreatedData>&) {
               // VerifyTransaction has set this id and made the entry during BuyProduct. After a
               // failure the entry stays, so that a paid purchase can be resumed with its intent.
               ledger_.Delete({.TransactionId = order->Entry.TransactionId});
             })
      ->Fail(this, [this](const Failure& why) {
        const bool isPaid = !!dynamic_pointer_cast<const PaymentVerificationException>(why);
        Log::Warn(this, "BuyProduct failed {0}exception message {1}", isPaid ? "payment verification " : "",
                  why->what());
      });
}

void PaymentsService::Complete(const Ref<Order>& order, const Ref<IPaymentCreatedData>& answer) {
  // Handlers of the outcome may let go of the last owner of this service, and the events after it
  // still need the object.
  const auto self = weak_from_this().lock();
  const auto result = MakeRef<PaymentResult>();
  result->ProductId = order->Entry.ProductId;
  if (answer->Payment) result->Awards = answer->Payment->Awards;
  if (answer->UpsalePayment) result->UpsaleAwards = answer->UpsalePayment->AwardsInfo;
  Guarded([&] { result->UpsaleOffers = TakeOffers(result->ProductId, answer->UpsaleOffers); });
  order->Outcome->Dispatch(answer->Payment, result);
  // The order is settled by now, so a handler of these events that starts the next sale isn't
  // refused because of this one.
  Tell(OnPurchasedProduct, result);
  Tell(Purchased, order->Entry.ProductId, order->Entry.OfferId);
}

// Their prices come later.
List<Ref<Purchasables::IUpsaleOffer>> PaymentsService::TakeOffers(
    const Text& productId, const List<Ref<DataContracts::IUpsaleOffer>>& offers) {
  if (!offers || offers->empty()) return nullptr;
  products_->UpdateUpsale(productId, offers);
  // Read back after the update: the caller gets the offers as the product store keeps them, not
  // those of the answer.
  const auto product = products_->GetProduct(productId);
  if (!product) return nullptr;
  std::vector<std::string> ids;
  for (const auto& offer : *product->UpsaleOffers) ids.push_back(offer->StoreProductId.value());
  store_->RequestProducts(ids)->Then(this, &PaymentsService::TakePrices);
  return product->UpsaleOffers;
}

// An intent that stays open could be taken for that of an older order, which is paid and not in the ledger.
void PaymentsService::Fail(const Ref<Order>& order, const Failure& why) {
  const auto self = weak_from_this().lock();
  // If the store has taken the order over, its own events withdraw the intent, and without an
  // intent id there is nothing to withdraw. The request goes out before the caller is told, who
  // may start another purchase at once.
  if (placed_ != order && order->Entry.IntentId) WithdrawIntent(order, IncompletePurchaseReason::Failed);
  order->Outcome->ReportFail(why);
}

void PaymentsService::WithdrawIntent(const Ref<Order>& order, IncompletePurchaseReason reason) {
  const Text& id = order->Entry.IntentId;
  // The handler takes a copy of the id, as it can run after the order is gone. A failure is logged
  // and doesn't change the outcome of the sale.
  intents_->RemovePurchaseIntent(ApiToken, id, reason)->Fail(this, [this, id](const Failure& why) {
    Log::Warn(this, "RemovePurchaseIntent failed IntentId: {0} Exception message: {1}", id, why->what());
  });
}

// Paid purchases

Ref<Promise<Ref<IPaymentCreatedData>>> PaymentsService::VerifyTransaction(
    const Ref<IAppStoreProduct>& product, const Ref<IAppStoreTransaction>& transaction,
    const Ref<IProductMetadata>& metadata) {
  const auto order = OpenOrder();
  if (!order && !metadata) {
    const std::string why =
        Format("Attempt to verify a purchase without a product, transaction id {0}, product id {1}",
               transaction->TransactionId, transaction->ProductId);
    Log::Warn(this, "{0}", why);
    return PromiseFactory::CreateFailedPromise<Ref<IPaymentCreatedData>>(why);
  }
  if (order) {
    // Written to the ledger before the receipt is verified, so that the paid purchase is still
    // known if the app ends or the verification fails. The time is set anew, since the order can
    // have been open for long.
    order->Entry.TransactionId = transaction->TransactionId;
    order->Entry.UpdatedAt = Clock::Current().UtcNow();
    ledger_.Create(order->Entry);
  }
  // Metadata of the caller goes first. If there is none, the check above has made sure of an
  // order.
  return verifier_->VerifyTransaction(product, transaction, metadata ? metadata : MetadataOf(order->Entry));
}

Ref<Promise<Ref<IPaymentsConsumedData>>> PaymentsService::VerifyResumedTransaction(
    const Ref<IAppStoreProduct>& product, const Ref<IAppStoreTransaction>& transaction,
    const Ref<IProductMetadata>& metadata) {
  // Here the ledger stands in for the order, which is gone after a restart. For a transaction it
  // doesn't know, the verifier gets null.
  return verifier_->VerifyResumedTransaction(
      product, transaction, metadata ? metadata : MetadataOf(ledger_.Read(transaction->TransactionId)));
}

Ref<Promise<Ref<IResumeResult>>> PaymentsService::Resume() {
  return store_->Resume()->Then(this, [this](const Ref<IResumeResult>& result) {
    // Held in a local, since the loop runs over the list it points to. Purchases that weren't
    // delivered keep their entries for a later Resume.
    const auto credited = result->DeliveredReceipts();
    for (const auto& transaction : *credited) ledger_.Delete({.TransactionId = transaction->TransactionId});
  });
}

}  // namespace Veltro
