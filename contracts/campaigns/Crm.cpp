/*
 * Reads campaign messages and the answers that carry them. The answers read their ErrorableData
 * part first, then the player and, where a campaign was triggered, the message.
 */
#include "contracts/campaigns/Crm.h"

#include "contracts/campaigns/CrmDeliveryMethod.h"
#include "contracts/player/Player.h"

namespace Veltro {

void DataContracts::Crm::Read(const JsonValue& json) {
  // Keys that are not read below survive in this text.
  if (!json.IsNull()) Json = json.Compact();
  Optional(json, "offer_id", OfferId);
  Optional(json, "priority", Priority);
  NonNull(json, "expiry_in", Expiration);
  NonNull(json, "expiry_in_per_user", ExpiryInPerUser);
  Optional(json, "delivery_delay", Delay);
  // Without the key DeliveryMethod stays null; with an unrecognised type it becomes a
  // CrmUnknownDeliveryMethod.
  if (const auto method = json.Find("delivery_method")) DeliveryMethod = CrmDeliveryMethod::Create(*method);
  Optional(json, "default", IsDefault);
}

void CrmActionLoggedData::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Nested<Player>(json, "user", User);
}

void CrmTriggeredMembers::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Nested<Player>(json, "user", User);
  Nested<DataContracts::Crm>(json, "crm", Crm);
}

}  // namespace Veltro
