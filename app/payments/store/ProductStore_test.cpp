/*
 * Checks that backend data and platform prices come together in one ProductStore, using small JSON
 * catalogues and the store's public methods. The fixture counts ShopUpdated and notes each
 * currency change, so the tests can also tell when an event must not come. The cases cover ids
 * shared between catalogues, the replacing of whole catalogues, and offers attached after a
 * purchase. Each test starts with an empty store in USD.
 */
#include "app/payments/store/ProductStore.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/log/LogTargets.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class ProductStoreTest : public testing::Test {
 protected:
  ProductStoreTest() {
    Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
    store.ShopUpdated.Add([this] { ++updates; });
    // Reads the code back during the event, which fails if the store raises it before the change.
    store.CurrencyCodeUpdated.Add([this] { currencies.push_back(store.CurrencyCode()); });
  }

  void Load(const std::string& json, std::vector<CatalogType> types = {}) {
    store.UpdateStore(ToObject<CatalogData>(*KeptJson::Parse(json)), MakeList(std::move(types)));
  }
  void Price(const char* storeProductId, const char* price, const char* currency) {
    AppStoreProduct product;
    product.ProductId = storeProductId;
    product.LocalizedPriceString = price;
    product.LocalizedCurrencyCode = currency;
    store.UpdateLocalizationForProduct(product);
  }

  ProductStore store;
  int updates = 0;
  std::vector<std::string> currencies;
};

// The nulls and the surplus upsale check that places are counted before anything is skipped; huge
// lies past the last upsale and gets none.
constexpr const char* General = R"({
    "catalog": {"catalog_id": "general", "type": "general", "products": [
        {"product_id": "small", "store_product_id": "s.small"}, null, {"product_id": "large"},
        {"product_id": "huge", "store_product_id": "s.huge"}]},
    "upsale_catalog": {"catalog_id": "wheel", "products": [
        {"product_id": "wheel"}, {"product_id": "nobody's"}, null]}})";

// gift shares its store id with small, so one price must reach both. vip is loaded but empty,
// which differs from not being loaded.
constexpr const char* Event = R"({"catalogs": [
    {"catalog_id": "event", "type": "liveops", "products": [{"product_id": "gift", "store_product_id": "s.small"}],
     "upsale_catalog": {"catalog_id": "more", "products": [{"product_id": "more"}]}},
    {"catalog_id": "vip", "type": "vip", "products": []}]})";

TEST_F(ProductStoreTest, JoinsWhatBackendAndPlatformSay) {
  Load(General);
  Load(Event, {CatalogType::LiveOps, CatalogType::Vip});
  EXPECT_EQ(updates, 2);
  // An upsale follows its product, gift's s.small is a repeat, and products without a store id are
  // listed under their product id.
  EXPECT_THAT(store.StoreProductsIds(), ElementsAre("s.small", "wheel", "large", "s.huge", "more"));

  const auto small = store.GetProduct("small");
  const auto gift = store.GetProductWithStoreAndCatalogId("s.small", "event");
  EXPECT_EQ(gift, store.GetProduct("gift"));
  EXPECT_EQ(store.GetProductWithStoreAndCatalogId("s.small", {}), small);
  EXPECT_FALSE(store.GetProductWithStoreAndCatalogId("s.small", "vip"));
  EXPECT_EQ(small->UpsaleProduct()->CatalogId, "wheel");
  EXPECT_EQ(gift->UpsaleProduct()->CatalogId, "more");
  EXPECT_FALSE(store.GetProduct("large")->UpsaleProduct());

  Price("s.small", "1,99 €", "EUR");
  Price("s.small", "2,99 €", "");
  for (const auto& product : {small, gift}) {
    EXPECT_TRUE(product->IsProductAvailable());
    EXPECT_EQ(product->LocalizedPriceString, "2,99 €");
  }
  EXPECT_FALSE(small->UpsaleProduct()->IsProductAvailable());
  // From EUR, no code means USD and raises the event; USD again changes nothing, nor did the empty
  // currency above.
  store.SetCurrencyCode({});
  store.SetCurrencyCode("USD");
  EXPECT_THAT(currencies, ElementsAre("EUR", "USD"));

  small->SetOfferId("spring");
  EXPECT_EQ(small->UpsaleProduct()->OfferId(), "spring");
}

TEST_F(ProductStoreTest, ACatalogueIsReplacedAsAWhole) {
  const Lumen::TestLog log;
  Load(General);
  Load(Event);
  Price("s.small", "$1.99", "USD");
  // small is made anew, so its price is gone; liveops is cleared and this data doesn't refill it.
  Load(General, {CatalogType::General, CatalogType::LiveOps});
  EXPECT_FALSE(store.GetProduct("small")->IsProductAvailable());
  EXPECT_EQ(store.GetProductsFromCatalog(CatalogType::General).size(), 3u);
  EXPECT_THAT(store.GetProductsFromCatalog(CatalogType::Vip), IsEmpty());
  EXPECT_THAT(log, IsEmpty());
  EXPECT_THAT(store.GetProductsFromCatalog(CatalogType::LiveOps), IsEmpty());
  store.UpdateStore(nullptr, nullptr);
  EXPECT_THAT(log, ElementsAre(HasSubstr("Unknown CatalogType type: liveops"), HasSubstr("aborting")));
  // One for each of the three loads; the aborted update raises nothing.
  EXPECT_EQ(updates, 3);
}

TEST_F(ProductStoreTest, OffersForWhatWasBoughtAreSoldLikeProducts) {
  Load(General);
  const auto offer = MakeRef<DataContracts::UpsaleOffer>();
  offer->ProductId = "double";
  // Above 4,294,967,295, so the id would not survive a 32-bit field.
  offer->UpsaleSetPackId = 5'000'000'000;
  store.UpdateUpsale("small", MakeList<Ref<DataContracts::IUpsaleOffer>>({offer}));
  // The offer was given no store id, so it is priced under its product id.
  Price("double", "$0.99", "USD");
  const auto sold = dynamic_pointer_cast<Purchasables::IUpsaleOffer>(store.GetProduct("double"));
  EXPECT_TRUE(sold->IsProductAvailable());
  EXPECT_EQ(sold->UpsaleSetPackId, 5'000'000'000);
  EXPECT_THAT(*store.GetProduct("small")->UpsaleOffers, ElementsAre(sold));
}

}  // namespace
}  // namespace Veltro
