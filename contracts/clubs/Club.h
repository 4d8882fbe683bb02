/*
 * Declares the records that answers about clubs are read into and written from. ClubObject,
 * JoinResponse and SingleClub each wrap one Club, Clubs wraps a list of them, and a Club holds its
 * members and its league standing. Nested records hang on Refs to const types, so they are not
 * changed through the record that holds them. An empty optional or a null Ref stands for a value
 * that was missing or not understood; ClubObjectUserFlags has plain bools instead and insists on
 * both.
 */
#pragma once

#include "contracts/clubs/Affiliation.h"
#include "contracts/leagues/Countries.h"
#include "contracts/leagues/ParticipantStatus.h"

namespace Veltro {

enum class Roles : std::int32_t { OWNER, ADMIN, MEMBER };

// The names serve both ways, for matching on reading and for writing. A role added to the enum
// needs its name here too, or its word is treated as unknown and the field stays empty.
inline constexpr Converter RolesConverter(
    NamesOf<Roles>({{Roles::OWNER, "owner"}, {Roles::ADMIN, "admin"}, {Roles::MEMBER, "member"}}));

namespace ClubMembersTypes {
using RoleEnum = Roles;
}
namespace ClubTypes {
using CurrentMemberRoleEnum = Roles;
}
namespace ClubLeaguesOverallParticipationStatusLastKnownUpdateTypes = ParticipantStatusTypes;

// A player's place in a club. The member id names it, and is another one in the next club.
struct ClubMembers : WritableRecord {
  std::optional<std::int32_t> UserId;
  std::optional<std::int32_t> MemberId;
  // Empty when the role was missing and also when its word was unknown, so an empty role does not
  // prove that none was sent.
  std::optional<ClubMembersTypes::RoleEnum> Role;
  std::optional<bool> IsChatAllowed;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IClubMembers = const ClubMembers;

// The standing when the club was last heard of.
struct ClubLeaguesOverallParticipationStatusLastKnownUpdate : WritableRecord {
  std::optional<std::int32_t> TierId;
  std::optional<std::int64_t> Points;
  std::optional<std::int32_t> Rank;
  std::optional<ClubLeaguesOverallParticipationStatusLastKnownUpdateTypes::PromotionStatusEnum>
      PromotionStatus;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IClubLeaguesOverallParticipationStatusLastKnownUpdate =
    const ClubLeaguesOverallParticipationStatusLastKnownUpdate;

struct ClubLeaguesOverallParticipationStatus : WritableRecord {
  std::optional<std::int32_t> CurrentTierId;
  // Wider than CurrentTierId: the tests read 5000000000 here, which is past the 32-bit limit of
  // 2147483647. Do not copy it into a 32-bit field.
  std::optional<std::int64_t> PreviousTierId;
  // Null when the answer has no such part, so check it before asking for points or rank.
  Ref<IClubLeaguesOverallParticipationStatusLastKnownUpdate> LastKnownUpdate;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IClubLeaguesOverallParticipationStatus = const ClubLeaguesOverallParticipationStatus;

// Where the pushes of the player's club come from.
struct Faye : WritableRecord {
  Text SecureUrl;
  Text Channel;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IFaye = const Faye;

namespace ClubsClient {

using LeaguesClient::AllCountries;
using LeaguesClient::Countries;
using LeaguesClient::CountriesConverter;
using LeaguesClient::FromProfile;
using LeaguesClient::ToProfile;
using Veltro::Affiliation;

struct Club : WritableRecord {
  std::optional<std::int32_t> Id;
  Text Name;
  std::optional<bool> Restricted;
  Text Description;
  std::optional<ClubsClient::Countries> Country;
  // The member has the name of its type, so inside Club the plain name means the member and the
  // type has to be qualified.
  std::optional<ClubsClient::Affiliation> Affiliation;
  std::optional<std::int32_t> MembersNumber;
  std::optional<std::int32_t> MembersMax;
  // Null when the key is missing, so check it before walking the list.
  List<Ref<IClubMembers>> Members;
  std::optional<std::int32_t> CurrentMemberId;  // the player's own
  std::optional<ClubTypes::CurrentMemberRoleEnum> CurrentMemberRole;
  // Both logo ids are texts here, so copying them into a ClubInput takes a conversion to numbers.
  Text LogoMainId;
  Text LogoBackgroundId;
  Text LogoHex;  // the background's colour
  Ref<IClubLeaguesOverallParticipationStatus> LeaguesOverallParticipationStatus;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IClub = const Club;

struct Clubs : WritableRecord {
  // Null when the answer lacks the "clubs" key.
  List<Ref<IClub>> ClubsData;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IClubs = const Clubs;

}  // namespace ClubsClient

struct ClubObjectUserFlags : WritableRecord {
  // Read requires both keys, so these defaults last only in a record that is made in code.
  bool RecentlyRemovedFromClub = false;
  bool HasBeenInClub = false;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IClubObjectUserFlags = const ClubObjectUserFlags;

// The player's own club. Without one the club is there, but has no id.
struct ClubObject : WritableRecord {
  // Not null after a successful Read, which puts an empty Club in place of a null one.
  Ref<ClubsClient::IClub> Club;
  Ref<IFaye> Faye;
  Ref<IClubObjectUserFlags> UserFlags;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IClubObject = const ClubObject;

// The club that the player has joined or founded.
struct JoinResponse : WritableRecord {
  // May be null even after a successful Read, unlike the Club of ClubObject.
  Ref<ClubsClient::IClub> Club;
  Ref<IFaye> Faye;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IJoinResponse = const JoinResponse;

struct SingleClub : WritableRecord {
  Ref<ClubsClient::IClub> Club;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ISingleClub = const SingleClub;

}  // namespace Veltro
