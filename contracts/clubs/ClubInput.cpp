/*
 * Reads and writes the bodies that go to the clubs service and the validation errors that come
 * back. An empty optional is left out of the JSON, so a ClubInput with just its name set sends
 * only that key. ValidationError reads its list through ValidationErrorContent, which pairs a
 * field with its messages.
 */
#include "contracts/clubs/ClubInput.h"

#include "contracts/clubs/ValidationErrorContent.h"
#include "contracts/player/ReadKnown.h"

namespace Veltro {

void ClubInput::Read(const JsonValue& json) {
  NonNull(json, "name", Name);
  NonNull(json, "description", Description);
  ReadCountry(json, "country", Country, ClubsClient::CountriesConverter());
  // Goes through NonNull and not through ReadKnown as in Club::Read, so do not count on the
  // warning and the empty field that an unknown word gives there.
  NonNull(json, "affiliation", Affiliation, AffiliationConverter);
  NonNull(json, "logo_main_id", LogoMainId);
  NonNull(json, "logo_background_id", LogoBackgroundId);
  NonNull(json, "logo_hex", LogoHex);
  NonNull(json, "restricted", Restricted);
}

void ClubInput::Write(JsonWriter& json) const {
  WriteOptional(json, "name", Name);
  WriteOptional(json, "description", Description);
  WriteOptional(json, "country", Country, ClubsClient::CountriesConverter());
  WriteOptional(json, "affiliation", Affiliation, AffiliationConverter);
  WriteOptional(json, "logo_main_id", LogoMainId);
  WriteOptional(json, "logo_background_id", LogoBackgroundId);
  WriteOptional(json, "logo_hex", LogoHex);
  WriteOptional(json, "restricted", Restricted);
}

void MemberInput::Read(const JsonValue& json) { NonNull(json, "role", Role, RolesConverter); }

void MemberInput::Write(JsonWriter& json) const { WriteOptional(json, "role", Role, RolesConverter); }

void RemoveMemberBody::Read(const JsonValue& json) {
  EachItemBy(json, "member_ids", MemberIds, &JsonValue::AsInt, Absent::AlsoNull);
}

void RemoveMemberBody::Write(JsonWriter& json) const {
  // A null list writes no key at all, while an empty one is written as "member_ids":[].
  if (!MemberIds) return;
  json.Key("member_ids").BeginArray();
  for (const std::int32_t id : *MemberIds) json.Value(id);
  json.EndArray();
}

namespace ClubsClient {

void ValidationErrorContent::Read(const JsonValue& json) {
  Required(json, "field", Field);
  // An error without this key is refused, and the whole ValidationError with it. An empty list is
  // accepted and written back as [].
  EachItemBy(json, "messages", Messages, &JsonValue::AsString, Absent::Fails);
}

void ValidationErrorContent::Write(JsonWriter& json) const {
  json.Key("field").Value(Field);
  json.Key("messages").BeginArray();
  for (const std::string& message : *Messages) json.Value(message);
  json.EndArray();
}

}  // namespace ClubsClient

void ValidationError::Read(const JsonValue& json) {
  EachItem<ClubsClient::ValidationErrorContent>(json, "errors", Errors, Absent::AlsoNull);
}

void ValidationError::Write(JsonWriter& json) const { WriteOptional(json, "errors", Errors); }

}  // namespace Veltro
