#pragma once

#include <vector>

#include "contracts/store/Catalog.h"
#include "contracts/store/Payments.h"
#include "core/promises/Promise.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

class IResumeResult;
class IStoreProduct;

// The player's coins, and how they are bought. What is shown goes ahead of the server: a round takes its
// wager when it starts, and pays when the player has seen how it ended.
class IWalletModel : public virtual IModel {
 public:
  virtual IBindableProperty<std::int64_t>& ServerBalance() = 0;
  virtual IBindableProperty<std::int64_t>& DisplayBalance() = 0;
  virtual void SynchronizeDisplayBalance() = 0;  // with what the server says, when no round runs
  virtual void DecrementDisplayBalance(std::int64_t amount) = 0;  // a round begins, and takes its wager
  virtual void IncrementDisplayBalance(std::int64_t amount) = 0;
  // For whoever brings coins, once the server has added them. In a round its balance may tell how that ends:
  // so the amount is added to what is shown, or waits for the round's end if it isn't known.
  virtual void ShowNewCoins(std::int64_t amount = 0) = 0;

  virtual Ref<Promise<>> InitializeWallet() = 0;
  virtual bool IsInitializing() const = 0;

  // What is for sale. The special product, if any, must be in the platform's store too.
  virtual Ref<Promise<>> LoadCatalog(const Ref<ICatalogData>& catalog, const Text& specialProductId) = 0;
  virtual Ref<Promise<>> ReloadCatalog(CatalogType catalogType) = 0;
  virtual Ref<Promise<>> ReloadCatalogs(const std::vector<CatalogType>& catalogTypes) = 0;
  virtual std::vector<Ref<IStoreProduct>> GetCatalogProducts(CatalogType catalogType) const = 0;

  // True when the product can be bought now. One that can't is still handed out.
  virtual bool TryGetProduct(const Text& productId, const Text& catalogId,
                             Ref<IStoreProduct>& product) const = 0;
  virtual bool TryGetUpsaleProduct(const Text& productId, Ref<IStoreProduct>& product) const = 0;

  virtual Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IStoreProduct>& product) = 0;
  virtual Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IProduct>& product,
                                                          const Ref<ICatalog>& generalCatalog,
                                                          const Ref<ICatalog>& upsaleCatalog,
                                                          const Text& offerId) = 0;
  virtual bool IsPurchasing() const = 0;  // or resuming

  virtual Ref<Promise<Ref<IResumeResult>>> Resume() = 0;  // purchases that wait to be finished
  virtual bool IsResumptionRequired() const = 0;
  virtual bool ResumptionHasBeenAttemptedRecently() const = 0;
  virtual void SetResumptionHasBeenAttemptedRecently(bool attempted) = 0;

  virtual List<Ref<IUpsaleWheelMultiplier>> UpsaleWheelMultipliers() const = 0;  // none before the first
  // Throws a FormatException for what is no number.
  virtual Ref<IUpsaleWheelMultiplier> GetUpsaleWheelMultiplierById(const Text& multiplierId) const = 0;
};

}  // namespace Veltro
