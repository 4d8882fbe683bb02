/*
 * Builds the stock from the backend's catalogues and writes the platform store's prices into it.
 * Each catalogue type has a shelf; UpdateStore clears and fills shelves, and UpdateCatalog then
 * works out the store ids anew. Lookups by id, pricing and the id list go through AllProducts,
 * whose order decides which product wins when ids repeat. Prices live in the product objects, so a
 * refilled shelf has none until UpdateLocalizationForProduct is called again.
 */
#include "app/payments/store/ProductStore.h"

#include <algorithm>
#include <set>

#include "core/log/Log.h"

namespace Veltro {
namespace {

template <class Condition>
Ref<IStoreProduct> FirstOf(const std::vector<Ref<StoreProduct>>& products, Condition fits) {
  const auto found = std::ranges::find_if(products, fits);
  return found == products.end() ? nullptr : *found;
}

}  // namespace

void ProductStore::UpdateStore(const Ref<ICatalogData>& data, const List<CatalogType>& types) {
  if (!data && !types) {
    Log::Warn(this, "Catalog data and requested catalogTypes were null - aborting store update.");
    return;
  }
  if (types) {
    for (Shelf& shelf : shelves_) {
      // The shelf stays, without products, so a type that is loaded again keeps its place in the
      // order.
      if (std::ranges::find(*types, shelf.Type) != types->end()) shelf.Products = nullptr;
    }
  }
  if (data && data->Catalog) {
    UpdateCatalog(*data->Catalog, data->UpsaleCatalog);
  } else if (data && data->Catalogs) {
    for (const auto& catalog : *data->Catalogs) UpdateCatalog(*catalog, catalog->UpsaleCatalog);
  }
  ShopUpdated.Raise();
}

void ProductStore::UpdateCatalog(const ICatalog& catalog, const Ref<ICatalog>& upsaleCatalog) {
  if (catalog.Products) {
    // What is offered after a product stands in the same place of the other catalogue.
    const auto upsales = upsaleCatalog ? upsaleCatalog->Products : nullptr;
    std::vector<Ref<StoreProduct>> products;
    // Nulls are skipped but still counted by i, or the places would no longer match: with products
    // [a, null, b] and upsales [x, y, null], a gets x, y is dropped and b gets nothing.
    for (std::size_t i = 0; i < catalog.Products->size(); ++i) {
      const auto& product = (*catalog.Products)[i];
      if (!product) continue;
      const auto& added = products.emplace_back(MakeRef<StoreProduct>(*product, catalog.CatalogId));
      if (upsales && i < upsales->size() && (*upsales)[i]) {
        added->Upsale = MakeRef<StoreProduct>(*(*upsales)[i], upsaleCatalog->CatalogId);
      }
    }
    auto shelf = std::ranges::find(shelves_, catalog.Type, &Shelf::Type);
    if (shelf == shelves_.end()) shelf = shelves_.insert(shelf, {catalog.Type, nullptr});
    shelf->Products = MakeList(std::move(products));
  }

  // Goes over all shelves, not just this one, since an id may be on sale in several; it is listed
  // once, where it first comes.
  storeProductsIds_.clear();
  std::set<std::string> known;
  for (const auto& product : AllProducts()) {
    const Text& id = product->StoreProductId;
    if (id && known.insert(*id).second) storeProductsIds_.push_back(*id);
  }
}

void ProductStore::UpdateLocalizationForProduct(const IAppStoreProduct& product) {
  for (const auto& offered : AllProducts()) {
    if (offered->StoreProductId != product.ProductId) continue;
    offered->LocalizedPriceString = product.LocalizedPriceString;
    offered->IsAvailable = true;
  }
  const Text& currency = product.LocalizedCurrencyCode;
  // Without the check, a missing currency would bring back USD and an empty one would be kept as
  // the code.
  if (currency && !currency->empty()) SetCurrencyCode(currency);
}

void ProductStore::UpdateUpsale(const Text& productId, const List<Ref<DataContracts::IUpsaleOffer>>& offers) {
  const auto product = GetProduct(productId);
  if (!product) {
    Log::Warn(this, "Can not find product with Id: {0} when updating upsale", productId);
    return;
  }
  // The offers must be a list, not none. They take the place of earlier ones and then count in
  // AllProducts, so they can be priced and found by id.
  std::vector<Ref<Purchasables::IUpsaleOffer>> made;
  for (const auto& offer : *offers) made.push_back(MakeRef<Purchasables::UpsaleOffer>(*offer));
  product->UpsaleOffers = MakeList(std::move(made));
}

void ProductStore::SetCurrencyCode(const Text& currencyCode) {
  const std::string code = currencyCode.value_or(UsualCurrency);
  // The new code is in place before the event, so listeners can read it; setting the same code
  // again raises nothing.
  if (std::exchange(currencyCode_, code) != code) CurrencyCodeUpdated.Raise();
}

Ref<IStoreProduct> ProductStore::GetProductWithStoreAndCatalogId(const Text& storeProductId,
                                                                 const Text& catalogId) const {
  return FirstOf(AllProducts(), [&](const Ref<StoreProduct>& product) {
    return product->StoreProductId == storeProductId && (!catalogId || product->CatalogId == catalogId);
  });
}

Ref<IStoreProduct> ProductStore::GetProduct(const Text& productId) const {
  return FirstOf(AllProducts(),
                 [&](const Ref<StoreProduct>& product) { return product->ProductId == productId; });
}

std::vector<Ref<IStoreProduct>> ProductStore::GetProductsFromCatalog(CatalogType catalogType) const {
  const auto shelf = std::ranges::find(shelves_, catalogType, &Shelf::Type);
  // A shelf that was loaded with no products gives an empty list without a warning.
  if (shelf == shelves_.end() || !shelf->Products) {
    Log::Warn(this, "Unknown CatalogType type: {0}", CatalogTypeExtensions::AsString(catalogType));
    return {};
  }
  return {shelf->Products->begin(), shelf->Products->end()};
}

// Goes one level deep: an upsale's own upsale isn't followed. The list is new but the products are
// shared, so a price set through it stays.
std::vector<Ref<StoreProduct>> ProductStore::AllProducts() const {
  std::vector<Ref<StoreProduct>> all;
  for (const Shelf& shelf : shelves_) {
    if (!shelf.Products) continue;
    for (const auto& product : *shelf.Products) {
      all.push_back(product);
      if (product->Upsale) all.push_back(product->Upsale);
      if (product->UpsaleOffers) {
        all.insert(all.end(), product->UpsaleOffers->begin(), product->UpsaleOffers->end());
      }
    }
  }
  return all;
}

}  // namespace Veltro
