#pragma once

#include "sandbox/services/world/Clubs.h"

namespace Veltro {

// The clubs' league and the tournament within each club are played in the same rounds.
struct ClubRound {
  std::int64_t Number = 0;  // counted from 1970
  std::int64_t Start = 0;
  std::int64_t End = 0;
};
BOOST_DESCRIBE_STRUCT(ClubRound, (), (Number, Start, End))

// The running one. It begins with the world's first call, and each call sees it as it is then.
const ClubRound& RunningRound(BackendWorld& world);

// Closes the round if its time is over: clubs change their tiers, and players get their prizes.
void EndRounds(BackendWorld& world);

// ---- Tables

struct Competitor {
  std::int64_t Id;
  std::int64_t Points;
};

// In the order of rank. Of equals, players stand last.
using ClubTable = std::vector<Competitor>;
ClubTable TableOfLeague(BackendWorld& world, const SandboxClub& club);  // with its opponents
ClubTable TableOfMembers(BackendWorld& world, const SandboxClub& club);

struct Standing {
  std::int64_t Rank;
  std::int64_t Points;
};
Standing StandingOf(const ClubTable& table, std::int64_t id);

constexpr std::int64_t ClubsInAZone = 3;  // that go up, and that go down

// Those of leagues.json, in the order of the ladder, from below.
std::vector<JsonValue> TiersOf(const KeptJson& leagues);

// Where a club of that tier goes from there.
struct TierMove {
  enum Direction { Up, Stay, Down } To;
  std::int64_t Tier;
};
TierMove MoveFrom(BackendWorld& world, std::int64_t tier, std::int64_t rank, const ClubTable& table);

// ---- Prizes

struct PlacePrize {
  std::int64_t From;  // place
  std::int64_t To;
  std::int64_t Coins;  // for each member with points
};
constexpr PlacePrize LeaguePrizes[] = {{1, 1, 40'000}, {2, 2, 20'000}, {3, 3, 10'000}, {4, 10, 5'000}};

// What the player has to collect, and how the latest round went for them.
void WriteRoundResults(BackendCall& call);

}  // namespace Veltro
