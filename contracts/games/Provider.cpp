/*
 * Reads two kinds of provider from JSON: the catalogue's turns "name" into an enum, the starting
 * game's keeps it as text.
 */
#include "contracts/games/Provider.h"

namespace Veltro {

void Configuration::Provider::Read(const JsonValue& json) {
  Optional(json, "name", Type, ProviderTypeFactory);
}

void DataContracts::Provider::Read(const JsonValue& json) {
  Optional(json, "name", Name);
  Optional(json, "call_endpoint", CallEndpoint);
  Optional(json, "partner_id", PartnerId);
  Optional(json, "client_authorization_url", ClientAuthorizationUrl);
}

}  // namespace Veltro
