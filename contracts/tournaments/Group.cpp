/*
 * Reads a tournament group with its standings and payout tiers. The leaderboards share one row
 * type, whose Read accepts two spellings for some keys.
 */
#include "contracts/tournaments/Group.h"

namespace Veltro {

JsonValue TournamentLeaderboardEntry::ParseUserStats(const JsonValue& json, std::string_view key) {
  const auto value = json.Find(key);
  // The plain key wins: "rank" is tried first, and "user_rank" is looked up if it isn't found. The
  // key is copied into a string so that it can be joined to the prefix.
  return value ? *value : json["user_" + std::string(key)];
}

void TournamentLeaderboardEntry::Read(const JsonValue& json) {
  UserId = ParseUserStats(json, "id").AsText();
  Rank = ParseUserStats(json, "rank").AsInt();
  Points = ParseUserStats(json, "points").AsInt();
  Required(json, "name", Name);
  Required(json, "image", Image);
  // The country may be missing or null, unlike the name and image.
  NonNull(json, "country_code", CountryCode);
}

void Tournaments::PayoutTier::Read(const JsonValue& json) {
  Required(json, "tier_number", Tier);
  Required(json, "tier_name", TierName);
  Required(json, "users_count", UsersCount);
  Required(json, "fixed_prize", FixedPrize);
  Required(json, "variable_prize", VariablePrize);
}

void Group::Read(const JsonValue& json) {
  Required(json, "instance_id", InstanceId);
  Optional(json, "group_number", GroupNumber);
  Required(json, "pot_amount", PotAmount);
  Optional(json, "participation_points_threshold", ParticipationPointsThreshold);
  Optional(json, "payout_structure_id", PayoutStructureId);
  Required(json, "players_count", PlayersCount);
  Required(json, "players_above_threshold", PlayersAboveThreshold);
  // In a group this is the key itself, not a second spelling of "rank".
  Required(json, "user_rank", UserRank);
  Required(json, "user_points", UserPoints);
  Items<TournamentLeaderboardEntry>(json, "user_leaderboard", UserLeaderboard);
  Items<TournamentLeaderboardEntry>(json, "top_leaderboard", TopLeaderboard);
  Items<TournamentLeaderboardEntry>(json, "closest_tier_leaderboard", ClosestTierLeaderboard);
  Items<Tournaments::PayoutTier>(json, "payout_tiers", PayoutTiers);
}

}  // namespace Veltro
