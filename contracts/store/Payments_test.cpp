/*
 * Pins down how store records treat null, absent, unknown and malformed members. Each test parses
 * a small JSON text and looks at the resulting record, or at the failure. The cases matter because
 * the reading helpers differ in what they accept, so swapping one for another in a Read method can
 * change a result here.
 */
#include "contracts/store/Payments.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "contracts/registry/Registry.h"
#include "contracts/registry/TestRecords.h"
#include "contracts/rewards/Award.h"
#include "contracts/store/Catalog.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// Collects the warnings raised, in order, as "source: message", so that a test can compare them as
// plain strings.
struct Warnings : std::vector<std::string> {
  Warnings() {
    DataContracts::Logger::Warn.Add([this](const std::string& source, const std::string& message) {
      push_back(source + ": " + message);
    });
  }
};

TEST(ProductTest, NullAndAbsentMembersDiffer) {
  const auto product = Read<Product>(
      R"({"product_type": "coins", "ftd": null, "old_game_amount": null, "free_trial_length": 7, "price": null,
      "awards": [{"type": "vault"}, {"type": "gems", "award_data": {"amount": 5}}]})");
  EXPECT_EQ(product->Type, ProductType::Coins);
  EXPECT_FALSE(product->IsFirstTimeDeposit);
  EXPECT_EQ(product->FreeTrialLength, TimeSpan::FromDays(7));
  EXPECT_EQ(product->Price->Currency, std::nullopt);  // there is one, without anything in it
  // The "vault" award is dropped from the list, so the gems award, sent second, is now the first.
  ASSERT_EQ(product->Awards->size(), 1);
  EXPECT_EQ(product->Awards->front()->Type, AwardType::Gems);

  // An object in place of the array leaves the list null, whereas an empty array gives an empty
  // list.
  EXPECT_FALSE(Read<Product>(R"({"awards": {}})")->Awards);
  EXPECT_TRUE(Read<Product>(R"({"awards": []})")->Awards->empty());
  // This member may be absent but not null, unlike old_game_amount above, for which null is
  // accepted.
  EXPECT_THROW(Read<Product>(R"({"game_amount": null})"), JsonException);
}

TEST(CatalogTest, UnknownTypesAreWarnedOf) {
  Warnings warnings;
  const auto catalog = Read<Catalog>(
      R"({"type": "VIP", "products": [null, {"product_type": "Coins"}], "ad_products": [null],
      "upsale": {"type": "vip", "upsale_catalog": {"id": "third"}}, "upsale_catalog": {"type": "promo"}})");
  // The catalog's type is read before its products, hence this order. The upsale catalogs add no
  // warning: "vip" is known, and the innermost has no type.
  EXPECT_THAT(warnings, ElementsAre("CatalogType: Unsupported catalog type VIP",
                                    "ProductType: Unsupported product type Coins"));
  EXPECT_EQ(catalog->Type, CatalogType::Unknown);
  // The same null differs by list: a null reference in products, an empty product in ad_products.
  EXPECT_FALSE(catalog->Products->front());
  EXPECT_TRUE(catalog->AdvertisementProducts->front());
  EXPECT_EQ(catalog->UpsaleCatalog->Type, CatalogType::Vip);
  EXPECT_EQ(catalog->UpsaleCatalog->UpsaleCatalog->Id, "third");

  // Even the text "unknown" isn't in the table of names, so it is warned of like any other.
  EXPECT_EQ(CatalogTypeFactory::Create("unknown"), CatalogType::Unknown);
  EXPECT_EQ(warnings.back(), "CatalogType: Unsupported catalog type unknown");
  EXPECT_EQ(CatalogTypeExtensions::AsString(CatalogType::LiveOps), "liveops");
  EXPECT_EQ(CatalogTypeExtensions::AsString(CatalogType(99)), "unknown");
}

TEST(CatalogTest, AnswersKeepTheOneCatalogueWhenTheListIsNone) {
  const auto data = Factory<ICatalogData>::Parse(*KeptJson::Parse(R"({"catalogs": {}, "catalog": {}})"));
  EXPECT_TRUE(data->Catalog);
  EXPECT_FALSE(data->Catalogs);
}

TEST(PaymentTransactionTest, ListedAwardsWinOverTheTransactionsOwn) {
  // Returns "absent" for a null list and otherwise the award type names joined together, so ""
  // stands for an empty list.
  const auto types = [](const std::string& members) {
    const auto payment =
        Read<DataContracts::PaymentTransaction>(R"({"award_data": {"amount": 1})" + members + "}");
    std::string types = payment->Awards ? "" : "absent";
    // Both branches yield a vector by value, which the loop keeps alive while it runs.
    for (const auto& award : payment->Awards ? *payment->Awards : std::vector<Ref<IAward>>()) {
      types += AwardTypeResolver.Text(award->Type);
    }
    return types;
  };
  EXPECT_EQ(types(""), "absent");
  EXPECT_EQ(types(R"(, "type": "gems")"), "gems");
  // The type is present but can't be made into an award, which gives an empty list and not a null
  // one.
  EXPECT_EQ(types(R"(, "type": "vault")"), "");
  EXPECT_EQ(types(R"(, "type": "gems", "awards": [{"type": "coins"}])"), "coins");
  EXPECT_EQ(types(R"(, "type": "gems", "awards": {})"), "gems");
}

TEST(PaymentsConsumedTest, TheSinglePaymentComesBehindTheListed) {
  // The single payment stands first in the text, which shows that the order of the result doesn't
  // follow the order of the keys.
  const auto data = Read<PaymentsConsumedData>(R"({"payment": {"amount": 16777217, "transaction_id": "c"},
      "payments": [{"transaction_id": "a"}, {"transaction_id": "b"}], "displayad": {}})");
  ASSERT_EQ(data->Payments->size(), 3);
  EXPECT_EQ(data->Payments->at(1)->TransactionId, "b");
  EXPECT_EQ(data->Payments->at(2)->TransactionId, "c");
  // 16777217 is 2^24 + 1, the smallest positive integer that a float can't hold; a float Amount
  // would turn it into 16777216.
  EXPECT_EQ(data->Payments->at(2)->Amount, 16777217);
  EXPECT_TRUE(data->DisplayAd);

  const auto none = Read<PaymentsConsumedData>("{}");
  EXPECT_TRUE(none->Payments->empty());
  EXPECT_TRUE(none->UpsalePayments->empty());
  EXPECT_FALSE(none->DisplayAd);
}

TEST(PaymentCreatedTest, FinalAwardsThatCannotBeReadDontCostTheAnswer) {
  // The leading null in awards_info is skipped, so front() is the object that holds the final
  // awards.
  const auto read = [](const std::string& finalAwards) {
    const auto data = Read<PaymentCreatedData>(
        R"({"upsale_payment": {"awards_info": [null, {"applied_enhancement": null, "final_awards": )" +
        finalAwards + "}]}}");
    return data->UpsalePayment->AwardsInfo->front()->FinalAwards;
  };
  EXPECT_FALSE(read("null"));
  const auto awards = read(R"([{"amount": 5}, {"type": "gems"}])");
  ASSERT_EQ(awards->size(), 2);
  // The entry without a type keeps its place as a null reference, so the gems award stays second.
  EXPECT_FALSE(awards->front());
  EXPECT_EQ(awards->back()->Type, AwardType::Gems);
}

TEST(PaymentCreatedTest, AWheelSegmentNeedsItsColour) {
  const auto json =
      KeptJson::Parse(R"({"upsale_wheel_multipliers": [{"id": 1, "multiplier": 2, "color": "red"}]})");
  const auto data = Factory<IPaymentCreatedData>::Parse(*json);
  EXPECT_EQ(data->UpsaleWheelMultipliers->front()->SegmentType, "");
  // One segment without its colour makes the whole answer null, not just the segment.
  EXPECT_FALSE(Factory<IPaymentCreatedData>::Parse(
      *KeptJson::Parse(R"({"upsale_wheel_multipliers": [{"id": 1, "multiplier": 2}]})")));
}

}  // namespace
}  // namespace Veltro
