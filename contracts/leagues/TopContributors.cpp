/*
 * Reads and writes the list of top contributors, each with an optional profile and club.
 * TopContributors goes through its entries, each entry hands its parts to PlayerProfile and Club,
 * and these do the same for the Facebook details and the club's league status. Fields may be
 * missing and are then left out on writing, except for a profile's user_id and default_name, which
 * must be there.
 */
#include "contracts/leagues/TopContributors.h"

#include "contracts/player/ReadKnown.h"

namespace Veltro {
namespace LeaguesClient {

void FacebookInfo::Read(const JsonValue& json) {
  NonNull(json, "name", Name);
  // An unknown country leaves the field empty and logs a warning, so the rest of the record can
  // still be read.
  ReadCountry(json, "country_code", CountryCode, CountryCodeConverter());
  NonNull(json, "avatar_url", AvatarUrl);
}

void FacebookInfo::Write(JsonWriter& json) const {
  WriteOptional(json, "name", Name);
  WriteOptional(json, "country_code", CountryCode, CountryCodeConverter());
  WriteOptional(json, "avatar_url", AvatarUrl);
}

void PlayerProfile::Read(const JsonValue& json) {
  Required(json, "user_id", UserId);
  Required(json, "default_name", DefaultName);
  NonNull(json, "name", Name);
  NonNull(json, "description", Description);
  ReadCountry(json, "country_code", CountryCode, CountryCodeConverter());
  NonNull(json, "avatar_id", AvatarId);
  // Qualified, since FacebookInfo alone means the member here.
  Nested<LeaguesClient::FacebookInfo>(json, "facebook_info", FacebookInfo, Absent::AlsoNull);
}

void PlayerProfile::Write(JsonWriter& json) const {
  json.Key("user_id").Value(UserId);
  json.Key("default_name").Value(DefaultName);
  WriteOptional(json, "name", Name);
  WriteOptional(json, "description", Description);
  WriteOptional(json, "country_code", CountryCode, CountryCodeConverter());
  WriteOptional(json, "avatar_id", AvatarId);
  WriteOptional(json, "facebook_info", FacebookInfo);
}

// No key is required, so a club of which nothing is known is still a record, and comes out as {}.
void Club::Read(const JsonValue& json) {
  NonNull(json, "id", Id);
  NonNull(json, "name", Name);
  NonNull(json, "restricted", Restricted);
  NonNull(json, "description", Description);
  // A club's country is a word such as norway, while a player's is a code such as AF, so each has
  // its own converter and the two can't be exchanged.
  ReadCountry(json, "country", Country, CountriesConverter());
  ReadKnown(json, "affiliation", Affiliation, AffiliationConverter, "animal");
  NonNull(json, "logo_main_id", LogoMainId);
  NonNull(json, "logo_background_id", LogoBackgroundId);
  NonNull(json, "logo_hex", LogoHex);
  NonNull(json, "members_number", MembersNumber);
  NonNull(json, "members_max", MembersMax);
  NonNull(json, "current_member_id", CurrentMemberId);
  Nested<LeaguesClient::ClubLeaguesOverallParticipationStatus>(
      json, "leagues_overall_participation_status", LeaguesOverallParticipationStatus, Absent::AlsoNull);
}

void Club::Write(JsonWriter& json) const {
  WriteOptional(json, "id", Id);
  WriteOptional(json, "name", Name);
  WriteOptional(json, "restricted", Restricted);
  WriteOptional(json, "description", Description);
  WriteOptional(json, "country", Country, CountriesConverter());
  WriteOptional(json, "affiliation", Affiliation, AffiliationConverter);
  WriteOptional(json, "logo_main_id", LogoMainId);
  WriteOptional(json, "logo_background_id", LogoBackgroundId);
  WriteOptional(json, "logo_hex", LogoHex);
  WriteOptional(json, "members_number", MembersNumber);
  WriteOptional(json, "members_max", MembersMax);
  WriteOptional(json, "current_member_id", CurrentMemberId);
  WriteOptional(json, "leagues_overall_participation_status", LeaguesOverallParticipationStatus);
}

}  // namespace LeaguesClient

// Both parts are read only if they are there; a missing or null one gives a null Ref, so callers
// must check PlayerProfile and Club before use.
void TopContributorData::Read(const JsonValue& json) {
  NonNull(json, "user_id", UserId);
  NonNull(json, "points", Points);
  Nested<LeaguesClient::PlayerProfile>(json, "player_profile", PlayerProfile, Absent::AlsoNull);
  Nested<LeaguesClient::Club>(json, "club", Club, Absent::AlsoNull);
}

void TopContributorData::Write(JsonWriter& json) const {
  WriteOptional(json, "user_id", UserId);
  WriteOptional(json, "points", Points);
  WriteOptional(json, "player_profile", PlayerProfile);
  WriteOptional(json, "club", Club);
}

void TopContributors::Read(const JsonValue& json) {
  EachItem<TopContributorData>(json, "leaderboard", Leaderboard, Absent::AlsoNull);
}

void TopContributors::Write(JsonWriter& json) const { WriteOptional(json, "leaderboard", Leaderboard); }

}  // namespace Veltro
