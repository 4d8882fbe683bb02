/*
 * Moves club records between JSON and their fields, with one Read and one Write per record.
 * Reading runs from the outside in: ClubObject, JoinResponse and SingleClub hand their "club" part
 * to Club::Read, which hands on the members and the league standing. An optional field that is
 * missing stays empty on reading and is left out on writing. Keep the keys of a Read and its Write
 * the same and in the same order, because the tests compare the written text with the text that
 * was read.
 */
#include "contracts/clubs/Club.h"

#include "contracts/player/ReadKnown.h"

namespace Veltro {

void ClubMembers::Read(const JsonValue& json) {
  NonNull(json, "user_id", UserId);
  NonNull(json, "member_id", MemberId);
  // A role that RolesConverter does not know is logged as a warning and leaves Role empty, while
  // the other fields are still read. The last argument is the word used in the message: "guest"
  // gives "Unknown role [guest]".
  ReadKnown(json, "role", Role, RolesConverter, "role");
  NonNull(json, "is_chat_allowed", IsChatAllowed);
}

void ClubMembers::Write(JsonWriter& json) const {
  WriteOptional(json, "user_id", UserId);
  WriteOptional(json, "member_id", MemberId);
  WriteOptional(json, "role", Role, RolesConverter);
  WriteOptional(json, "is_chat_allowed", IsChatAllowed);
}

void ClubLeaguesOverallParticipationStatusLastKnownUpdate::Read(const JsonValue& json) {
  NonNull(json, "tier_id", TierId);
  NonNull(json, "points", Points);
  NonNull(json, "rank", Rank);
  ReadKnown(json, "promotion_status", PromotionStatus, ParticipantStatusTypes::PromotionStatusEnumConverter,
            "promotion status");
}

void ClubLeaguesOverallParticipationStatusLastKnownUpdate::Write(JsonWriter& json) const {
  WriteOptional(json, "tier_id", TierId);
  WriteOptional(json, "points", Points);
  WriteOptional(json, "rank", Rank);
  WriteOptional(json, "promotion_status", PromotionStatus,
                ParticipantStatusTypes::PromotionStatusEnumConverter);
}

void ClubLeaguesOverallParticipationStatus::Read(const JsonValue& json) {
  NonNull(json, "current_tier_id", CurrentTierId);
  NonNull(json, "previous_tier_id", PreviousTierId);
  // The standing is valid without this part: LastKnownUpdate then stays null, and Write omits the
  // key.
  Nested<ClubLeaguesOverallParticipationStatusLastKnownUpdate>(json, "last_known_update", LastKnownUpdate,
                                                               Absent::AlsoNull);
}

void ClubLeaguesOverallParticipationStatus::Write(JsonWriter& json) const {
  WriteOptional(json, "current_tier_id", CurrentTierId);
  WriteOptional(json, "previous_tier_id", PreviousTierId);
  WriteOptional(json, "last_known_update", LastKnownUpdate);
}

void Faye::Read(const JsonValue& json) {
  NonNull(json, "secure_url", SecureUrl);
  NonNull(json, "channel", Channel);
}

void Faye::Write(JsonWriter& json) const {
  WriteOptional(json, "secure_url", SecureUrl);
  WriteOptional(json, "channel", Channel);
}

namespace ClubsClient {

void Club::Read(const JsonValue& json) {
  NonNull(json, "id", Id);
  NonNull(json, "name", Name);
  NonNull(json, "restricted", Restricted);
  NonNull(json, "description", Description);
  ReadCountry(json, "country", Country, CountriesConverter());
  // The message speaks of an animal and not of the key, so "griffin" gives "Unknown animal
  // [griffin]" and the club is kept without an affiliation.
  ReadKnown(json, "affiliation", Affiliation, AffiliationConverter, "animal");
  NonNull(json, "members_number", MembersNumber);
  NonNull(json, "members_max", MembersMax);
  EachItem<ClubMembers>(json, "members", Members, Absent::AlsoNull);
  NonNull(json, "current_member_id", CurrentMemberId);
  ReadKnown(json, "current_member_role", CurrentMemberRole, RolesConverter, "role");
  NonNull(json, "logo_main_id", LogoMainId);
  NonNull(json, "logo_background_id", LogoBackgroundId);
  NonNull(json, "logo_hex", LogoHex);
  Nested<ClubLeaguesOverallParticipationStatus>(json, "leagues_overall_participation_status",
                                                LeaguesOverallParticipationStatus, Absent::AlsoNull);
}

void Club::Write(JsonWriter& json) const {
  WriteOptional(json, "id", Id);
  WriteOptional(json, "name", Name);
  WriteOptional(json, "restricted", Restricted);
  WriteOptional(json, "description", Description);
  WriteOptional(json, "country", Country, CountriesConverter());
  WriteOptional(json, "affiliation", Affiliation, AffiliationConverter);
  WriteOptional(json, "members_number", MembersNumber);
  WriteOptional(json, "members_max", MembersMax);
  WriteOptional(json, "members", Members);
  WriteOptional(json, "current_member_id", CurrentMemberId);
  WriteOptional(json, "current_member_role", CurrentMemberRole, RolesConverter);
  WriteOptional(json, "logo_main_id", LogoMainId);
  WriteOptional(json, "logo_background_id", LogoBackgroundId);
  WriteOptional(json, "logo_hex", LogoHex);
  WriteOptional(json, "leagues_overall_participation_status", LeaguesOverallParticipationStatus);
}

void Clubs::Read(const JsonValue& json) { EachItem<Club>(json, "clubs", ClubsData, Absent::AlsoNull); }

void Clubs::Write(JsonWriter& json) const { WriteOptional(json, "clubs", ClubsData); }

}  // namespace ClubsClient

void ClubObjectUserFlags::Read(const JsonValue& json) {
  // Both flags are plain bools with no state for a missing value, so an object that lacks either
  // one is refused, and the ClubObject around it as well.
  Required(json, "recently_removed_from_club", RecentlyRemovedFromClub);
  Required(json, "has_been_in_club", HasBeenInClub);
}

void ClubObjectUserFlags::Write(JsonWriter& json) const {
  // Written without WriteOptional, so that false is kept too. If a key were left out, Read would
  // refuse the text.
  json.Key("recently_removed_from_club").Value(RecentlyRemovedFromClub);
  json.Key("has_been_in_club").Value(HasBeenInClub);
}

void ClubObject::Read(const JsonValue& json) {
  // A missing "club" key throws here. A null one passes and is dealt with on the next line.
  Nested<ClubsClient::Club>(json, "club", Club, Absent::Fails);
  // After this line Club is not null, so callers can go straight to its Id. The empty club is
  // written back as "club":{} and not as null.
  if (!Club) Club = MakeRef<ClubsClient::IClub>();
  // The type needs its qualified name, because inside ClubObject the plain name Faye means the
  // member.
  Nested<Veltro::Faye>(json, "faye", Faye, Absent::AlsoNull);
  Nested<ClubObjectUserFlags>(json, "user_flags", UserFlags, Absent::AlsoNull);
}

void ClubObject::Write(JsonWriter& json) const {
  WriteOptional(json, "club", Club);
  WriteOptional(json, "faye", Faye);
  WriteOptional(json, "user_flags", UserFlags);
}

void JoinResponse::Read(const JsonValue& json) {
  // Unlike ClubObject, this record accepts an answer without a club: {} leaves both Refs null, so
  // callers have to check Club before using it.
  Nested<ClubsClient::Club>(json, "club", Club, Absent::AlsoNull);
  Nested<Veltro::Faye>(json, "faye", Faye, Absent::AlsoNull);
}

void JoinResponse::Write(JsonWriter& json) const {
  WriteOptional(json, "club", Club);
  WriteOptional(json, "faye", Faye);
}

void SingleClub::Read(const JsonValue& json) {
  // The same rule as in ClubObject::Read: the key must be there, and null turns into an empty Club
  // without an Id.
  Nested<ClubsClient::Club>(json, "club", Club, Absent::Fails);
  if (!Club) Club = MakeRef<ClubsClient::IClub>();
}

void SingleClub::Write(JsonWriter& json) const { WriteOptional(json, "club", Club); }

}  // namespace Veltro
