#pragma once

#include <string>
#include <vector>

#include "app/payments/IStoreProduct.h"
#include "base/Event.h"
#include "contracts/store/Catalog.h"

namespace Veltro {

// The products of the catalogues that are loaded. What isn't found is none.
class IStoreReader {
 public:
  virtual ~IStoreReader() = default;

  Event<> ShopUpdated;
  Event<> CurrencyCodeUpdated;

  // By the id in the platform's store, in any catalogue if none is given.
  virtual Ref<IStoreProduct> GetProductWithStoreAndCatalogId(const Text& storeProductId,
                                                             const Text& catalogId) const = 0;
  virtual Ref<IStoreProduct> GetProduct(const Text& productId) const = 0;
  virtual std::vector<Ref<IStoreProduct>> GetProductsFromCatalog(CatalogType catalogType) const = 0;

  virtual std::vector<std::string> StoreProductsIds() const = 0;  // in the platform's store, each one once
  virtual std::string CurrencyCode() const = 0;                   // in which the player pays
};

}  // namespace Veltro
