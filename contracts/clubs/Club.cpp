#include "contracts/clubs/Club.h"

namespace Veltro {

void Faye::Read(const JsonValue& json) {
  NonNull(json, "secure_url", SecureUrl);
  NonNull(json, "channel", Channel);
}

namespace ClubsClient {

void Club::Read(const JsonValue& json) {
  NonNull(json, "id", Id);
  NonNull(json, "members_number", MembersNumber);
}

}  // namespace ClubsClient
}  // namespace Veltro
