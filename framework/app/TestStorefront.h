/*
 * Stands in for the selling half of IWalletModel. Loading is fulfilled at once, lookups find
 * nothing, and buying or resuming gives a failed promise, so code under test gets an answer
 * without a store. The base is virtual, so that a test wallet can take the rest from another class
 * and still have one IWalletModel.
 */
#pragma once

#include "app/economy/IWalletModel.h"
#include "core/promises/PromiseFactory.h"

namespace Veltro {

// The side of a wallet where nothing is for sale, for tests.
class TestStorefront : public virtual IWalletModel {
 public:
  // The amount is ignored: the display is synchronized as a whole.
  void ShowNewCoins(std::int64_t) override { SynchronizeDisplayBalance(); }  // no round is played

  // LoadCatalog and both reloads go through this virtual method, so overriding it changes what all
  // four return.
  Ref<Promise<>> InitializeWallet() override { return PromiseFactory::CreateFulfilledPromise(); }
  bool IsInitializing() const override { return false; }
  Ref<Promise<>> LoadCatalog(const Ref<ICatalogData>&, const Text&) override { return InitializeWallet(); }
  Ref<Promise<>> ReloadCatalog(CatalogType) override { return InitializeWallet(); }
  Ref<Promise<>> ReloadCatalogs(const std::vector<CatalogType>&) override { return InitializeWallet(); }
  std::vector<Ref<IStoreProduct>> GetCatalogProducts(CatalogType) const override { return {}; }
  // The last argument is left untouched, so callers must look at the result first.
  bool TryGetProduct(const Text&, const Text&, Ref<IStoreProduct>&) const override { return false; }
  bool TryGetUpsaleProduct(const Text&, Ref<IStoreProduct>&) const override { return false; }

  Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IStoreProduct>&) override {
    return PromiseFactory::CreateFailedPromise<Ref<IPaymentTransaction>>("Nothing is for sale");
  }
  Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IProduct>&, const Ref<ICatalog>&,
                                                  const Ref<ICatalog>&, const Text&) override {
    // Picks the overload with one argument. A subclass that overrides that one gets these calls
    // too, with a null product.
    return Purchase(nullptr);
  }
  bool IsPurchasing() const override { return false; }
  Ref<Promise<Ref<IResumeResult>>> Resume() override {
    return PromiseFactory::CreateFailedPromise<Ref<IResumeResult>>("Nothing waits");
  }
  bool IsResumptionRequired() const override { return false; }
  bool ResumptionHasBeenAttemptedRecently() const override { return false; }
  void SetResumptionHasBeenAttemptedRecently(bool) override {}

  List<Ref<IUpsaleWheelMultiplier>> UpsaleWheelMultipliers() const override { return nullptr; }
  Ref<IUpsaleWheelMultiplier> GetUpsaleWheelMultiplierById(const Text&) const override { return nullptr; }
};

}  // namespace Veltro
