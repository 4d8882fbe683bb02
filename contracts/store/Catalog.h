#pragma once

#include "contracts/registry/Errors.h"
#include "contracts/store/Product.h"

namespace Veltro {

enum class CatalogType : std::int32_t {
  Unknown,
  Crm,
  Displayad,
  External,
  General,
  PiggyBank,
  Promo,
  Test,
  Upsale,
  Vip,
  Subscription,
  DripPackage,
  LiveOps,
  BattlePass
};

struct CatalogTypeFactory {
  static CatalogType Create(const Text& text);  // an unknown one is warned of
};
struct CatalogTypeExtensions {
  static std::string AsString(CatalogType type);
};

// The products that a screen or campaign shows together.
struct Catalog : IJsonReadable {
  Text Id;
  Text CatalogId;
  Text Name;
  CatalogType Type = CatalogType::Unknown;
  Text SkinType;
  Text Description;
  List<Ref<IProduct>> Products;  // null where a null was sent
  Ref<IProduct> BaseProduct;
  List<Ref<IProduct>> AdvertisementProducts;
  Ref<const Catalog> UpsaleCatalog;

  void Read(const JsonValue& json) override;
};
using ICatalog = const Catalog;

struct CatalogData : ErrorableData {
  Ref<ICatalog> Catalog;
  Ref<ICatalog> UpsaleCatalog;
  List<Ref<ICatalog>> Catalogs;

  void Read(const JsonValue& json) override;
};
using ICatalogData = const CatalogData;

// Fills up while the player plays, and is then for sale.
struct PiggyBank : IJsonReadable {
  std::int32_t Id = 0;
  Text Name;
  std::int32_t UnlockLevel = 0;
  std::int64_t SeedAmount = 0;
  std::int64_t CurrentBalance = 0;
  float CurrentPercBalance = 0;
  Text DisplayLevel;
  Text DisplayText;
  Ref<ICatalog> Catalog;

  void Read(const JsonValue& json) override;
};
using IPiggyBank = const PiggyBank;

struct PiggyBankUpdate : IJsonReadable {
  std::int64_t CurrentBalance = 0;
  float CurrentPercentageBalance = 0;
  bool NotifyUser = false;
  Text DisplayLevel;

  void Read(const JsonValue& json) override;
};
using IPiggyBankUpdate = const PiggyBankUpdate;

}  // namespace Veltro
