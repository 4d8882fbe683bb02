#pragma once

#include <vector>

#include "app/payments/IStoreProduct.h"
#include "contracts/store/Catalog.h"

namespace Veltro {

// The products of the catalogues that are loaded. What isn't found is none.
class IStoreReader {
 public:
  virtual ~IStoreReader() = default;

  // By the id in the platform's store, in any catalogue if none is given.
  virtual Ref<IStoreProduct> GetProductWithStoreAndCatalogId(const Text& storeProductId,
                                                             const Text& catalogId) const = 0;
  virtual Ref<IStoreProduct> GetProduct(const Text& productId) const = 0;
  virtual std::vector<Ref<IStoreProduct>> GetProductsFromCatalog(CatalogType catalogType) const = 0;
};

}  // namespace Veltro
