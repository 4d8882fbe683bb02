/*
 * Reads public profiles and the player's changes to them, and writes the changes back. Country
 * codes pass through CountryCodeConverter, which searches one text made from the same macro list
 * as the enum, so names and values can't drift apart. The converter throws for an unknown code,
 * and ReadCountry turns that into a warning, so the rest of the profile is still read.
 */
#include "contracts/player/PublicProfile.h"

#include "contracts/player/ReadKnown.h"

namespace Veltro {
namespace {

// Two steps are needed: the outer macro expands the list before # turns it into text. Called
// directly, # would give the name VELTRO_COUNTRIES.
#define VELTRO_TEXT_OF(...) #__VA_ARGS__
#define VELTRO_TEXT_OF_LIST(list) VELTRO_TEXT_OF(list)
constexpr std::string_view Countries = VELTRO_TEXT_OF_LIST((VELTRO_COUNTRIES));  // "(AF, AX, ...)"
// Two letters, a comma and a space. The code at index i starts at 1 + 4 * i, past the opening
// bracket: AF at 1, AX at 5, AL at 9.
constexpr std::size_t Stride = 4;
// The division is exact: the two brackets make up for the comma and space that the last code
// lacks, so n codes take 4 * n characters.
constexpr std::size_t CountryCount = Countries.size() / Stride;

}  // namespace

// The position in the text is the enum value, so "AL", found at index 2, becomes CountryCode::AL.
// Lower case doesn't match, and a null text or another length goes straight to the throw.
PlayerProfileClient::CountryCode PlayerProfileClient::CountryCodeConverter::FromString(const Text& text) {
  if (text && text->size() == 2) {
    for (std::size_t i = 0; i < CountryCount; ++i) {
      if (Countries.substr(1 + i * Stride, 2) == *text) return static_cast<CountryCode>(i);
    }
  }
  ThrowUnsupportedText(text);
}

std::string PlayerProfileClient::CountryCodeConverter::ToString(CountryCode value) {
  const auto index = static_cast<std::size_t>(value);
  // A negative value becomes a huge index in the cast, so this one check covers both ends.
  if (index >= CountryCount) ThrowUnsupportedValue(static_cast<std::int64_t>(value));
  return std::string(Countries.substr(1 + index * Stride, 2));
}

void GoogleInfo::Read(const JsonValue& json) {
  NonNull(json, "name", Name);
  NonNull(json, "avatar_url", AvatarUrl);
}

void AppleInfo::Read(const JsonValue& json) { NonNull(json, "name", Name); }

void PlayerProfileClient::FacebookInfo::Read(const JsonValue& json) {
  NonNull(json, "name", Name);
  NonNull(json, "avatar_url", AvatarUrl);
  ReadCountry(json, "country_code", CountryCode, CountryCodeConverter());
}

void PlayerProfileClient::PlayerProfile::Read(const JsonValue& json) {
  Required(json, "user_id", UserId);
  Required(json, "default_name", DefaultName);
  NonNull(json, "name", Name);
  NonNull(json, "description", Description);
  ReadCountry(json, "country_code", CountryCode, CountryCodeConverter());
  NonNull(json, "avatar_id", AvatarId);
  Nested<PlayerProfileClient::FacebookInfo>(json, "facebook_info", FacebookInfo, Absent::AlsoNull);
  Nested<Veltro::GoogleInfo>(json, "google_info", GoogleInfo, Absent::AlsoNull);
  Nested<Veltro::AppleInfo>(json, "apple_info", AppleInfo, Absent::AlsoNull);
}

void PlayerProfileClient::InlineResponse200::Read(const JsonValue& json) {
  EachItem<PlayerProfile>(json, "player_profiles", PlayerProfiles, Absent::AlsoNull);
}

void PlayerProfileUpdate::Read(const JsonValue& json) {
  NonNull(json, "name", Name);
  NonNull(json, "description", Description);
  ReadCountry(json, "country_code", CountryCode, PlayerProfileClient::CountryCodeConverter());
  NonNull(json, "avatar_id", AvatarId);
}
void PlayerProfileUpdate::Write(JsonWriter& json) const {
  WriteOptional(json, "name", Name);
  WriteOptional(json, "description", Description);
  if (CountryCode) {
    // A value outside the list makes ToString throw when part of the object is already written, so
    // the code must be a listed one.
    json.Key("country_code").Value(PlayerProfileClient::CountryCodeConverter::ToString(*CountryCode));
  }
  WriteOptional(json, "avatar_id", AvatarId);
}

}  // namespace Veltro
