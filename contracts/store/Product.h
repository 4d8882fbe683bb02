#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

struct Award;
struct Enhancement;

enum class ProductType : std::int32_t {
  Unknown,
  AllocatedItem,
  Bundle,
  Coins,
  Token,
  UpsaleWheel,
  DripPackage,
  Subscription,
  PiggyBank,
  DisplayAd,
  LiveOpsCollectible
};

struct ProductTypeResolver {
  static ProductType ToProductType(const Text& text);  // an unknown one is warned of
};

namespace DataContracts {

struct Price : IJsonReadable {
  float Amount = 0;
  Text Currency;

  void Read(const JsonValue& json) override;
};

}  // namespace DataContracts

using IPrice = const DataContracts::Price;

// What the shop sells.
struct Product : IJsonReadable {
  Text Id;
  ProductType Type = ProductType::Unknown;
  Text ProductId;
  bool IsFreeTrial = false;
  TimeSpan FreeTrialLength;
  Text Name;
  Text Description;
  Text MetaUrl;
  std::int64_t GameAmount = 0;
  std::int64_t OldGameAmount = 0;
  std::int64_t CoinBonusAmountPercent = 0;
  Text GameCurrency;
  std::int64_t LoyaltyPoints = 0;
  Ref<IPrice> Price;
  List<Ref<IPrice>> AdditionalPrices;
  bool IsBestValue = false;
  bool IsMostPopular = false;
  bool IsFirstTimeDeposit = false;
  float BonusPercent = 0;
  Text StoreProductId;  // in the platform's own store
  List<Ref<const Award>> Awards;

  void Read(const JsonValue& json) override;
};
using IProduct = const Product;

// An award of an upsell offer, and what may come on top.
struct UpsaleAward : IJsonReadable {
  Ref<const Veltro::Award> Award;
  List<Ref<const Enhancement>> PossibleEnhancements;

  void Read(const JsonValue& json) override;
};
using IUpsaleAward = const UpsaleAward;

namespace DataContracts {

// Sold right after another purchase.
struct UpsaleOffer : Product {
  std::int64_t UpsaleSetPackId = 0;
  List<Ref<IUpsaleAward>> UpsaleAwards;

  void Read(const JsonValue& json) override;
};
using IUpsaleOffer = const UpsaleOffer;

}  // namespace DataContracts
}  // namespace Veltro
