/*
 * Fetches, buys and finishes through the store's plug-ins as the app would, with a small catalogue
 * in temporary folders, and compares both what the callback hears and what the ledger holds. The
 * callback turns the method names of either plug-in into the same short words, so the helpers
 * serve both. Buying chooses a button, makes the call and takes the collected lines. Starting
 * again gives a new plug-in over the same files, like a restart of the app.
 */
#include "sandbox/device/Store.h"

#include <gmock/gmock.h>

#include "base/Format.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/SystemLanguage.h"
#include "lumen/device/TestFolders.h"
#include "sandbox/device/AndroidHost.h"
#include "sandbox/device/TestPanel.h"
#include "sandbox/services/StoreReceipt.h"

namespace Veltro {
namespace {

using Lumen::Java;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

class StoreTest : public testing::Test {
 protected:
  StoreTest() {
    const auto backend = Lumen::App::Paths().Packaged.parent_path() / "backend";
    create_directories(backend);
    // The id "bag" is there twice, at 1.99 and at 0.99. The first has to win, which the 1990000
    // micros in the ledger confirm below.
    Lumen::Files::Write(backend / "payments_catalogs.json", R"({"catalogs": [
        {"products": [
          {"name": "Bag", "store_product_id": "bag", "price": {"amount": 1.99, "currency": "USD"}},
          {"name": "Chest", "store_product_id": "chest", "price": {"amount": 10, "currency": "EUR"}}]},
        {"products": [
          {"name": "Gift", "store_product_id": "bag", "price": {"amount": 0.99, "currency": "USD"}}]}]})");
    Start();
  }

  // As the app does when its process begins.
  void Start(const char* type = "com.kelvane.android.purchasing.Purchasing") {
    // The collected lines aren't cleared here, so what the old plug-in had to say is still read
    // after a restart.
    Java::SetHost(MakeRef<AndroidHost>(folders.Root() / "system.log"));
    Java::Methods methods;
    // Of Amazon's methods, just the two that the tests wait for are listed.
    for (const auto& [method, name] : std::map<std::string, std::string>{{"initComplete", "init"},
                                                                         {"fetchComplete", "fetch"},
                                                                         {"purchaseComplete", "purchase"},
                                                                         {"finishComplete", "finish"},
                                                                         {"onPurchasingComplete", "purchase"},
                                                                         {"onFinishComplete", "finish"}}) {
      // The name is copied into the function, since the map exists only for the duration of the
      // loop.
      methods[method] = [this, name = name](std::span<const Java::Value> texts) {
        std::string line = name;
        for (const auto& text : texts) line += " " + std::get<Text>(text).value_or("-");
        told.push_back(line);
      };
    }
    plugin = Java::New(type, Java::Activity(), Java::Implement("Callback", methods));
  }

  // What the app is told, by the end of the clock's thread.
  std::vector<std::string> Told() {
    // Delivers the waiting answers without moving the time.
    clock.Advance(TimeSpan());
    return std::exchange(told, {});
  }
  std::vector<std::string> Buy(const std::string& sku, const std::string& button = "Buy") {
    // Set before the call, because the purchase would otherwise open a panel and no answer would
    // come yet.
    Store::PressNext(button);
    plugin->Call("purchase", sku);
    return Told();
  }
  static std::filesystem::path Ledger() { return Lumen::App::Paths().Persistent / "sandbox-store.json"; }
  // The expected answer is computed, since the id is new in each run and the receipt and its
  // signature depend on it.
  static std::string Sold(const std::string& id, const std::string& sku) {
    const StoreReceipt receipt{id, sku};
    JsonWriter json;
    json.BeginObject().Key("orderId").Value(id).Key("sku").Value(sku);
    json.Key("originalJson").Value(receipt.Data()).Key("signature").Value(receipt.Signature()).EndObject();
    return "purchase " + json.Text() + " -";
  }
  // The new order's id.
  std::string Order(const std::string& sku) {
    const auto answers = Buy(sku);
    // New orders are appended, so the last one is the one just bought.
    const std::string id = Store::Orders().back().Id;
    EXPECT_THAT(answers, ElementsAre(Sold(id, sku)));
    return id;
  }
  // Ends behind the code, so the tests don't depend on the wording of the message.
  static std::string Refused(const std::string& sku, int code) {
    return Format(
        R"(purchase {"orderId":"","sku":"{0}","originalJson":"","signature":""} {"responseCode":{1},)", sku,
        code);
  }

  const Lumen::TestFolders folders;
  TestClock clock;
  Ref<Java::Object> plugin;
  std::vector<std::string> told;
};

TEST_F(StoreTest, ChargesOnceAndReportsWhatIsUnfinishedAtEachStart) {
  const std::string bag = Order("bag");
  const std::string chest = Order("chest");
  // The first bag isn't finished yet, so a second one is refused with 7 and adds no order to the
  // ledger.
  EXPECT_THAT(Buy("bag"), ElementsAre(StartsWith(Refused("bag", 7))));
  plugin->Call("finish", chest);
  EXPECT_EQ(Lumen::Files::Read(Ledger()),
            R"({"orders":[{"id":")" + bag +
                R"(","sku":"bag","micros":1990000,"currency":"USD","finished":false},{"id":")" + chest +
                R"(","sku":"chest","micros":10000000,"currency":"EUR","finished":true}]})");
  Start();
  plugin->Call("init");
  // The first line answers the "finish" from before the restart. After "init" only the bag is
  // reported again, as the chest is finished.
  EXPECT_THAT(Told(), ElementsAre("finish -", "init -", Sold(bag, "bag")));
  plugin->Call("finish", bag);
  // No order has this id, which gives an error and leaves the ledger alone.
  plugin->Call("finish", "G3");
  EXPECT_THAT(Told(), ElementsAre("finish -", StartsWith(R"(finish {"responseCode":102,)")));
  // Now that the bag is finished, it can be bought again.
  Order("bag");
}

// For an order that it knows, the backend only repeats its answer.
TEST_F(StoreTest, NoIdComesAgainWhenTheOrdersAreLost) {
  const std::string before = Order("bag");
  // With the ledger gone, an id that was counted from its orders would come again.
  remove(Ledger());
  EXPECT_NE(Order("bag"), before);
}

TEST_F(StoreTest, ThePlayerDecidesOnAPanel) {
  plugin->Call("purchase", "chest");
  EXPECT_THAT(Told(), IsEmpty());
  // The panel needs a frame before its buttons can be found.
  Lumen::World::Step(0.02);
  EXPECT_TRUE(FindOnPanels("Buy"));
  PressOnPanel(clock, "Cancel");
  EXPECT_THAT(Told(), ElementsAre(StartsWith(Refused("chest", 1))));
  // "Cancel" and "Fail" end alike for the ledger, and the app can tell them apart by the codes 1
  // and 6.
  EXPECT_THAT(Buy("chest", "Fail"), ElementsAre(StartsWith(Refused("chest", 6))));
  // The crown isn't in the catalogue, so it is refused without a panel and the chosen button plays
  // no part.
  EXPECT_THAT(Buy("crown"), ElementsAre(StartsWith(Refused("crown", 101))));
  EXPECT_THAT(Store::Orders(), IsEmpty());
}

TEST_F(StoreTest, WhatCannotBeWrittenHasNotHappened) {
  const std::string bag = Order("bag");
  // On a full disk both a purchase and a finish fail with 6. Once there is space again, the ledger
  // must be as before: one bag, not finished.
  Lumen::TestFolders::FillDisk();
  EXPECT_THAT(Buy("chest"), ElementsAre(StartsWith(Refused("chest", 6))));
  plugin->Call("finish", bag);
  EXPECT_THAT(Told(), ElementsAre(StartsWith(R"(finish {"responseCode":6,)")));
  Lumen::TestFolders::FreeDisk();
  ASSERT_EQ(Store::Orders().size(), 1);
  EXPECT_FALSE(Store::Orders()[0].Finished);
}

TEST_F(StoreTest, HeldAnswersComeLaterInTheirOrderOrNever) {
  // Only the answer is held back. The order is written all the same, as when an app dies before it
  // hears of its purchase.
  Store::Hold(Store::Reply::Purchase);
  EXPECT_THAT(Buy("bag"), IsEmpty());
  // Another kind of answer still comes through, and the unknown crown is missing from it.
  plugin->Call("fetch", std::vector<std::string>{"chest", "crown"});
  EXPECT_THAT(Told(),
              ElementsAre(R"(fetch [{"sku":"chest","priceAmountMicros":10000000,"price":"EUR 10.00",)"
                          R"("priceCurrencyCode":"EUR","description":"Chest","originalJson":"{}"}] -)"));
  EXPECT_THAT(Buy("chest"), IsEmpty());
  Store::Release();
  const auto orders = Store::Orders();
  // The ledger lists the older order first, and the held answers have to come in the same order.
  EXPECT_THAT(Told(), ElementsAre(Sold(orders.at(0).Id, "bag"), Sold(orders.at(1).Id, "chest")));
}

TEST_F(StoreTest, AFrenchPhoneHasFrenchPrices) {
  Lumen::App::SetLanguage(Lumen::SystemLanguage::French);
  plugin->Call("fetch", std::vector<std::string>{"chest", "bag"});
  // Both prices are in one answer. The dollar keeps its sign, but it moves behind the number.
  EXPECT_THAT(Told(), ElementsAre(AllOf(HasSubstr("\"10,00\u202FEUR\""), HasSubstr("\"1,99\u202F$\""))));
}

TEST_F(StoreTest, AmazonsReceiptIsTheOrdersId) {
  Start("com.kelvane.amazon.Purchasing");
  const std::string user = R"(purchase {"userData":{"userId":"sandbox"},"receipt":{"receiptId":")";
  const auto bought = Buy("bag");
  const std::string id = Store::Orders().at(0).Id;
  EXPECT_THAT(bought, ElementsAre(user + id + R"(","sku":"bag"}} -)"));
  // The product is found from the id alone, with an empty signature, so the id must carry it.
  EXPECT_EQ(StoreReceipt::Read(R"({"receipt_id":")" + id + "\"}", "")->StoreProductId, "bag");
  // The refusal names the product but has an empty receipt id, so the app can't take it for a
  // second sale.
  EXPECT_THAT(Buy("bag"),
              ElementsAre(StartsWith(user + R"(","sku":"bag"}} {"requestStatus":"ALREADY_PURCHASED",)")));
  plugin->Call("finish", id);
  EXPECT_THAT(Told(), ElementsAre("finish -"));
  EXPECT_TRUE(Store::Orders()[0].Finished);
}

}  // namespace
}  // namespace Veltro
