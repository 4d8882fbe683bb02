/*
 * Declares the adapter that lets the event page buy and reload catalogs through a payments
 * provider, and the two records it builds to describe a purchase to that provider.
 */
#pragma once

#include "app/liveops/events/ILiveOpsPayments.h"
#include "app/liveops/events/LiveOpsProviders.h"

namespace Veltro {

// All that is known of a product that only the page has shown.
struct LiveOpsProduct final : Product {
  LiveOpsProduct(Text productId, Text storeProductId);
};

// Holds just the product being bought, since a purchase has to name a catalog too.
struct LiveOpsCatalog final : Catalog {
  LiveOpsCatalog(Text catalogId, CatalogType type, const Ref<IProduct>& product);
};

class LiveOpsPaymentsAdapter final : public ILiveOpsPayments {
 public:
  // The provider must not be null, as it is used later without a check.
  explicit LiveOpsPaymentsAdapter(Ref<ILiveOpsPaymentsProvider> payments) : payments_(std::move(payments)) {}

  Ref<Promise<std::string>> Purchase(const std::string& catalogId, const std::string& productId,
                                     const std::string& storeProductId) override;
  Ref<Promise<std::string>> ReloadCatalog(const List<std::string>& tags) override;

 private:
  // Callbacks still under way hold their own Ref to it.
  const Ref<ILiveOpsPaymentsProvider> payments_;
};

}  // namespace Veltro
