/*
 * Reads what the shop sells: products, their prices, and upsell offers with their awards. An
 * upsell offer is read as a Product first and then gets its own members. Absent members keep the
 * defaults of the header, and an unsupported product type becomes Unknown with a warning.
 */
#include "contracts/store/Product.h"

#include "base/Format.h"
#include "contracts/registry/Registry.h"
#include "contracts/rewards/Award.h"

namespace Veltro {

ProductType ProductTypeResolver::ToProductType(const Text& text) {
  // Names match exactly, so "coins" is found and "Coins" is not. Unknown is left out because it is
  // the result for a text without a match.
  static constexpr auto Names =
      NamesOf<ProductType>({{ProductType::AllocatedItem, "allocated_item"},
                            {ProductType::Bundle, "bundle"},
                            {ProductType::Coins, "coins"},
                            {ProductType::Token, "token"},
                            {ProductType::UpsaleWheel, "upsale_wheel"},
                            {ProductType::DripPackage, "drip_package"},
                            {ProductType::Subscription, "subscription"},
                            {ProductType::PiggyBank, "piggy_bank"},
                            {ProductType::DisplayAd, "displayad"},
                            {ProductType::LiveOpsCollectible, "liveops_collectible"}});
  const ProductType type = Names.Create(text);
  if (type == ProductType::Unknown) {
    DataContracts::Logger::Warn.Raise("ProductType", Format("Unsupported product type {0}", text));
  }
  return type;
}

void DataContracts::Price::Read(const JsonValue& json) {
  Optional(json, "amount", Amount);
  Optional(json, "currency", Currency);
}

void Product::Read(const JsonValue& json) {
  Optional(json, "id", Id);
  if (const auto type = json.Find("product_type")) Type = ProductTypeResolver::ToProductType(type->AsText());
  Optional(json, "product_id", ProductId);
  Optional(json, "free_trial", IsFreeTrial);
  // The length is sent in days: 7 becomes 604800 seconds. The floating-point factor keeps the
  // multiplication out of integer arithmetic.
  if (const auto days = json.Find("free_trial_length")) FreeTrialLength = ToTimeSpan(86400.0 * days->AsInt());
  Optional(json, "name", Name);
  Optional(json, "description", Description);
  Optional(json, "facebook_meta_url", MetaUrl);
  Optional(json, "game_amount", GameAmount);
  // Null is accepted here and leaves 0, while a null game_amount above throws.
  NonNull(json, "old_game_amount", OldGameAmount);
  NonNull(json, "coin_bonus_amount_percent", CoinBonusAmountPercent);
  Optional(json, "game_currency", GameCurrency);
  Optional(json, "loyalty_points", LoyaltyPoints);
  // A null price still creates a Price, with its members unset; without the key the reference
  // stays null.
  Nested<DataContracts::Price>(json, "price", Price);
  EachItem<DataContracts::Price>(json, "additional_prices", AdditionalPrices);
  Optional(json, "best_value", IsBestValue);
  Optional(json, "most_popular", IsMostPopular);
  NonNull(json, "ftd", IsFirstTimeDeposit);
  Optional(json, "bonus_percent", BonusPercent);
  NonNull(json, "store_product_id", StoreProductId);
  // Awards of an unsupported type are left out, so the list may be shorter than the array and
  // positions don't match.
  EachKnownItem(json, "awards", Awards, &Award::Create, Absent::AlsoNoArray);
}

void UpsaleAward::Read(const JsonValue& json) {
  // The member Award hides the type, hence the qualified name.
  if (const auto award = json.Find("award")) Award = Veltro::Award::Create(*award);
  Items<Enhancement>(json, "possible_enhancements", PossibleEnhancements);
}

void DataContracts::UpsaleOffer::Read(const JsonValue& json) {
  Product::Read(json);
  Optional(json, "upsale_set_pack_id", UpsaleSetPackId);
  Items<UpsaleAward>(json, "upsale_awards", UpsaleAwards);
}

}  // namespace Veltro
