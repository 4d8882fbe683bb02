/*
 * Checks how tournament answers are read from JSON written inline. The cases dwell on uneven
 * input: keys with two names, numbers where text is kept, null rows, and answers with an error or
 * without a wrapper. Some go through Read directly and others through the Factory of the const
 * type.
 */
#include "contracts/tournaments/Tournament.h"

#include <gtest/gtest.h>

#include "contracts/player/Player.h"
#include "contracts/registry/Registry.h"
#include "contracts/registry/TestRecords.h"
#include "contracts/tournaments/Leaderboard.h"

namespace Veltro {
namespace {

TEST(TournamentTest, ATournamentBringsItsTemplateAndGroups) {
  // The lambda takes next_start_time as raw JSON, so one body serves for numbers, strings and
  // null.
  const auto read = [](const std::string& next) {
    return Read<TournamentData>(R"({"next_start_time": )" + next + R"(, "start_time": 60, "end_time": 120,
        "grace_period_end": 180, "template_id": 3, "tournament_name": "Dawn", "grouping": "by_bet",
        "contribution": "by_tier", "run_delay": 3600, "instances": [{"instance_id": 1, "pot_amount": 5000000000,
          "players_count": 2, "players_above_threshold": 1, "user_rank": 2, "user_points": 7, "top_leaderboard": {},
          "user_leaderboard": [null, {"user_id": 8, "user_rank": 1, "rank": 4, "user_points": 9, "name": "Ada",
            "image": "", "country_code": null}]}]})");
  };
  const auto tournament = read("60");
  EXPECT_EQ(tournament->Template->TemplateId, 3);
  // 3600 is in seconds, hence one hour.
  EXPECT_EQ(tournament->Template->RunDelay, TimeSpan::FromHours(1));
  EXPECT_EQ(tournament->Template->GroupingMode, GroupingModeType::ByBet);
  // by_tier is a grouping name and no contribution name; the field is expected to hold ByBet, its
  // initial value.
  EXPECT_EQ(tournament->Template->Contribution, Tournaments::ContributionType::ByBet);
  EXPECT_EQ(tournament->NextStartTime, tournament->StartTime);
  const auto group = tournament->Groups->front();
  EXPECT_EQ(group->PotAmount, 5'000'000'000);
  // An empty object counts as no leaderboard.
  EXPECT_FALSE(group->TopLeaderboard);
  // Of the two elements the null one is dropped. A wrong count ends the test here, before front()
  // is called.
  ASSERT_EQ(group->UserLeaderboard->size(), 1);
  const auto row = group->UserLeaderboard->front();
  EXPECT_EQ(row->UserId, "8");
  EXPECT_EQ(row->Rank, 4);  // the plain key wins
  EXPECT_EQ(row->Points, 9);
  for (const char* never : {"0", R"("0")", R"("")", "null"}) {
    EXPECT_EQ(read(never)->NextStartTime, std::nullopt) << never;
  }
}

TEST(TournamentTest, AnErrorComesThroughWithoutThePlayer) {
  const auto json = KeptJson::Parse(R"({"error": {"code": 5, "message": "closed"}})");
  // No other key is present, so reading must get by without tournaments, wins and user.
  EXPECT_EQ(Factory<ITournamentUpdate>::Parse(*json)->Error->Code, 5);
  EXPECT_EQ(Factory<IPreviousTournament>::Parse(*json)->Error->Code, 5);
}

TEST(TournamentTest, ACollectedWinBringsThePlayerInEitherForm) {
  const auto balance = [](const char* text) { return Read<TournamentWinCollectedData>(text)->User->Balance; };
  EXPECT_EQ(balance(R"({"user": {"balance": 7}, "balance": 5})"), 7);
  EXPECT_EQ(balance(R"({"balance": 5})"), 5);
  // Without a user key the empty object itself is read as the player, and it lacks what a player
  // requires.
  EXPECT_THROW(balance("{}"), JsonException);
  EXPECT_FALSE(Read<TournamentWinCollectedData>("null")->User);
}

TEST(TournamentTest, AWinHasItsIdUnderEitherName) {
  const auto id = [](const std::string& members) {
    return Read<TournamentWin>("{" + members + R"("template_id": 1, "template_name": "", "instance_id": 1,
        "prize_tier_name": "", "rank": 1, "points": 1, "value": 2.5, "win_date": 60})")
        ->TournamentWinId;
  };
  EXPECT_EQ(id(R"("id": 9, "tournament_win_id": 7, )"), 7);
  EXPECT_EQ(id(R"("id": 9, )"), 9);
  EXPECT_EQ(id(""), 0);
}

TEST(TournamentTest, ALeaderboardIsAMereList) {
  const auto board =
      Factory<DataContracts::ILeaderboard>::Parse(*KeptJson::Parse(R"([{"id": 5, "level": 3}, {}])"));
  EXPECT_FALSE(board->Error);
  ASSERT_EQ(board->LeaderboardItems->size(), 2);
  // The number 5 is kept as text, and the empty second item keeps Level 0.
  EXPECT_EQ(board->LeaderboardItems->front()->Id, "5");
  EXPECT_EQ(board->LeaderboardItems->back()->Level, 0);
}

}  // namespace
}  // namespace Veltro
