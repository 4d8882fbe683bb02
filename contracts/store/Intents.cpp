/*
 * Converts purchase intents to and from JSON and reads the answer to their registration. Read and
 * Write repeat the same keys, so a key has to change in both.
 */
#include "contracts/store/Intents.h"

namespace Veltro {

void IntentMetadata::Read(const JsonValue& json) {
  Required(json, "store_product_id", StoreProductId);
  Required(json, "product_id", ProductId);
  Required(json, "catalog_id", CatalogId);
  // A null is accepted here and leaves OfferId unset, unlike the required ids above.
  NonNull(json, "offer_id", OfferId);
}
void IntentMetadata::Write(JsonWriter& json) const {
  json.Key("store_product_id").Value(StoreProductId);
  json.Key("product_id").Value(ProductId);
  json.Key("catalog_id").Value(CatalogId);
  WriteOptional(json, "offer_id", OfferId);
}

void UpsaleIntentMetadata::Read(const JsonValue& json) {
  Required(json, "store_product_id", StoreProductId);
  // The field is an optional, so an unset pack stays distinct from pack 0.
  NonNull(json, "upsale_set_pack_id", UpsaleSetPackId);
}
void UpsaleIntentMetadata::Write(JsonWriter& json) const {
  json.Key("store_product_id").Value(StoreProductId);
  WriteOptional(json, "upsale_set_pack_id", UpsaleSetPackId);
}

void RegisterIntentResponse::Read(const JsonValue& json) { NonNull(json, "intent_id", IntentId); }

}  // namespace Veltro
