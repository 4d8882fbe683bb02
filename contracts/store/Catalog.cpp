/*
 * Turns store JSON into catalogs and piggy bank records, with one table mapping catalog types to
 * their names and back. CatalogData and PiggyBank read their catalogs through Catalog::Read, which
 * hands products on to Product::Read and can reach itself again through the upsale catalog. A type
 * name that the table lacks becomes Unknown with a warning, and reading goes on.
 */
#include "contracts/store/Catalog.h"

#include "base/Format.h"
#include "contracts/registry/Registry.h"

namespace Veltro {
namespace {

// Unknown has no entry: Create returns it for a text that isn't listed, and AsString supplies its
// name.
constexpr auto CatalogTypeNames = NamesOf<CatalogType>({{CatalogType::Crm, "crm"},
                                                        {CatalogType::Displayad, "displayad"},
                                                        {CatalogType::External, "external"},
                                                        {CatalogType::General, "general"},
                                                        {CatalogType::PiggyBank, "piggy_bank"},
                                                        {CatalogType::Promo, "promo"},
                                                        {CatalogType::Test, "test"},
                                                        {CatalogType::Upsale, "upsale"},
                                                        {CatalogType::Vip, "vip"},
                                                        {CatalogType::Subscription, "subscription"},
                                                        {CatalogType::DripPackage, "drip_package"},
                                                        {CatalogType::LiveOps, "liveops"},
                                                        {CatalogType::BattlePass, "battle_pass"}});

}  // namespace

// Case matters: "vip" gives Vip, while "VIP" gives Unknown and a warning.
CatalogType CatalogTypeFactory::Create(const Text& text) {
  const CatalogType type = CatalogTypeNames.Create(text);
  if (type == CatalogType::Unknown) {
    DataContracts::Logger::Warn.Raise("CatalogType", Format("Unsupported catalog type {0}", text));
  }
  return type;
}

std::string CatalogTypeExtensions::AsString(CatalogType type) {
  // A value without an entry yields an empty text, so Unknown and a number outside the enum, such
  // as 99, both come out as "unknown".
  const std::string_view text = CatalogTypeNames.Text(type);
  return std::string(text.empty() ? "unknown" : text);
}

void Catalog::Read(const JsonValue& json) {
  Optional(json, "id", Id);
  Optional(json, "catalog_id", CatalogId);
  Optional(json, "name", Name);
  if (const auto type = json.Find("type")) Type = CatalogTypeFactory::Create(type->AsText());
  Optional(json, "skin_type", SkinType);
  Optional(json, "description", Description);
  Nested<Product>(json, "base_product", BaseProduct);
  // A null entry is kept as a null reference, so check each product before use. In ad_products
  // below, a null becomes an empty product instead.
  EachItemBy(json, "products", Products,
             [](const JsonValue& item) { return item.IsNull() ? Ref<IProduct>() : ToObject<Product>(item); });
  EachItem<Product>(json, "ad_products", AdvertisementProducts);
  // Just one key is read: where both are present, "upsale" wins and "upsale_catalog" is ignored.
  Nested<Catalog>(json, json.Has("upsale") ? "upsale" : "upsale_catalog", UpsaleCatalog);
}

void CatalogData::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  // The type needs its namespace here because the member Catalog hides it inside the struct.
  Nested<Veltro::Catalog>(json, "catalog", Catalog);
  Nested<Veltro::Catalog>(json, "upsale_catalog", UpsaleCatalog);
  // A value that is no array, such as {}, leaves the list null and doesn't fail the answer.
  EachItem<Veltro::Catalog>(json, "catalogs", Catalogs, Absent::AlsoNoArray);
}

void PiggyBank::Read(const JsonValue& json) {
  Optional(json, "id", Id);
  Optional(json, "name", Name);
  Optional(json, "unlock_level", UnlockLevel);
  Optional(json, "seed_amount", SeedAmount);
  Optional(json, "current_balance", CurrentBalance);
  Optional(json, "current_perc_balance", CurrentPercBalance);
  Optional(json, "display_level", DisplayLevel);
  Optional(json, "display_text", DisplayText);
  Nested<Veltro::Catalog>(json, "catalog", Catalog);
}

void PiggyBankUpdate::Read(const JsonValue& json) {
  Optional(json, "current_balance", CurrentBalance);
  // The key is the same as in PiggyBank, though the field's name differs.
  Optional(json, "current_perc_balance", CurrentPercentageBalance);
  Optional(json, "notify_user", NotifyUser);
  Optional(json, "display_level", DisplayLevel);
}

}  // namespace Veltro
