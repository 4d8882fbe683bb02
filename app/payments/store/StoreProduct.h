#pragma once

#include "app/payments/IStoreProduct.h"

namespace Veltro {

class StoreProduct : public IStoreProduct {
 public:
  StoreProduct() = default;
  // Without an id of its own, the platform's store knows it by the backend's.
  explicit StoreProduct(const Product& product, Text catalogId = {}) {
    static_cast<Product&>(*this) = product;
    if (!StoreProductId) StoreProductId = ProductId;
    CatalogId = std::move(catalogId);
  }

  bool IsAvailable = false;  // once the platform's store has told its price
  Ref<StoreProduct> Upsale;

  bool IsProductAvailable() const override { return IsAvailable; }
  Ref<IStoreProduct> UpsaleProduct() const override { return Upsale; }
};

namespace Purchasables {

// Made for what was just bought, and in no catalogue.
class UpsaleOffer final : public StoreProduct {
 public:
  explicit UpsaleOffer(const DataContracts::UpsaleOffer& offer)
      : StoreProduct(offer), UpsaleSetPackId(offer.UpsaleSetPackId) {}

  const std::int64_t UpsaleSetPackId;
};

}  // namespace Purchasables
}  // namespace Veltro
