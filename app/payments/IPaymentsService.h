#pragma once

#include "app/payments/IResumeResult.h"
#include "app/payments/IStoreReader.h"
#include "app/payments/PaymentResult.h"
#include "core/promises/Promise.h"

namespace Veltro {

// Sells what the backend's catalogues offer, through the platform's store.
class IPaymentsService {
 public:
  virtual ~IPaymentsService() = default;

  // After each purchase that the backend has credited: what it brought, and the ids of its product and offer.
  Event<Ref<IPaymentResult>> OnPurchasedProduct;
  Event<Text, Text> Purchased;
  // The product of one that was paid before and is credited now.
  Event<Text> PurchaseRecovered;
  Event<bool> ResumptionRequiredChanged;

  virtual Ref<IStoreReader> StoreReader() const = 0;

  // Loads the default catalogue, once.
  virtual Ref<Promise<>> Initialize() = 0;
  virtual bool IsInitializing() const = 0;

  // What isn't given doesn't narrow the choice.
  virtual Ref<Promise<>> ReloadCatalog(const Text& location, const Text& type) = 0;
  virtual Ref<Promise<>> ReloadCatalogs(const Text& location, const std::vector<CatalogType>& types,
                                        const List<std::string>& tags) = 0;
  virtual Ref<Promise<>> LoadCatalog(const Ref<ICatalogData>& data, const Text& specialProductId,
                                     const List<CatalogType>& types) = 0;

  // One at a time. The payment can be none although all went well.
  virtual Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IStoreProduct>& product) = 0;
  virtual Ref<Promise<Ref<IPaymentResult>>> PurchaseProduct(const Ref<IStoreProduct>& product) = 0;
  // Of a catalogue that may not be loaded yet.
  virtual Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IProduct>& item,
                                                          const Ref<ICatalog>& catalog,
                                                          const Ref<ICatalog>& upsaleCatalog,
                                                          const Text& offerId) = 0;
  virtual Ref<Promise<Ref<IPaymentResult>>> PurchaseProduct(const Ref<IProduct>& item,
                                                            const Ref<ICatalog>& catalog,
                                                            const Ref<ICatalog>& upsaleCatalog,
                                                            const Text& offerId) = 0;

  // Has the backend credit what is paid and waits for it.
  virtual Ref<Promise<Ref<IResumeResult>>> Resume() = 0;
  virtual bool IsResumptionRequired() const = 0;

  // From then on a script takes the place of the platform's store.
  virtual void TurnDebugScriptableOn() = 0;
  virtual bool IsDebugScriptable() const = 0;
};

}  // namespace Veltro
