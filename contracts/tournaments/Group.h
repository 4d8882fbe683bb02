#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

// A row of the standings.
struct TournamentLeaderboardEntry : IJsonReadable {
  Text UserId;
  std::int32_t Rank = 0;
  std::int32_t Points = 0;
  Text Name;
  Text Image;
  Text CountryCode;

  void Read(const JsonValue& json) override;

  // Some rows say "user_rank" for "rank", and so on.
  static JsonValue ParseUserStats(const JsonValue& json, std::string_view key);
};
using ITournamentLeaderboardEntry = const TournamentLeaderboardEntry;

namespace Tournaments {

// What each of the next UsersCount players wins, beginning with the first.
struct PayoutTier : IJsonReadable {
  std::int32_t Tier = 0;
  Text TierName;
  std::int32_t UsersCount = 0;
  std::int64_t FixedPrize = 0;
  std::int64_t VariablePrize = 0;

  void Read(const JsonValue& json) override;
};
using IPayoutTier = const PayoutTier;

}  // namespace Tournaments

// The players who compete with each other in a tournament, and their pot.
struct Group : IJsonReadable {
  std::int64_t InstanceId = 0;
  std::int32_t GroupNumber = 0;
  std::int64_t PotAmount = 0;
  std::int64_t ParticipationPointsThreshold = 0;
  std::int32_t PayoutStructureId = 0;
  std::int32_t PlayersCount = 0;
  std::int32_t PlayersAboveThreshold = 0;
  std::int32_t UserRank = 0;
  std::int32_t UserPoints = 0;
  List<Ref<ITournamentLeaderboardEntry>> UserLeaderboard;
  List<Ref<ITournamentLeaderboardEntry>> TopLeaderboard;
  List<Ref<ITournamentLeaderboardEntry>> ClosestTierLeaderboard;
  List<Ref<Tournaments::IPayoutTier>> PayoutTiers;

  void Read(const JsonValue& json) override;
};
using IGroup = const Group;

}  // namespace Veltro
