/*
 * Turns tournament JSON into typed objects, one Read per type. The answers that can carry an error
 * read that inherited part first, then build their own content from nested objects, down to
 * templates, groups, payout tiers and leaderboard rows. Points in time arrive as Unix times, while
 * durations and named modes go through helpers of their own.
 */
#include "contracts/tournaments/Tournament.h"

#include "contracts/player/Player.h"

namespace Veltro {
namespace {

// Maps the names in the JSON to the enum; by_bet stands in both tables, so each field must be read
// with its own.
constexpr auto GroupingNames =
    NamesOf<GroupingModeType>({{GroupingModeType::ByTier, "by_tier"}, {GroupingModeType::ByBet, "by_bet"}});
constexpr auto ContributionNames = NamesOf<Tournaments::ContributionType>(
    {{Tournaments::ContributionType::ByBet, "by_bet"}, {Tournaments::ContributionType::ByWin, "by_win"}});

}  // namespace

void TournamentTemplate::Read(const JsonValue& json) {
  Required(json, "template_id", TemplateId);
  Required(json, "tournament_name", TournamentName);
  Duration(json, "run_time", RunTime);
  Duration(json, "run_delay", RunDelay);
  Required(json, "grouping", GroupingMode, GroupingNames);
  Required(json, "contribution", Contribution, ContributionNames);
}

void TournamentData::Read(const JsonValue& json) {
  // The template's fields lie flat beside the tournament's own, so the same object is read a
  // second time: template_id 3 next to start_time 60 gives Template->TemplateId 3.
  Template = ToObject<TournamentTemplate>(json);
  StartTime = json["start_time"].AsUnixTime();
  EndTime = json["end_time"].AsUnixTime();
  GracePeriodEnd = json["grace_period_end"].AsUnixTime();
  const auto next = json.Find("next_start_time");
  // The value is looked at as text first, so that the number 0 and the string "0" meet the same
  // test. Absent, null, empty and 0 leave NextStartTime unset, while 60 becomes a time.
  const Text time = next ? next->AsText() : Text();
  if (time && !time->empty() && time != "0") NextStartTime = next->AsUnixTime();
  Items<Group>(json, "instances", Groups);
}

void TournamentWin::Read(const JsonValue& json) {
  // tournament_win_id goes before id when both are there: 7 and 9 give 7. With neither, the id
  // stays 0.
  Optional(json, json.Has("tournament_win_id") ? "tournament_win_id" : "id", TournamentWinId);
  Required(json, "template_id", TemplateId);
  Required(json, "template_name", TemplateName);
  Required(json, "instance_id", InstanceId);
  Required(json, "prize_tier_name", PrizeTierName);
  Required(json, "rank", Rank);
  Required(json, "points", Points);
  Required(json, "value", Value);
  Optional(json, "platform_account_id", PlatformAccountId);
  WinDate = json["win_date"].AsUnixTime();
  Items<TournamentLeaderboardEntry>(json, "user_win_leaderboard", UserWinLeaderboard);
  Items<TournamentLeaderboardEntry>(json, "top_leaderboard", TopLeaderboard);
  Items<TournamentLeaderboardEntry>(json, "closest_tier_leaderboard", ClosestTierLeaderboard);
  Items<Tournaments::PayoutTier>(json, "payout_tiers", PayoutTiers);
}

void TournamentUpdate::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Items<TournamentData>(json, "tournaments", Tournaments);
  Items<TournamentWin>(json, "tournament_wins", TournamentWins);
  Nested<Player>(json, "user", User);
}

void TournamentWinCollectedData::Read(const JsonValue& json) {
  // A null answer leaves User unset instead of failing on the missing player.
  if (json.IsNull()) return;
  ErrorableData::Read(json);
  User = ToObject<Player>(json.Find("user").value_or(json));  // the answer may itself be the player
}

void PreviousTournament::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Items<TournamentLeaderboardEntry>(json, "top_leaderboard", TopLeaderboard);
  Items<TournamentLeaderboardEntry>(json, "user_win_leaderboard", UserWinLeaderboard);
  Items<Tournaments::PayoutTier>(json, "payout_tiers", PayoutTiers);
}

void TournamentContributionResultPush::Read(const JsonValue& json) {
  Required(json, "platform_account_id", PlatformAccountId);
  Values(json, "template_ids", TemplateIds);
  RoundStartTime = json["round_start_time"].AsUnixTime();
  Optional(json, "bet_amount", BetAmount);
  Required(json, "contribution", Contribution);
  Items<Group>(json, "tournaments", Tournaments);
}

void TournamentSettings::Read(const JsonValue& json) {
  Required(json, "enabled", Enabled);
  Required(json, "test_mode", TestMode);
  Required(json, "tournament_updates_url", TournamentUpdatesUrl);
  Required(json, "tournament_win_collect_url", TournamentWinCollectUrl);
  Optional(json, "tournament_instances_url", TournamentInstancesUrl);
  Duration(json, "update_interval_lobby", UpdateIntervalLobby);
  Duration(json, "update_interval_game", UpdateIntervalGame);
}

}  // namespace Veltro
