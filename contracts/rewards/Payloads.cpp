/*
 * Reads the token and collectible contents that awards and recurring rewards carry.
 */
#include "contracts/rewards/Payloads.h"

namespace Veltro {

void Tokens::Read(const JsonValue& json) {
  Optional(json, "token_type", Type, ConvertType);
  // Read as 64 bits and then cut to the low 32, so 4294967301 becomes 5 instead of failing.
  if (const auto amount = json.Find("amount")) Amount = static_cast<std::int32_t>(amount->AsLong());
  EpochDate(json, "token_expiration", TokenExpiration);
  Optional(json, "benefit_expiration", BenefitExpiration);
}

void LiveOpsCollectible::Read(const JsonValue& json) {
  Optional(json, "event_internal_name", EventInternalName);
  Optional(json, "collectible_internal_name", CollectibleInternalName);
  Optional(json, "quantity", Quantity);
}

}  // namespace Veltro
