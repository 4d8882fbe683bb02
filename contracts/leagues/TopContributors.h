/*
 * Holds the top contributors as a list of entries, each joining a player's points to a profile and
 * a club. Some club types that belong to Veltro are also named in LeaguesClient, so the records
 * there can use them under that namespace. What a Ref or List points to is const, and
 * TopContributors::Read fills the whole tree.
 */
#pragma once

#include "contracts/clubs/Club.h"

// The players who have done most for their clubs.
namespace Veltro {

namespace LeaguesClient {

using Veltro::Affiliation;
using Veltro::AffiliationConverter;
using Veltro::ClubLeaguesOverallParticipationStatus;
using Veltro::ClubLeaguesOverallParticipationStatusLastKnownUpdate;
using Veltro::IClubLeaguesOverallParticipationStatus;

struct FacebookInfo : WritableRecord {
  Text Name;
  // LeaguesClient:: keeps the type apart from the member, which has the same name.
  std::optional<LeaguesClient::CountryCode> CountryCode;
  Text AvatarUrl;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IFacebookInfo = const FacebookInfo;

struct PlayerProfile : WritableRecord {
  std::int32_t UserId = 0;
  Text DefaultName;
  Text Name;
  Text Description;
  std::optional<LeaguesClient::CountryCode> CountryCode;
  std::optional<std::int32_t> AvatarId;
  Ref<LeaguesClient::IFacebookInfo> FacebookInfo;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IPlayerProfile = const PlayerProfile;

// Its text is also read as the club service's own record.
struct Club : WritableRecord {
  std::optional<std::int32_t> Id;
  Text Name;
  // Has three states: testing the optional itself tells whether there was a value, not whether the
  // club is restricted.
  std::optional<bool> Restricted;
  Text Description;
  std::optional<LeaguesClient::Countries> Country;
  std::optional<LeaguesClient::Affiliation> Affiliation;
  Text LogoMainId;
  Text LogoBackgroundId;
  Text LogoHex;
  std::optional<std::int32_t> MembersNumber;
  std::optional<std::int32_t> MembersMax;
  std::optional<std::int32_t> CurrentMemberId;
  Ref<LeaguesClient::IClubLeaguesOverallParticipationStatus> LeaguesOverallParticipationStatus;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IClub = const Club;

}  // namespace LeaguesClient

struct TopContributorData : WritableRecord {
  std::optional<std::int32_t> UserId;
  // Needs 64 bits: the tests use 5000000000 points, while a signed 32-bit number ends at
  // 2147483647.
  std::optional<std::int64_t> Points;
  Ref<LeaguesClient::IPlayerProfile> PlayerProfile;
  Ref<LeaguesClient::IClub> Club;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ITopContributorData = const TopContributorData;

struct TopContributors : WritableRecord {
  List<Ref<ITopContributorData>> Leaderboard;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ITopContributors = const TopContributors;

}  // namespace Veltro
