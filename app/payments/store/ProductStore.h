#pragma once

#include "app/payments/IStoreReader.h"
#include "app/payments/store/StoreProduct.h"
#include "app/payments/store/StoreRecords.h"

namespace Veltro {

// Keeps what is for sale: products and catalogues from the backend, prices from the platform's store.
class ProductStore final : public IStoreReader {
 public:
  static constexpr const char* UsualCurrency = "USD";  // until the platform's store names another

  // The catalogues of the data take the place of those of these types.
  void UpdateStore(const Ref<ICatalogData>& data, const List<CatalogType>& types);
  // Wherever the product is on sale.
  void UpdateLocalizationForProduct(const IAppStoreProduct& product);
  void UpdateUpsale(const Text& productId, const List<Ref<DataContracts::IUpsaleOffer>>& offers);
  void SetCurrencyCode(const Text& currencyCode);

  Ref<IStoreProduct> GetProductWithStoreAndCatalogId(const Text& storeProductId,
                                                     const Text& catalogId) const override;
  Ref<IStoreProduct> GetProduct(const Text& productId) const override;
  std::vector<Ref<IStoreProduct>> GetProductsFromCatalog(CatalogType catalogType) const override;
  std::vector<std::string> StoreProductsIds() const override { return storeProductsIds_; }
  std::string CurrencyCode() const override { return currencyCode_; }

 private:
  struct Shelf {
    CatalogType Type;
    List<Ref<StoreProduct>> Products;  // none while the catalogue isn't loaded
  };

  void UpdateCatalog(const ICatalog& catalog, const Ref<ICatalog>& upsaleCatalog);
  std::vector<Ref<StoreProduct>> AllProducts() const;

  // In the order in which they first came: the first product with an id counts.
  std::vector<Shelf> shelves_;
  std::vector<std::string> storeProductsIds_;
  std::string currencyCode_ = UsualCurrency;
};

}  // namespace Veltro
