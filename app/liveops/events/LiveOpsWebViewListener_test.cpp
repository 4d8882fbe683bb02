/*
 * Checks the address that is built for the event page, and the listener that serves the page,
 * without a web view or a real shop. A test hands the listener a path and a payload as the page
 * would. CalledPage writes down the calls that come back, and EventShop what it is asked for. The
 * shop's promises decide when an answer comes: ready ones let it come within OnMessage, while a
 * sale stays open until the test settles it.
 */
#include "app/liveops/events/LiveOpsWebViewListener.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/liveops/events/LiveOpsEventWebUrlBuilder.h"
#include "app/liveops/events/LiveOpsPaymentsAdapter.h"
#include "app/payments/TestShop.h"
#include "app/payments/store/StoreRecords.h"
#include "contracts/rewards/Award.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(LiveOpsEventWebUrlBuilderTest, AddsThePlayerToTheAddress) {
  const auto build = [](const char* address, const Text& resolution = {},
                        std::optional<std::int32_t> id = {}) {
    return LiveOpsEventWebUrlBuilder(address)
        .WithApiToken("t&=")
        .WithGameAccountId("21")
        .WithCallbackVersion(4)
        .WithResolution(resolution)
        .WithDeviceSize(1080, 1920)
        .WithEventId(id)
        .Build();
  };
  const std::string rest = "game_account_id=21&callback_version=4&screen_width=1080&screen_height=1920";
  EXPECT_EQ(build("https://host/page"), "https://host/page?token=t%26%3D&" + rest);
  // Of the page's own query, x has no equals sign and y=1=2 has two, so both are dropped, while z=
  // stays with its empty value. The kept a%20b isn't encoded twice, and #top goes behind the added
  // parameters.
  EXPECT_EQ(build("https://host/page?style=a%20b&x&y=1=2&z=#top"),
            "https://host/page?style=a%20b&z=&token=t%26%3D&" + rest + "#top");
  // The player's token takes the place of the page's own, so it stays first and isn't there twice.
  EXPECT_EQ(build("https://host/page?token=mine&style=a"), "https://host/page?token=t%26%3D&style=a&" + rest);
  // An empty resolution is written as "resolution=", unlike the absent one above, and the event id
  // comes last.
  EXPECT_EQ(build("p", "", 7),
            "p?token=t%26%3D&game_account_id=21&callback_version=4&resolution=&screen_width=1080&"
            "screen_height=1920&event_id=7");
}

// A page that has some functions, and writes down how they are called.
class CalledPage final : public ILiveOpsWebViewServiceProvider {
 public:
  std::vector<std::string> Calls;
  std::string Missing;

  Event<>& OnWebViewCreated() override { return event_; }
  Event<>& OnWebViewClosed() override { return event_; }
  Ref<Promise<>> Load(const Ref<IWebViewConfiguration>&) override { return nullptr; }
  void Show() override {}
  void Close() override { Calls.emplace_back("closed"); }
  void Subscribe(std::string_view, const Ref<ILiveOpsWebViewListenerProvider>&) override {}
  void Unsubscribe(std::string_view, const Ref<ILiveOpsWebViewListenerProvider>&) override {}
  // A call becomes one string, such as paymentSuccess {"product_id":"bought"}, so that a test can
  // compare whole calls in their order.
  void ExecuteJsMethod(std::string_view name, const std::vector<std::string>& arguments) override {
    Calls.push_back(std::string(name) + " " + Join(arguments, ", "));
  }
  Ref<Promise<>> VerifyJavascriptFunctions(const std::vector<std::string>& names) override {
    // Only the first name is looked at. With it in Missing, this plays a page that lacks the
    // function.
    if (names[0] == Missing) return PromiseFactory::CreateFailedPromise("There is none");
    return PromiseFactory::CreateFulfilledPromise();
  }

 private:
  Event<> event_;
};

// A shop whose answers the test sets beforehand or, for sales, afterwards. It is its own store
// reader, so the products and the open purchases come from the same object.
class EventShop final : public ILiveOpsPaymentsProvider, public ILiveOpsPaymentsStoreReader {
 public:
  using Sale = Promise<Ref<IPaymentTransaction>>;

  Ref<Promise<>> Ready = PromiseFactory::CreateFulfilledPromise();
  Ref<Promise<>> Reloaded = PromiseFactory::CreateFulfilledPromise();
  bool HasOpenPurchases = false;
  std::vector<Ref<IStoreProduct>> Products;
  std::vector<std::string> Asked;
  std::vector<Ref<Sale>> Sales;

  Ref<ILiveOpsPaymentsStoreReader> StoreReader() const override {
    // A pointer without an owner: it refers to this shop but doesn't count towards its lifetime,
    // so the shop can't keep itself alive. It is valid as long as the fixture holds the shop.
    return std::shared_ptr<ILiveOpsPaymentsStoreReader>(std::shared_ptr<void>(),
                                                        const_cast<EventShop*>(this));
  }
  Ref<Promise<>> Initialize() override { return Ready; }
  Ref<Promise<Ref<ILiveOpsPaymentResult>>> PurchaseProduct(const Ref<IProduct>&, const Ref<ICatalog>&,
                                                           const Ref<ICatalog>&, const Text&) override {
    return nullptr;
  }
  Ref<Sale> Purchase(const Ref<IProduct>& item, const Ref<ICatalog>& catalog, const Ref<ICatalog>&,
                     const Text&) override {
    EXPECT_EQ(catalog->Products->at(0), item);
    Asked.push_back(Format("{0} {1} {2} {3}", CatalogTypeExtensions::AsString(catalog->Type),
                           catalog->CatalogId, item->ProductId, item->StoreProductId));
    // The promise is kept unsettled, and the test dispatches or fails it by its index.
    return Sales.emplace_back(MakeRef<Sale>());
  }
  Ref<Promise<>> ReloadCatalogs(const Text&, const std::vector<CatalogType>& types,
                                const List<std::string>& tags) override {
    Asked.push_back(CatalogTypeExtensions::AsString(types.at(0)) + " " + Join(*tags, " "));
    return Reloaded;
  }
  bool IsResumptionRequired() const override { return HasOpenPurchases; }
  std::vector<Ref<IStoreProduct>> GetProductsFromCatalog(CatalogType) const override { return Products; }
};

class LiveOpsWebViewListenerTest : public testing::Test {
 protected:
  // What the page is told at once.
  std::vector<std::string> Say(const std::string& path, const TextMap& payload = {}) {
    listener.OnMessage(path, payload);
    // Takes the calls and leaves an empty list, so that the next Say doesn't return them again.
    return std::exchange(page->Calls, {});
  }
  std::vector<std::string> Buy() { return Say("purchase", {{"product", Wanted}}); }

  static constexpr const char* Wanted =
      R"({"catalog_id":"event","product_id":"event_coins","store_product_id":"store.coins"})";

  // The listener is made from these two, so they have to be declared before it.
  const Ref<CalledPage> page = MakeRef<CalledPage>();
  const Ref<EventShop> shop = MakeRef<EventShop>();
  LiveOpsWebViewListener listener{page, MakeRef<LiveOpsPaymentsAdapter>(shop)};
};

TEST_F(LiveOpsWebViewListenerTest, SellsOnThePage) {
  EXPECT_THAT(Buy(), IsEmpty());
  Buy();
  Buy();
  EXPECT_EQ(shop->Asked[0], "test event event_coins store.coins");
  const auto payment = MakeRef<DataContracts::PaymentTransaction>();
  payment->ProductId = "bought";
  shop->Sales[0]->Dispatch(payment);
  // A sale without a transaction still succeeds, and the page gets the id it asked for,
  // event_coins.
  shop->Sales[1]->Dispatch(nullptr);
  // The third sale succeeds as well, but the page has no paymentSuccess now, so there are two
  // calls for three sales.
  page->Missing = "paymentSuccess";
  shop->Sales[2]->Dispatch(payment);
  EXPECT_THAT(page->Calls, ElementsAre(R"(paymentSuccess {"product_id":"bought"})",
                                       R"(paymentSuccess {"product_id":"event_coins"})"));
}

TEST_F(LiveOpsWebViewListenerTest, TellsThePageWhyNothingIsBought) {
  const std::string unreadable = R"(paymentFailed {"code":0,"message":"Failed to parse purchase payload"})";
  EXPECT_THAT(Say("purchase"), ElementsAre(unreadable));
  // The last three are proper JSON objects, but the store id is absent or empty, or the product id
  // is an object. None gets as far as the shop.
  for (const char* product : {"", "[]", "{", R"({"catalog_id":"a","product_id":"b"})",
                              R"({"catalog_id":"a","product_id":"b","store_product_id":""})",
                              R"({"catalog_id":"a","product_id":{},"store_product_id":"c"})"}) {
    EXPECT_THAT(Say("purchase", {{"product", product}}), ElementsAre(unreadable)) << product;
  }
  EXPECT_THAT(shop->Asked, IsEmpty());

  Buy();
  Buy();
  // The page is told the message of this inner failure, while the type of the outer one chooses
  // the code: 2 for the receipt, 0 for the payment.
  const auto why = MakeFailure<Exception>("The receipt is \"old\"");
  shop->Sales[0]->ReportFail(MakeFailure<ReceiptVerificationException>(why));
  shop->Sales[1]->ReportFail(MakeFailure<PaymentVerificationException>(why, "id"));
  EXPECT_THAT(std::exchange(page->Calls, {}),
              ElementsAre(R"(paymentFailed {"code":2,"message":"The receipt is \"old\""})",
                          R"(paymentFailed {"code":0,"message":"The receipt is \"old\""})"));

  shop->HasOpenPurchases = true;
  EXPECT_THAT(
      Buy(),
      ElementsAre(R"(paymentFailed {"code":6,"message":"Resumption is required to continue purchase"})"));
  // The open purchases are still there, so code 1 instead of 6 shows that the shop's readiness is
  // checked first.
  shop->Ready = PromiseFactory::CreateFailedPromise("No network");
  const std::string later =
      R"( {"code":1,"message":"Purchasing currently not available. Please try again later."})";
  EXPECT_THAT(Buy(), ElementsAre("paymentFailed" + later));
  EXPECT_THAT(Say("catalogs", {{"tags", "a"}}), ElementsAre("catalogFailed" + later));
  EXPECT_EQ(shop->Sales.size(), 2);
}

TEST_F(LiveOpsWebViewListenerTest, ListsItsProducts) {
  const TextMap tags{{"tags", "a,b,c"}};
  const std::string none = R"(catalogFailed {"code":0,"message":"Catalog Id is empty"})";
  EXPECT_THAT(Say("catalogs"),
              ElementsAre(R"(catalogFailed {"code":0,"message":"Failed to parse catalog payload"})"));
  EXPECT_THAT(Say("catalogs", tags), ElementsAre(none));
  // The tags a,b,c reach the shop in reverse, and the request without tags hasn't reached it at
  // all.
  EXPECT_THAT(shop->Asked, ElementsAre("liveops c b a"));

  const auto coins = MakeRef<TestShop::Offer>();
  shop->Products = {coins, MakeRef<TestShop::Offer>()};
  // There are products now, but without a catalog id the answer is the same as for an empty list.
  EXPECT_THAT(Say("catalogs", tags), ElementsAre(none));
  // Just the first offer gets an id, and the catalog is named by it. The second has no texts or
  // awards, so those keys are left out of its entry, while its two flags are written as false.
  coins->CatalogId = "event";
  coins->ProductId = "event_coins";
  coins->LocalizedPriceString = "$1.99";
  coins->IsBestValue = true;
  coins->Awards = MakeList<Ref<IAward>>(
      {Award::Create(*KeptJson::Parse(R"({"type":"coins","award_data":{"amount":5}})"))});
  EXPECT_THAT(Say("catalogs", tags),
              ElementsAre(R"(catalogSuccess {"catalogs":[{"catalog_id":"event","products":[)"
                          R"({"product_id":"event_coins","localised_price_string":"$1.99","best_value":true,)"
                          R"("most_popular":false,"awards":[{"type":"coins","award_data":{"amount":5}}]},)"
                          R"({"best_value":false,"most_popular":false}]}]})"));
  shop->Reloaded = PromiseFactory::CreateFailedPromise("No network");
  EXPECT_THAT(Say("catalogs", tags), ElementsAre(R"(catalogFailed {"code":0,"message":"No network"})"));
}

TEST_F(LiveOpsWebViewListenerTest, HearsOfRewards) {
  std::vector<std::string> told;
  listener.OnAssetsLoadedEvent.Add([&] { told.emplace_back("loaded"); });
  listener.OnCollectedRewards.Add([&](const Ref<ILiveOpsCollectedRewards>& collected) {
    told.push_back(collected->EventId ? std::to_string(*collected->EventId) : "none");
    for (const auto& reward : *collected->Rewards) told.push_back(reward ? std::to_string(reward->Id) : "?");
  });
  // Of the first six just one is passed on, with no event id and no rewards. In the last the event
  // id "x" is read as 0, and the reward with the id "x" becomes a null without costing the one
  // before it.
  for (const char* rewards :
       {"", "{", "[]", "{}", R"({"rewards":{}})", R"({"rewards":[]})",
        R"({"eventID":"x","rewards":[{"id":3,"type":"coins","value":5000},{"id":"x"}]})"}) {
    Say("reward_collected", {{"collected_rewards", rewards}});
  }
  Say("reward_collected");
  Say("event_assets_loaded");
  EXPECT_THAT(told, ElementsAre("none", "0", "3", "?", "loaded"));
  EXPECT_THAT(Say("unknown"), IsEmpty());
  EXPECT_THAT(Say("close"), ElementsAre("closed"));
}

}  // namespace
}  // namespace Veltro
