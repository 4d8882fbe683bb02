#pragma once

#include <string>
#include <vector>

#include "app/payments/IResumeResult.h"
#include "app/payments/IStoreReader.h"
#include "core/promises/Promise.h"

namespace Veltro {

// Sells what the backend's catalogues offer, through the platform's store.
class IPaymentsService {
 public:
  virtual ~IPaymentsService() = default;

  virtual Ref<IStoreReader> StoreReader() const = 0;

  virtual Ref<Promise<>> Initialize() = 0;
  virtual bool IsInitializing() const = 0;

  // What isn't given doesn't narrow the choice.
  virtual Ref<Promise<>> ReloadCatalogs(const Text& location, const std::vector<CatalogType>& types,
                                        const List<std::string>& tags) = 0;
  virtual Ref<Promise<>> LoadCatalog(const Ref<ICatalogData>& data, const Text& specialProductId,
                                     const List<CatalogType>& types) = 0;

  virtual Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IStoreProduct>& product) = 0;
  // Of a catalogue that may not be loaded yet.
  virtual Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IProduct>& item,
                                                          const Ref<ICatalog>& catalog,
                                                          const Ref<ICatalog>& upsaleCatalog,
                                                          const Text& offerId) = 0;

  virtual Ref<Promise<Ref<IResumeResult>>> Resume() = 0;
  virtual bool IsResumptionRequired() const = 0;
};

}  // namespace Veltro
