/*
 * Lets code that holds an IPaymentsService run unchanged in an app that sells nothing. Loading
 * succeeds, buying and resuming fail, and the state queries are constants that agree with this.
 * There are no fields, so no call depends on an earlier one.
 */
#pragma once

#include "app/payments/IPaymentsService.h"

namespace Veltro {

// The payments of an app without a shop: nothing is for sale, so no purchase waits to be finished.
class ClosedShop : public IPaymentsService {
 public:
  Ref<IStoreReader> StoreReader() const override;

  Ref<Promise<>> Initialize() override;
  // Initialize() returns a promise that is already fulfilled, so there is no time in between to
  // report.
  bool IsInitializing() const override { return false; }
  Ref<Promise<>> ReloadCatalogs(const Text& location, const std::vector<CatalogType>& types,
                                const List<std::string>& tags) override;
  Ref<Promise<>> LoadCatalog(const Ref<ICatalogData>& data, const Text& specialProductId,
                             const List<CatalogType>& types) override;

  Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IStoreProduct>& product) override;
  Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IProduct>& item, const Ref<ICatalog>& catalog,
                                                  const Ref<ICatalog>& upsaleCatalog,
                                                  const Text& offerId) override;

  Ref<Promise<Ref<IResumeResult>>> Resume() override;
  // Agrees with Resume(), which fails: a caller that asks here first won't run into that failure.
  bool IsResumptionRequired() const override { return false; }
};

}  // namespace Veltro
