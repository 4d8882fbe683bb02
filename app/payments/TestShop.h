/*
 * Plays both the payments service and its store reader in one object, so a test sets up a single
 * thing. Loading is fulfilled at once, but a purchase returns an open promise that is also put
 * into Purchases, where the test fulfils or fails it later. Lookups lead to the one product,
 * Coins, or to none. The object must be owned by a shared pointer before StoreReader() is called.
 */
#pragma once

#include "app/payments/IPaymentsService.h"
#include "core/promises/PromiseFactory.h"

namespace Veltro {

// Sells one product. Purchases stay open until the test settles them.
class TestShop final : public IPaymentsService,
                       public IStoreReader,
                       public std::enable_shared_from_this<TestShop> {
 public:
  using Bought = Ref<IPaymentTransaction>;
  // A product whose availability and upsale are plain fields, so a test can change them at any
  // moment, even after the product was handed out.
  struct Offer final : IStoreProduct {
    bool Available = true;
    Ref<IStoreProduct> Upsale;

    bool IsProductAvailable() const override { return Available; }
    Ref<IStoreProduct> UpsaleProduct() const override { return Upsale; }
  };

  // The lookups below compare with fixed ids and not with its fields, so filling those in doesn't
  // change what is found.
  const Ref<Offer> Coins = MakeRef<Offer>();
  // In the order of asking: the first purchase is Purchases[0], the next one Purchases[1].
  std::vector<Ref<Promise<Bought>>> Purchases;
  std::vector<CatalogType> Reloaded;
  // Does nothing by default, so Purchase() can call it unchecked. An empty function put here would
  // throw when called.
  std::function<void()> WhenAsked = [] {};

  Ref<IStoreReader> StoreReader() const override {
    // In a const method shared_from_this() gives a pointer to const, which the return type doesn't
    // accept. It throws std::bad_weak_ptr if no shared pointer owns the shop.
    return std::const_pointer_cast<TestShop>(shared_from_this());
  }
  Ref<IStoreProduct> GetProductWithStoreAndCatalogId(const Text& id, const Text& catalog) const override {
    // An absent catalogue matches like "general" does, but another one, say "special", finds
    // nothing even with the right store id.
    return id == "store.coins" && (!catalog || catalog == "general") ? Coins : nullptr;
  }
  Ref<IStoreProduct> GetProduct(const Text& id) const override { return id == "coins" ? Coins : nullptr; }
  std::vector<Ref<IStoreProduct>> GetProductsFromCatalog(CatalogType) const override { return {Coins}; }
  std::vector<std::string> StoreProductsIds() const override { return {"store.coins"}; }
  std::string CurrencyCode() const override { return "USD"; }

  Ref<Promise<>> Initialize() override { return PromiseFactory::CreateFulfilledPromise(); }
  bool IsInitializing() const override { return false; }
  Ref<Promise<>> ReloadCatalog(const Text&, const Text&) override { return Initialize(); }
  Ref<Promise<>> ReloadCatalogs(const Text&, const std::vector<CatalogType>& types,
                                const List<std::string>&) override {
    // Replaces the types of the call before, so a test sees the last request only.
    Reloaded = types;
    return Initialize();
  }
  Ref<Promise<>> LoadCatalog(const Ref<ICatalogData>&, const Text&, const List<CatalogType>&) override {
    return Initialize();
  }

  Ref<Promise<Bought>> Purchase(const Ref<IStoreProduct>&) override {
    // Runs before the promise is added, so the hook still sees Purchases without this purchase.
    WhenAsked();
    // The caller and the list share one promise: settling the entry settles what the caller waits
    // for.
    return Purchases.emplace_back(MakeRef<Promise<Bought>>());
  }
  Ref<Promise<Bought>> Purchase(const Ref<IProduct>&, const Ref<ICatalog>&, const Ref<ICatalog>&,
                                const Text&) override {
    // Whatever item and catalogues are given, this takes the same path as the other overload, with
    // its hook and its entry in Purchases.
    return Purchase(Coins);
  }
  Ref<Promise<Ref<IPaymentResult>>> PurchaseProduct(const Ref<IStoreProduct>&) override { return nullptr; }
  Ref<Promise<Ref<IPaymentResult>>> PurchaseProduct(const Ref<IProduct>&, const Ref<ICatalog>&,
                                                    const Ref<ICatalog>&, const Text&) override {
    return nullptr;
  }

  Ref<Promise<Ref<IResumeResult>>> Resume() override { return MakeRef<Promise<Ref<IResumeResult>>>(); }
  bool IsResumptionRequired() const override { return false; }
  void TurnDebugScriptableOn() override {}
  bool IsDebugScriptable() const override { return true; }
};

}  // namespace Veltro
