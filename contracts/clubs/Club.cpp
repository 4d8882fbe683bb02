#include "contracts/clubs/Club.h"

namespace Veltro {

void Faye::Read(const JsonValue& json) {
  NonNull(json, "secure_url", SecureUrl);
  NonNull(json, "channel", Channel);
}

namespace ClubsClient {

void Club::Read(const JsonValue& json) {
  NonNull(json, "id", Id);
  NonNull(json, "affiliation", Affiliation, AffiliationConverter);
  NonNull(json, "members_number", MembersNumber);
  NonNull(json, "logo_main_id", LogoMainId);
  NonNull(json, "logo_background_id", LogoBackgroundId);
  NonNull(json, "logo_hex", LogoHex);
}

void Clubs::Read(const JsonValue& json) { EachItem<Club>(json, "clubs", ClubsData, Absent::AlsoNull); }

}  // namespace ClubsClient
}  // namespace Veltro
