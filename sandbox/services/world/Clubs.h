#pragma once

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

// How clubs behave for everybody.
struct ClubRules {
  std::int32_t FirstClub = 0;  // new players are members of it from the start; 0: they are in none
  std::int64_t RoundLength = BackendWorld::Day;  // of both competitions, in seconds
};
BOOST_DESCRIBE_STRUCT(ClubRules, (), (FirstClub, RoundLength))

// A club as it is now: described in clubs.json, changed or founded by players.
struct SandboxClub {
  std::int32_t Id = 0;
  std::string Name;
  std::string Description;
  std::string Country;
  std::string Affiliation;
  std::string LogoMainId;
  std::string LogoBackgroundId;
  std::string LogoHex;
  std::int64_t Tier = 22;
  bool IsRestricted = false;
  std::int64_t Founder = 0;  // the player; none for those of clubs.json
  std::int64_t Founded = 0;  // when
  std::int64_t Table = 22;   // the tier in which it began: it keeps its opponents. Not stored
};
BOOST_DESCRIBE_STRUCT(SandboxClub, (),
                      (Id, Name, Description, Country, Affiliation, LogoMainId, LogoBackgroundId, LogoHex,
                       Tier, IsRestricted, Founder, Founded))

struct ClubMember {
  std::int64_t UserId = 0;
  std::int64_t Points = 0;  // of the round
  std::string Role;
  bool MayChat = true;
};

std::vector<SandboxClub> AllClubs(BackendWorld& world);
// In the order of their coming.
std::vector<ClubMember> MembersOf(BackendWorld& world, const SandboxClub& club);
std::int64_t PointsOf(BackendWorld& world, const SandboxClub& club);
void MoveToTier(BackendWorld& world, std::int32_t club, std::int64_t tier);
// What everybody may know of it.
void WriteClub(JsonWriter& json, BackendWorld& world, const SandboxClub& club);

// The player's club, or none.
std::optional<SandboxClub> HomeOf(BackendWorld& world, BackendWorld::Account& account);
std::vector<BackendWorld::Account*> PlayersIn(BackendWorld& world, std::int32_t club);
// As if the player had been a member of the club for long.
void MoveIn(BackendWorld& world, BackendWorld::Account& account, std::int32_t club);
void Promote(BackendWorld::Account& account);  // to an admin of the club
// Takes the player out of the club, and tells why.
void Expel(BackendWorld& world, BackendWorld::Account& account);

std::int64_t UserIdOf(const BackendWorld::Account& account);  // among the clubs' people

// The people of the clubs, whom nobody plays.
struct ClubPerson {
  std::int64_t UserId;
  std::string Name;
  std::int64_t AvatarId;
  std::string CountryCode;  // empty for clubs that are at home everywhere
};
std::optional<ClubPerson> FindPerson(BackendWorld& world, std::int64_t userId);
// Those of a club who chat, even before they have moved in.
std::vector<ClubPerson> ChattersOf(BackendWorld& world, std::int32_t club);

// The bonus for joining a first club: it is offered until it was earned and paid.
bool IsClubBonusOpen(BackendWorld& world, BackendWorld::Account& account);
bool TakeClubBonus(BackendWorld& world,
                   BackendWorld::Account& account);  // whether it is earned, and only once

void SetUserFlag(BackendWorld::Account& account, const std::string& name, bool flag);
bool HasUserFlag(BackendWorld::Account& account, const std::string& name);

}  // namespace Veltro
