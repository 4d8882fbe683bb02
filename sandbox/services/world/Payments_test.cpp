#include "sandbox/services/world/Payments.h"

#include <gmock/gmock.h>

#include "sandbox/services/BackendTest.h"
#include "sandbox/services/StoreReceipt.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

constexpr const char* Create = "/api/create_payment";
constexpr const char* Resume = "/api/process_unconsumed_payments";

class PaymentsTest : public BackendTest {
 protected:
  PaymentsTest() { Ask("/api/install", Install); }

  // What the store has sold, and what the app knows of it.
  std::string Pay(const char* path, const std::string& id, const std::string& product,
                  const std::string& known = {}, std::size_t player = 0) {
    const StoreReceipt sold{id, "com.veltro." + product};
    return Ask(path, Format("{0}&transaction_id={1}&receipt_data={2}&receipt_signature={3}{4}", Token(player),
                            id, EscapeUrl(sold.Data()), sold.Signature(), known));
  }
  std::string Intend(const std::string& body) {
    return Ask("/api/purchase_intent?" + Token(), body, "application/json");
  }

  static std::vector<std::string> Products(const JsonValue& catalog) {
    std::vector<std::string> names;
    for (const JsonValue product : catalog["products"].EachItem())
      names.push_back(product.TextOf("product_id"));
    return names;
  }
};

constexpr const char* SmallOfShop = "&product_id=coins_small&catalog_id=general";
constexpr const char* IntentForEvent =
    R"({"store_product_id":"com.veltro.coins_small","product_id":"event_coins","catalog_id":"event"})";

TEST_F(PaymentsTest, ShowsTheCataloguesThatAreAskedFor) {
  const auto ask = [&](const std::string& types) {
    return KeptJson::Parse(Ask("/api/payments_catalogs", Token() + types));
  };
  for (const char* types : {"", "&type=general", "&types%5B%5D=general"}) {
    const KeptJson shop = ask(types);
    EXPECT_FALSE(shop->Has("catalogs")) << types;
    EXPECT_THAT(Products((*shop)["catalog"]), ElementsAre("coins_small", "coins_large", "coins_medium",
                                                          "coins_pocket", "coins_huge", "coins_vault"));
    EXPECT_THAT(Products((*shop)["upsale_catalog"]), ElementsAre("wheel_small", "wheel_large")) << types;
  }
  EXPECT_THAT(Products((*ask("&type=upsale"))["catalog"]), ElementsAre("wheel_small", "wheel_large"));

  const KeptJson both = ask("&types%5B%5D=liveops&types%5B%5D=general");
  EXPECT_EQ(both->Size(), 1);
  EXPECT_THAT(Products((*both)["catalogs"][0]), ElementsAre("event_coins"));
  EXPECT_THAT(Products((*both)["catalogs"][1]["upsale_catalog"]), ElementsAre("wheel_small", "wheel_large"));
  EXPECT_EQ(ask("&type=vip")->Compact(), R"({"catalogs":[]})");
}

TEST_F(PaymentsTest, ATransactionIsCreditedOnceWhoeverAsks) {
  const std::string payment =
      R"({"transaction_id":"G1","product_id":"coins_small","product_type":"coins","amount":100000,"currency":"USD")";
  const std::string first = Pay(Create, "G1", "coins_small", SmallOfShop);
  EXPECT_THAT(first, StartsWith(R"({"user":{)"));
  EXPECT_THAT(first, HasSubstr(R"("balance":200000,)"));
  EXPECT_THAT(first, HasSubstr(R"("loyalty_points":10)"));
  EXPECT_TRUE(first.ends_with(R"("payment":)" + payment + "}}")) << first;
  Restart();
  EXPECT_EQ(Pay(Create, "G1", "coins_small", SmallOfShop), first) << "the answer may have got lost";

  Ask("/api/install", InstallAnother);
  EXPECT_THAT(Pay(Create, "G1", "coins_small", SmallOfShop, 1), StartsWith("2007 "));
  for (const std::size_t player : {0, 1}) {
    EXPECT_THAT(Pay(Resume, "G1", "coins_small", "", player),
                HasSubstr(R"("payments":[)" + payment + R"(,"transaction_was":true}])"));
  }
  EXPECT_EQ(Account(0).Balance, 200'000);
  EXPECT_EQ(Account(1).Balance, 100'000);

  EXPECT_THAT(Pay(Resume, "G2", "coins_small"), Not(HasSubstr("transaction_was")));
  EXPECT_THAT(Pay(Create, "G2", "coins_small", SmallOfShop), StartsWith("2007 "));
  EXPECT_EQ(Account(0).Balance, 300'000);
}

TEST_F(PaymentsTest, OnlyWhatTheStoreHasSoldIsCredited) {
  const std::string before = backend->Change([](BackendWorld& world) { return world.Text(); });
  const StoreReceipt sold{"G1", "com.veltro.coins_pocket"};
  const auto pay = [&](const std::string& id, const std::string& signature, const std::string& known) {
    return Format("{0}&transaction_id={1}&receipt_data={2}&receipt_signature={3}{4}", Token(), id,
                  EscapeUrl(sold.Data()), signature, known);
  };
  for (const char* path : {Create, Resume}) {
    EXPECT_THAT(Ask(path, Token()), StartsWith("2002 "));
    EXPECT_THAT(Ask(path, pay("G1", "abc", "")), StartsWith("2002 "));
    EXPECT_THAT(Ask(path, pay("G2", sold.Signature(), "")), StartsWith("2002 "));
    EXPECT_THAT(Ask(path, pay("G1", sold.Signature(), "&product_id=coins_vault&catalog_id=general")),
                StartsWith("2002 "));
    EXPECT_THAT(Ask(path, pay("G1", sold.Signature(), "&product_id=coins_pocket&catalog_id=event")),
                StartsWith("2004 "));
  }
  EXPECT_EQ(backend->Change([](BackendWorld& world) { return world.Text(); }), before);
  EXPECT_THAT(Ask(Create, pay("G1", sold.Signature(), "")), HasSubstr(R"("balance":140000,)"));
}

// The store knows only its own id, which several products can share.
TEST_F(PaymentsTest, AnIntentTellsWhatWasBought) {
  EXPECT_EQ(Intend(IntentForEvent), R"({"intent_id":"i1"})");
  EXPECT_EQ(Ask("/api/purchase_intent/upsale?" + Token(), R"({"store_product_id":"x"})", "application/json"),
            R"({"intent_id":"i2"})");
  Restart();
  EXPECT_THAT(Pay(Resume, "G1", "coins_small"), HasSubstr(R"("product_id":"event_coins")"));
  EXPECT_THAT(Pay(Resume, "G2", "coins_small"), HasSubstr(R"("product_id":"coins_small")"));
  EXPECT_EQ(Account(0).Balance, 350'000);

  EXPECT_EQ(Intend(IntentForEvent), R"({"intent_id":"i3"})");
  std::string removal = Post("/api/purchase_intent?" + Token() + "&intent_id=i3&reason=CANCELLED", "", "");
  TestClient(server.Port()).Ask(removal.replace(0, 4, "DELETE"));
  EXPECT_THAT(Pay(Create, "G3", "coins_small", "&product_id=com.veltro.coins_small&catalog_id=&intent_id="),
              HasSubstr(R"("product_id":"coins_small")"));

  Intend(IntentForEvent);
  EXPECT_THAT(Pay(Create, "G4", "coins_small", std::string(SmallOfShop) + "&intent_id=i4"),
              HasSubstr(R"("product_id":"coins_small")"));
  EXPECT_THAT(Pay(Resume, "G5", "coins_small"), HasSubstr(R"("product_id":"coins_small")")) << "i4 is closed";
}

TEST_F(PaymentsTest, AWheelMultipliesWhatItSells) {
  const KeptJson session = StartSession();
  const JsonValue segments = (*session)["upsale_wheel_multipliers"];
  std::string multipliers;
  for (const JsonValue segment : segments.EachItem()) multipliers += segment["multiplier"].AsString() + " ";
  EXPECT_EQ(multipliers, "2 5 3 2 4 3 2 10 ");

  std::string won;
  for (int turn = 1; turn <= 8; ++turn) {
    const KeptJson answer = KeptJson::Parse(
        Pay(Create, Format("G{0}", turn), "wheel_large", "&product_id=wheel_large&catalog_id=wheel"));
    EXPECT_EQ((*answer)["upsale_wheel_multipliers"].Compact(), segments.Compact());
    const JsonValue payment = (*answer)["payment"];
    won += Format("{0}:{1} ", payment["multiplier_id"].AsString(), payment["amount"].AsLong() / 500'000);
  }
  EXPECT_EQ(won, "2:5 3:3 4:2 5:4 6:3 7:2 8:10 1:2 ");
  EXPECT_EQ(Account(0).Balance, 100'000 + 31 * 500'000);
}

TEST_F(PaymentsTest, PointsThatAreBoughtLeadToTheNextTier) {
  Spin(1, 10'000, 10'000);
  EXPECT_THAT(Pay(Create, "G1", "coins_vault", "&product_id=coins_vault&catalog_id=general"),
              HasSubstr(R"("loyalty_level_position":1,"loyalty_points":1001)"));
}

TEST_F(PaymentsTest, WhatCannotBeWrittenHasNotHappened) {
  Intend(IntentForEvent);
  const std::string before = backend->Change([](BackendWorld& world) { return world.Text(); });
  const std::string place = file.native() + ".new";
  create_directory(std::filesystem::path(place));  // in the way of what is written
  const std::string failure = "Exception: Can't write " + file.native();
  EXPECT_EQ(Intend(IntentForEvent), failure);
  EXPECT_EQ(Pay(Create, "G1", "coins_small"), failure);
  EXPECT_EQ(Pay(Resume, "G1", "coins_small"), failure);
  EXPECT_EQ(backend->Change([](BackendWorld& world) { return world.Text(); }), before);
  remove(std::filesystem::path(place));
  EXPECT_THAT(Pay(Create, "G1", "coins_small"), HasSubstr(R"("balance":250000,)"));
}

}  // namespace
}  // namespace Veltro
