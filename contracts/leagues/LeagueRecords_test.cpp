/*
 * Checks how the league records behave between JSON and C++. Read<T> turns a text into a record
 * and ToJson gives the text back. The round trips cover the fields that are written; the later
 * cases take what a round trip can't show, such as rewards that are read but not written, unknown
 * words and missing keys.
 */
#include <gtest/gtest.h>

#include "contracts/leagues/ClubTournament.h"
#include "contracts/leagues/Leaderboard.h"
#include "contracts/leagues/League.h"
#include "contracts/leagues/TopContributors.h"
#include "contracts/registry/Registry.h"
#include "contracts/registry/TestRecords.h"

namespace Veltro {
namespace {

// The texts are compared whole, so a sample must have its keys in the order of Write, no spaces
// between them, and only what Write puts out. A reordered Write fails here even though the JSON
// means the same.
template <class T>
void ExpectSameText(const char* text) {
  EXPECT_EQ(Read<T>(text)->ToJson(), text);
}

TEST(LeagueRecordsTest, AreWrittenAsTheyAreRead) {
  // Awards are missing from this sample because they would not come back. Optional fields appear
  // both ways: tier 11 has a minimum bet of 0, which must survive, and tier 12 has none; the range
  // from 1 ends at 3, the one from 4 has no end.
  ExpectSameText<League>(
      R"({"overall_participation_status":{"current_tier_id":22,"previous_tier_id":21,"best_tier_id":23,)"
      R"("current_tier_update_time":1798761600},)"
      R"("participant_status":{"tier_id":22,"points":145,"rank":8,"promotion_status":"neutral"},)"
      R"("divisions":[{"name":"Cyan","tiers":[{"id":11,"name":"1","minimum_bet":0},{"id":12,"name":"2"}]}],)"
      R"("active_season":{"name":"1","end_time":30,"qualifying_level":1,"lobby_component_name":"L",)"
      R"("round":{"number":20819,"start_time":10,"end_time":20,"next_round_start_time":21},)"
      R"("round_end_awards":[{"tier_id":11}],)"
      R"("round_end_rank_awards":[{"tier_id":12,"rank_rewards":[{"from_rank":1,"to_rank":3},{"from_rank":4}]}]},)"
      R"("next_season_info":{"lobby_component_name":"N","start_time":31},)"
      R"("user_flags":{"leagues_tutorial_seen":true,"leagues_first_time_in_season":false},)"
      R"("last_round_result":{"season_name":"0","round_number":20818,"tier_name":"1","tier_id":21,)"
      R"("points":900,"rank":1,"promotion_status":"promoted"},)"
      R"("intra_group_last_round_result":{"points":0,"rank":2,"players_count":4}})");
  ExpectSameText<LeaguesClient::LeaderboardResponse>(
      R"({"leaderboard":{"participant_status":{"tier_id":22,"points":1,"rank":2,"promotion_status":"demotion"},)"
      R"("promoted_count":3,"demoted_count":2,"participants":[)"
      R"({"participant_id":2,"points":5000000000,"name":"Gulls","avatar_id":"7"},{"participant_id":1,"points":1}]}})");
  // The last contributor is an empty object and must stay one, as all four of its fields may be
  // missing.
  ExpectSameText<TopContributors>(
      R"({"leaderboard":[{"user_id":9001,"points":5000000000,"player_profile":{"user_id":9001,)"
      R"("default_name":"Guest","name":"Ann","description":"Hi","country_code":"AF","avatar_id":-1,)"
      R"("facebook_info":{"name":"A","country_code":"ZW","avatar_url":"u"}},)"
      R"("club":{"id":1,"name":"House","restricted":false,"description":"d","country":"unitesstatesofamerica",)"
      R"("affiliation":"tiger","logo_main_id":"1","logo_background_id":"2","logo_hex":"#fff","members_number":4,)"
      R"("members_max":50,"current_member_id":9,"leagues_overall_participation_status":{"current_tier_id":22,)"
      R"("previous_tier_id":21,"last_known_update":{"tier_id":22,"points":0,"rank":8,)"
      R"("promotion_status":"promotion"}}}},{}]})");
  ExpectSameText<TournamentsClient::LeaderboardResponse>(
      R"({"instance":{"pot_amount":5000000000,"players_count":4,"user_rank":4,"user_points":0,)"
      R"("leaderboard":[{"user_id":9001,"user_rank":1,"user_points":5000000000},{}]}})");
  // A float would round 16777217.5 to a whole number, as it has no bits left for halves above
  // 8388608, so this prize needs a double to come back the same.
  ExpectSameText<PayoutResponse>(
      R"({"instance":{"pot_amount":50000,"players_count":4,"user_rank":4,"user_points":0,"payout_tiers":[)"
      R"({"tier_number":1,"tier_name":"Gold","users_count":1,"fixed_prize":5000000000,"variable_prize":16777217.5}]}})");
}

TEST(LeagueRecordsTest, KeepAPlaceForEachRewardButDontWriteThem) {
  // Three entries go in and three stay, though 7 is no reward and the last is null; a dropped
  // entry would shift those after it.
  const auto league = Read<League>(
      R"({"divisions": null, "uncollected_rewards": [{"uncollected_reward_id": 5, "source": "leagues"}, 7, null],
          "intra_group_uncollected_rewards": []})");
  ASSERT_EQ(league->UncollectedRewards->size(), 3);
  EXPECT_TRUE(league->UncollectedRewards->front());
  EXPECT_FALSE(league->UncollectedRewards->back());
  EXPECT_EQ(league->IntraGroupUncollectedRewards->size(), 0);
  EXPECT_FALSE(league->Divisions);
  EXPECT_EQ(league->ToJson(), "{}");

  const auto awards = Read<RankAward>(
      R"({"from_rank": 1, "awards": [{"type": "coins", "award_data": {"amount": 5}}, {"type": "vault"}]})");
  ASSERT_EQ(awards->Awards->size(), 2);
  EXPECT_TRUE(awards->Awards->front());
  EXPECT_FALSE(awards->Awards->back());
  EXPECT_EQ(awards->ToString(), R"({"from_rank":1})");
}

TEST(LeagueRecordsTest, FailWithoutWhatIsRequired) {
  EXPECT_THROW(Read<LeaguesClient::Leaderboard>(
                   R"({"promoted_count": 1, "demoted_count": 1, "participants": [{"participant_id": 1}]})"),
               JsonException);
  EXPECT_THROW(Read<TournamentsClient::PayoutTier>(
                   R"({"tier_number": 1, "tier_name": "Gold", "users_count": 1, "fixed_prize": 5})"),
               JsonException);
}

TEST(LeagueRecordsTest, WhoseFateIsUnknownStays) {
  const auto own =
      Read<ParticipantStatus>(R"({"tier_id": 3, "points": 5, "rank": 2, "promotion_status": "frozen"})");
  EXPECT_EQ(own->PromotionStatus, ParticipantStatusTypes::PromotionStatusEnum::NEUTRAL);
  const auto last = Read<LastRoundResult>(
      R"({"season_name": "1", "round_number": 1, "tier_name": "2", "tier_id": 22, "points": 5, "rank": 2,
          "promotion_status": "frozen"})");
  EXPECT_EQ(last->PromotionStatus, LastRoundResultTypes::PromotionStatusEnum::NEUTRAL);
}

TEST(LeagueRecordsTest, OneStrangeCountryLeavesTheOthersReadable) {
  std::vector<std::string> warnings;
  Tracked owner;
  DataContracts::Logger::Warn.Add(
      &owner, [&](const std::string&, const std::string& message) { warnings.push_back(message); });
  const auto countryOf = [](const std::string& name) {
    // Closes the quote and one brace, so that the same piece ends first the profile and then the
    // club; the last }]} closes the contributor, the list and the root.
    const std::string country = "\"" + name + "\"}";
    return Read<TopContributors>(
               R"({"leaderboard": [{"player_profile": {"user_id": 1, "default_name": "", "country_code": )" +
               country + R"(, "club": {"country": )" + country + "}]}")
        ->Leaderboard->front();
  };
  // Norway's code is accepted as NO and as false, and both are written as false, so NO doesn't
  // come back as it was read.
  for (const char* norway : {"NO", "false"}) {
    const auto profile = countryOf(norway)->PlayerProfile;
    ASSERT_TRUE(profile->CountryCode) << norway;
    EXPECT_EQ(static_cast<int>(*profile->CountryCode), 163);
    EXPECT_EQ(profile->ToJson(), R"({"user_id":1,"default_name":"","country_code":"false"})");
  }
  EXPECT_EQ(countryOf("norway")->Club->Country, LeaguesClient::Countries::NORWAY);
  // Drops whatever the reads above warned of, so that only those for XX are counted: one for the
  // profile, one for the club.
  warnings.clear();
  EXPECT_EQ(countryOf("XX")->ToJson(), R"({"player_profile":{"user_id":1,"default_name":""},"club":{}})");
  EXPECT_EQ(warnings, (std::vector<std::string>{"Unknown country [XX]", "Unknown country [XX]"}));
}

TEST(LeagueRecordsTest, CountriesHaveTheNumbersOfTheirService) {
  using namespace LeaguesClient;
  // The numbers end at 79, and 80 is refused. CountryCode has its own numbering, with Norway at
  // 163, so one can't be cast to the other. Names must match in case: norway reads, Norway throws.
  EXPECT_EQ(CountriesConverter::ToString(Countries{0}), "all");
  EXPECT_EQ(CountriesConverter::ToString(Countries{79}), "zimbabwe");
  EXPECT_THROW(CountriesConverter::ToString(Countries{80}), Exception);
  EXPECT_THROW(CountriesConverter::FromString("Norway"), Exception);
}

}  // namespace
}  // namespace Veltro
