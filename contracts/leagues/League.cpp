/*
 * Reads the league records from JSON and writes them back, with League at the top and its parts
 * nested below. A parent's Read hands each part's value to that part's own Read, and its Write
 * does the same on the way out, so the two sides of a record must agree on key names. A missing
 * required key fails with a JsonException, while a missing optional one leaves its field empty and
 * is left out when written. Awards and uncollected rewards go one way only: they are read but not
 * written.
 */
#include "contracts/leagues/League.h"

#include "contracts/player/ReadKnown.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

void Tier::Read(const JsonValue& json) {
  Required(json, "id", Id);
  Required(json, "name", Name);
  // A tier without a minimum bet leaves this empty, which is not the same as 0: the 0 is written
  // back, the empty one is dropped.
  NonNull(json, "minimum_bet", MinimumBet);
}

void Tier::Write(JsonWriter& json) const {
  json.Key("id").Value(Id);
  json.Key("name").Value(Name);
  WriteOptional(json, "minimum_bet", MinimumBet);
}

namespace LeaguesClient {

void Division::Read(const JsonValue& json) {
  Required(json, "name", Name);
  // Tiers keep the order of the JSON array. A null list is taken as an absent one, so Tiers is
  // then null and the key is not written.
  EachItem<Tier>(json, "tiers", Tiers, Absent::AlsoNull);
}

void Division::Write(JsonWriter& json) const {
  json.Key("name").Value(Name);
  WriteOptional(json, "tiers", Tiers);
}

}  // namespace LeaguesClient

void Round::Read(const JsonValue& json) {
  Required(json, "number", Number);
  Required(json, "start_time", StartTime);
  Required(json, "end_time", EndTime);
  NonNull(json, "next_round_start_time", NextRoundStartTime);
}

void Round::Write(JsonWriter& json) const {
  json.Key("number").Value(Number);
  json.Key("start_time").Value(StartTime);
  json.Key("end_time").Value(EndTime);
  WriteOptional(json, "next_round_start_time", NextRoundStartTime);
}

void RoundAward::Read(const JsonValue& json) {
  Required(json, "tier_id", TierId);
  // The factory makes the concrete award for each entry. One that can't be read stays in the list
  // as null, so places match the JSON and callers must check each entry: coins with an amount,
  // then a vault that can't be read, give two entries, the second null.
  EachItemBy(json, "awards", Awards, &Manufactory::CreateFrom<IAward>, Absent::AlsoNull);
}

// Awards are left out, so a record read from its own output has its tier but no awards.
void RoundAward::Write(JsonWriter& json) const { json.Key("tier_id").Value(TierId); }

void RankAward::Read(const JsonValue& json) {
  Required(json, "from_rank", FromRank);
  // Stays empty for a range with no end given: ranks 1 to 3 have both keys, while a range from 4
  // on has only from_rank 4.
  NonNull(json, "to_rank", ToRank);
  EachItemBy(json, "awards", Awards, &Manufactory::CreateFrom<IAward>, Absent::AlsoNull);
}

void RankAward::Write(JsonWriter& json) const {
  json.Key("from_rank").Value(FromRank);
  WriteOptional(json, "to_rank", ToRank);
}

void RoundRankAward::Read(const JsonValue& json) {
  Required(json, "tier_id", TierId);
  EachItem<RankAward>(json, "rank_rewards", RankRewards, Absent::AlsoNull);
}

void RoundRankAward::Write(JsonWriter& json) const {
  json.Key("tier_id").Value(TierId);
  WriteOptional(json, "rank_rewards", RankRewards);
}

namespace LeaguesClient {

void Season::Read(const JsonValue& json) {
  Required(json, "name", Name);
  Required(json, "end_time", EndTime);
  Required(json, "qualifying_level", QualifyingLevel);
  Required(json, "lobby_component_name", LobbyComponentName);
  // Veltro:: is needed because inside Season the plain name Round means the member, not the type.
  Nested<Veltro::Round>(json, "round", Round, Absent::AlsoNull);
  EachItem<RoundAward>(json, "round_end_awards", RoundEndAwards, Absent::AlsoNull);
  EachItem<RoundRankAward>(json, "round_end_rank_awards", RoundEndRankAwards, Absent::AlsoNull);
}

void Season::Write(JsonWriter& json) const {
  json.Key("name").Value(Name);
  json.Key("end_time").Value(EndTime);
  json.Key("qualifying_level").Value(QualifyingLevel);
  json.Key("lobby_component_name").Value(LobbyComponentName);
  WriteOptional(json, "round", Round);
  WriteOptional(json, "round_end_awards", RoundEndAwards);
  WriteOptional(json, "round_end_rank_awards", RoundEndRankAwards);
}

}  // namespace LeaguesClient

void NextSeasonInfo::Read(const JsonValue& json) {
  Required(json, "lobby_component_name", LobbyComponentName);
  Required(json, "start_time", StartTime);
}

void NextSeasonInfo::Write(JsonWriter& json) const {
  json.Key("lobby_component_name").Value(LobbyComponentName);
  json.Key("start_time").Value(StartTime);
}

void OverallParticipationStatus::Read(const JsonValue& json) {
  Required(json, "current_tier_id", CurrentTierId);
  NonNull(json, "previous_tier_id", PreviousTierId);
  Required(json, "best_tier_id", BestTierId);
  Required(json, "current_tier_update_time", CurrentTierUpdateTime);
}

void OverallParticipationStatus::Write(JsonWriter& json) const {
  json.Key("current_tier_id").Value(CurrentTierId);
  WriteOptional(json, "previous_tier_id", PreviousTierId);
  json.Key("best_tier_id").Value(BestTierId);
  json.Key("current_tier_update_time").Value(CurrentTierUpdateTime);
}

void LastRoundResult::Read(const JsonValue& json) {
  Required(json, "season_name", SeasonName);
  Required(json, "round_number", RoundNumber);
  Required(json, "tier_name", TierName);
  Required(json, "tier_id", TierId);
  Required(json, "points", Points);
  Required(json, "rank", Rank);
  // An unknown status doesn't fail the record: frozen, say, becomes NEUTRAL. The original word is
  // then lost, and Write gives neutral.
  PromotionStatus = KnownOr(LastRoundResultTypes::PromotionStatusEnum::NEUTRAL, json, "promotion_status",
                            LastRoundResultTypes::PromotionStatusEnumConverter, "promotion status");
}

void LastRoundResult::Write(JsonWriter& json) const {
  json.Key("season_name").Value(SeasonName);
  json.Key("round_number").Value(RoundNumber);
  json.Key("tier_name").Value(TierName);
  json.Key("tier_id").Value(TierId);
  json.Key("points").Value(Points);
  json.Key("rank").Value(Rank);
  json.Key("promotion_status")
      .Value(LastRoundResultTypes::PromotionStatusEnumConverter.ToString(PromotionStatus));
}

// Nothing is required here, so even an empty object gives a record, with all three fields empty.
// Callers can't take a non-null record as proof that there is a score.
void IntraGroupLastRoundResult::Read(const JsonValue& json) {
  NonNull(json, "points", Points);
  NonNull(json, "rank", Rank);
  NonNull(json, "players_count", PlayersCount);
}

void IntraGroupLastRoundResult::Write(JsonWriter& json) const {
  WriteOptional(json, "points", Points);
  WriteOptional(json, "rank", Rank);
  WriteOptional(json, "players_count", PlayersCount);
}

namespace LeaguesClient {

void UserFlags::Read(const JsonValue& json) {
  Required(json, "leagues_tutorial_seen", LeaguesTutorialSeen);
  Required(json, "leagues_first_time_in_season", LeaguesFirstTimeInSeason);
}

void UserFlags::Write(JsonWriter& json) const {
  json.Key("leagues_tutorial_seen").Value(LeaguesTutorialSeen);
  json.Key("leagues_first_time_in_season").Value(LeaguesFirstTimeInSeason);
}

}  // namespace LeaguesClient

void League::Read(const JsonValue& json) {
  // Several members share their types' names, so those types are qualified here to be found at
  // all. Each part may be missing or null, and its Ref is then null.
  Nested<Veltro::OverallParticipationStatus>(json, "overall_participation_status", OverallParticipationStatus,
                                             Absent::AlsoNull);
  Nested<Veltro::ParticipantStatus>(json, "participant_status", ParticipantStatus, Absent::AlsoNull);
  EachItem<LeaguesClient::Division>(json, "divisions", Divisions, Absent::AlsoNull);
  Nested<LeaguesClient::Season>(json, "active_season", ActiveSeason, Absent::AlsoNull);
  Nested<Veltro::NextSeasonInfo>(json, "next_season_info", NextSeasonInfo, Absent::AlsoNull);
  Nested<LeaguesClient::UserFlags>(json, "user_flags", UserFlags, Absent::AlsoNull);
  Nested<Veltro::LastRoundResult>(json, "last_round_result", LastRoundResult, Absent::AlsoNull);
  EachItemBy(json, "uncollected_rewards", UncollectedRewards, &Manufactory::CreateFrom<IUncollectedReward>,
             Absent::AlsoNull);
  Nested<Veltro::IntraGroupLastRoundResult>(json, "intra_group_last_round_result", IntraGroupLastRoundResult,
                                            Absent::AlsoNull);
  EachItemBy(json, "intra_group_uncollected_rewards", IntraGroupUncollectedRewards,
             &Manufactory::CreateFrom<IUncollectedReward>, Absent::AlsoNull);
}

// Neither list of uncollected rewards is written, so a league that had nothing else comes out as
// {}. The order of these calls is the order of the keys in the text, which the tests compare as a
// whole.
void League::Write(JsonWriter& json) const {
  WriteOptional(json, "overall_participation_status", OverallParticipationStatus);
  WriteOptional(json, "participant_status", ParticipantStatus);
  WriteOptional(json, "divisions", Divisions);
  WriteOptional(json, "active_season", ActiveSeason);
  WriteOptional(json, "next_season_info", NextSeasonInfo);
  WriteOptional(json, "user_flags", UserFlags);
  WriteOptional(json, "last_round_result", LastRoundResult);
  WriteOptional(json, "intra_group_last_round_result", IntraGroupLastRoundResult);
}

}  // namespace Veltro
