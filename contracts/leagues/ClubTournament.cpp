/*
 * Converts the answers about a club's tournament from JSON and back. Each Write uses the same keys
 * in the same order as its Read, so a key that is added, renamed or dropped has to change in both.
 * The two instance classes run ClubTournamentInstance first for the shared keys and then handle
 * their own list, and the response classes wrap an instance under "instance".
 */
#include "contracts/leagues/ClubTournament.h"

namespace Veltro {

namespace TournamentsClient {

void LeaderboardItem::Read(const JsonValue& json) {
  NonNull(json, "user_id", UserId);
  NonNull(json, "user_rank", UserRank);
  NonNull(json, "user_points", UserPoints);
}

void LeaderboardItem::Write(JsonWriter& json) const {
  // The fields are optional, so they go through WriteOptional, while PayoutTier below writes its
  // plain fields directly.
  WriteOptional(json, "user_id", UserId);
  WriteOptional(json, "user_rank", UserRank);
  WriteOptional(json, "user_points", UserPoints);
}

}  // namespace TournamentsClient

void ClubTournamentInstance::Read(const JsonValue& json) {
  NonNull(json, "pot_amount", PotAmount);
  NonNull(json, "players_count", PlayersCount);
  NonNull(json, "user_rank", UserRank);
  NonNull(json, "user_points", UserPoints);
}

void ClubTournamentInstance::Write(JsonWriter& json) const {
  WriteOptional(json, "pot_amount", PotAmount);
  WriteOptional(json, "players_count", PlayersCount);
  WriteOptional(json, "user_rank", UserRank);
  WriteOptional(json, "user_points", UserPoints);
}

void LeaderboardResponseInstance::Read(const JsonValue& json) {
  ClubTournamentInstance::Read(json);
  // The elements belong to TournamentsClient while this class doesn't, hence the qualified name.
  EachItem<TournamentsClient::LeaderboardItem>(json, "leaderboard", Leaderboard, Absent::AlsoNull);
}

void LeaderboardResponseInstance::Write(JsonWriter& json) const {
  // Without this call the pot, the number of players and the user's own rank and points would be
  // missing from the written answer.
  ClubTournamentInstance::Write(json);
  WriteOptional(json, "leaderboard", Leaderboard);
}

namespace TournamentsClient {

void LeaderboardResponse::Read(const JsonValue& json) {
  // Absent::AlsoNull goes with a reference that may stay null, so check Instance before using it.
  Nested<LeaderboardResponseInstance>(json, "instance", Instance, Absent::AlsoNull);
}

void LeaderboardResponse::Write(JsonWriter& json) const { WriteOptional(json, "instance", Instance); }

void PayoutTier::Read(const JsonValue& json) {
  // All five keys are required here, and Write puts all five out without a condition. Making one
  // optional means changing its field type, Read and Write together.
  Required(json, "tier_number", TierNumber);
  Required(json, "tier_name", TierName);
  Required(json, "users_count", UsersCount);
  Required(json, "fixed_prize", FixedPrize);
  Required(json, "variable_prize", VariablePrize);
}

void PayoutTier::Write(JsonWriter& json) const {
  json.Key("tier_number").Value(TierNumber);
  json.Key("tier_name").Value(TierName);
  json.Key("users_count").Value(UsersCount);
  json.Key("fixed_prize").Value(FixedPrize);
  json.Key("variable_prize").Value(VariablePrize);
}

}  // namespace TournamentsClient

void PayoutResponseInstance::Read(const JsonValue& json) {
  ClubTournamentInstance::Read(json);
  EachItem<TournamentsClient::PayoutTier>(json, "payout_tiers", PayoutTiers, Absent::AlsoNull);
}

void PayoutResponseInstance::Write(JsonWriter& json) const {
  ClubTournamentInstance::Write(json);
  // Tiers are written in list order, which has to be kept because a tier's place decides which
  // members it covers.
  WriteOptional(json, "payout_tiers", PayoutTiers);
}

void PayoutResponse::Read(const JsonValue& json) {
  Nested<PayoutResponseInstance>(json, "instance", Instance, Absent::AlsoNull);
}

void PayoutResponse::Write(JsonWriter& json) const { WriteOptional(json, "instance", Instance); }

}  // namespace Veltro
