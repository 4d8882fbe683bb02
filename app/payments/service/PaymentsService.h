#pragma once

#include "app/payments/IPaymentsService.h"
#include "app/payments/service/Ledger.h"
#include "app/payments/store/IAppStore.h"
#include "app/payments/store/ProductStore.h"
#include "contracts/store/Intents.h"
#include "lumen/scene/Handle.h"

namespace Veltro {

class IAnalyticsEventService;
class IDataRouterService;
class IEbrixService;
class IIntentsApi;

// Runs each purchase from the backend's leave to its credit. What is paid stands in the ledger until the
// backend has credited it, so that it can still be told what was bought.
class PaymentsService final : public Tracked,
                              public IPaymentsService,
                              public IReceiptVerifier,
                              public std::enable_shared_from_this<PaymentsService> {
 public:
  // Makes the platform's store, which has its receipts verified here.
  using MakeStore = std::function<Ref<IAppStore>(const Lumen::Handle<IReceiptVerifier>&)>;

  PaymentsService(Ref<IEbrixService> ebrix, Ref<IDataRouterService> router,
                  Ref<IAnalyticsEventService> analytics, Ref<IFileManager> files, Ref<IIntentsApi> intents,
                  Ref<IReceiptVerifier> verifier, const MakeStore& makeStore);

  Text ApiToken;  // of the player, for the intents

  Ref<IStoreReader> StoreReader() const override { return products_; }

  Ref<Promise<>> Initialize() override;
  bool IsInitializing() const override {
    return initialisation_ && initialisation_->State() == PromiseState::Pending;
  }
  Ref<Promise<>> ReloadCatalog(const Text& location, const Text& type) override;
  Ref<Promise<>> ReloadCatalogs(const Text& location, const std::vector<CatalogType>& types,
                                const List<std::string>& tags) override;
  Ref<Promise<>> LoadCatalog(const Ref<ICatalogData>& data, const Text& specialProductId,
                             const List<CatalogType>& types) override;

  Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IStoreProduct>& product) override;
  Ref<Promise<Ref<IPaymentResult>>> PurchaseProduct(const Ref<IStoreProduct>& product) override;
  Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IProduct>& item, const Ref<ICatalog>& catalog,
                                                  const Ref<ICatalog>& upsaleCatalog,
                                                  const Text& offerId) override;
  Ref<Promise<Ref<IPaymentResult>>> PurchaseProduct(const Ref<IProduct>& item, const Ref<ICatalog>& catalog,
                                                    const Ref<ICatalog>& upsaleCatalog,
                                                    const Text& offerId) override;

  Ref<Promise<Ref<IResumeResult>>> Resume() override;
  bool IsResumptionRequired() const override { return store_->HasPendingPurchases(); }
  void TurnDebugScriptableOn() override;
  bool IsDebugScriptable() const override { return store_ != platformStore_; }
  // After which a purchase that nobody has resumed is forgotten; by default 7 days.
  void SetInactivePurchaseLifespan(std::optional<TimeSpan> lifespan);

  Ref<Promise<Ref<IPaymentCreatedData>>> VerifyTransaction(const Ref<IAppStoreProduct>& product,
                                                           const Ref<IAppStoreTransaction>& transaction,
                                                           const Ref<IProductMetadata>& metadata) override;
  Ref<Promise<Ref<IPaymentsConsumedData>>> VerifyResumedTransaction(
      const Ref<IAppStoreProduct>& product, const Ref<IAppStoreTransaction>& transaction,
      const Ref<IProductMetadata>& metadata) override;

 private:
  using Sale = Promise<Ref<IPaymentTransaction>, Ref<IPaymentResult>>;
  struct Order;

  Ref<Promise<>> TakeCatalogs(const Ref<Promise<Ref<ICatalogData>>>& answer, const List<CatalogType>& types);
  void TakePrices(const List<Ref<IAppStoreProduct>>& products);
  void FailInitialisation(const Failure& why);

  Ref<Sale> Sell(const Ref<IStoreProduct>& product);
  Ref<Sale> Sell(const Ref<IProduct>& item, const Ref<ICatalog>& catalog, const Ref<ICatalog>& upsaleCatalog,
                 const Text& offerId);
  Ref<Promise<Ref<IRegisterIntentResponse>>> RegisterIntent(const Ref<IStoreProduct>& product);
  void WithdrawIntent(const Ref<Order>& order, IncompletePurchaseReason reason);
  Ref<Order> OpenOrder() const;
  Failure WhyNotNow() const;  // none if a purchase can begin
  Ref<Promise<Ref<IPaymentCreatedData>>> Place(const Ref<Order>& order);
  void Complete(const Ref<Order>& order, const Ref<IPaymentCreatedData>& answer);
  void Fail(const Ref<Order>& order, const Failure& why);
  List<Ref<Purchasables::IUpsaleOffer>> TakeOffers(const Text& productId,
                                                   const List<Ref<DataContracts::IUpsaleOffer>>& offers);

  void Report(const char* event, const char* itemType, const Text& itemId) const;

  const Ref<IEbrixService> ebrix_;
  const Ref<IDataRouterService> router_;
  const Ref<IAnalyticsEventService> analytics_;
  const Ref<IIntentsApi> intents_;
  const Ref<IReceiptVerifier> verifier_;
  const Ref<ProductStore> products_ = MakeRef<ProductStore>();
  Ledger ledger_;
  const Ref<IAppStore> platformStore_;
  Ref<IAppStore> store_ = platformStore_;  // which is asked

  Ref<Promise<>> initialisation_;  // none until it is begun, and after it has failed
  Ref<Order> order_;               // the latest
  Ref<Order> placed_;              // the latest that the platform's store was asked for, and may have sold
};

}  // namespace Veltro
