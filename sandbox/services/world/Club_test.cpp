/*
 * Plays club rounds against a backend whose clock the tests set, and compares HTTP answers and
 * pushed messages with exact texts. Spin brings in points, one for 100 coins, and moving the clock
 * ends a round. The numbers rest on the sample data: club 1 has people with 90, 40 and 15 points,
 * so without its player's points it has 145 and stands eighth in its table. The player of most
 * tests is user 21.
 */
#include "sandbox/services/world/Club.h"

#include <gmock/gmock.h>

#include <ranges>
#include <set>

#include "sandbox/services/BackendTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Starts six hours before the end of a day-long round, with one player installed. Messages on club
// 1's channel are kept as compact text, those on other channels are dropped.
class ClubTest : public BackendTest {
 protected:
  ClubTest() {
    clock.SetUtcNow(*DateTime::Parse("2027-01-01T18:00:00Z"));  // the day 20819
    Ask("/api/install", Install);
    backend->Pushed().Add([this](const std::string& channel, const JsonValue& message) {
      if (channel == "/clubs/1") pushed.push_back(message.Compact());
    });
  }

  // Returns the body without the headers. The token is the whole query, so a path must not bring
  // one of its own. Veltro::Get is named in full because this method hides it.
  std::string Get(const std::string& path) {
    const std::string answer = TestClient(server.Port()).Ask(Veltro::Get("/api/" + path + "?" + Token()));
    return answer.substr(answer.find("\r\n\r\n") + 4);
  }
  KeptJson League() { return KeptJson::Parse(Get("leagues")); }
  std::string Collect(const std::string& ids) { return Ask("/api/rewards_collect_call?" + Token(), ids); }
  // Written without outer braces, so that it can be found inside a larger answer or be put in
  // braces alone. The tier is fixed at 22, where club 1 starts.
  static std::string Status(int points, int rank, const char* zone = "neutral") {
    return Format(R"("participant_status":{"tier_id":22,"points":{0},"rank":{1},"promotion_status":"{2}"})",
                  points, rank, zone);
  }

  std::vector<std::string> pushed;
};

TEST_F(ClubTest, AHundredCoinsAreAPointForPlayerAndClub) {
  EXPECT_EQ(Get("leagues/participant_status"), "{" + Status(145, 8) + "}");
  // 99 coins make no full point, so nothing is told. The next coin makes 100: one point for the
  // player and 146 for the club.
  Spin(1, 99, 0);
  EXPECT_THAT(pushed, IsEmpty());
  Spin(2, 1, 0);
  Spin(2, 1, 0);  // again, since its answer got lost
  EXPECT_THAT(pushed, ElementsAre(R"({"event":"leagues_participant_status",)" + Status(146, 8) + "}",
                                  R"({"event":"intra_group_tournament_update","user_id":21,"user_rank":4,)"
                                  R"("user_points":1})"));
  // 39 more points make 40 for the player, level with user 9002, and 185 for the club, which
  // passes the one with 160.
  Spin(3, 3900, 0);
  EXPECT_EQ(
      Get("tournaments/intra_group/leaderboard"),
      R"({"instance":{"pot_amount":50000,"players_count":4,"user_rank":3,"user_points":40,"leaderboard":[)"
      R"({"user_id":9001,"user_rank":1,"user_points":90},{"user_id":9002,"user_rank":2,"user_points":40},)"
      R"({"user_id":21,"user_rank":3,"user_points":40},{"user_id":9003,"user_rank":4,"user_points":15}]}})")
      << "of equals the player stands last";

  // Points outlast a restart. The end of the day takes away the player's 40 and leaves the 145 of
  // the others.
  Restart();
  EXPECT_EQ(Get("leagues/participant_status"), "{" + Status(185, 7) + "}");
  clock.SetUtcNow(*DateTime::Parse("2027-01-02T00:00:00Z"));
  EXPECT_EQ(Get("leagues/participant_status"), "{" + Status(145, 8) + "}");
}

TEST_F(ClubTest, WhoeverStaysUpHearsThatANewRoundHasBegun) {
  Spin(1, 300, 0);
  pushed.clear();
  clock.Advance(TimeSpan::FromSeconds(2));
  EXPECT_THAT(pushed, IsEmpty());
  clock.SetUtcNow(*DateTime::Parse("2027-01-02T00:00:00Z"));
  // This call meets the new round before the clock moves on. The club has to hear of it all the
  // same, and only once.
  Get("leagues");  // as other players may do at that moment
  clock.Advance(TimeSpan::FromSeconds(2));
  EXPECT_THAT(pushed, ElementsAre(HasSubstr(Status(145, 8)), HasSubstr(R"("user_points":0)")));
}

TEST_F(ClubTest, TheTableNamesItsZones) {
  const std::string table = Get("leagues/leaderboard");
  EXPECT_THAT(table, HasSubstr(R"({"leaderboard":{)" + Status(145, 8) +
                               R"(,"promoted_count":3,"demoted_count":3,"participants":[{"participant_id":2,)"
                               R"("points":900},)"));
  EXPECT_THAT(table, HasSubstr(R"({"participant_id":8,"points":160},{"participant_id":1,"points":145},)"
                               R"({"participant_id":9,"points":120},)"));
  // 355 points lift the club to 500, level with the third, and of equals it stands behind. One
  // more point takes it into the zone of three that go up.
  Spin(1, 35'500, 0);
  EXPECT_EQ(Get("leagues/participant_status"), "{" + Status(500, 4) + "}");
  Spin(2, 100, 0);
  EXPECT_EQ(Get("leagues/participant_status"), "{" + Status(501, 3, "promotion") + "}");
}

TEST_F(ClubTest, ARoundLastsADayAndClientsAskAgainAtItsEnd) {
  const std::string league = Get("leagues");
  EXPECT_THAT(league, HasSubstr(R"("divisions":[{"name":"Cyan","tiers":[{"id":11,"name":"1"},)"));
  // Day 20819 times 86400 is the start, 1798761600, and the next round begins 86400 seconds later.
  // A prize for a single place names no to_rank, that for places 4 to 10 does.
  EXPECT_THAT(
      league,
      HasSubstr(
          R"("overall_participation_status":{"current_tier_id":22,"best_tier_id":22,"current_tier_update_time":1798761600},)" +
          Status(145, 8) +
          R"(,"active_season":{"name":"1","end_time":1801180800,"qualifying_level":1,"lobby_component_name":"",)"
          R"("round":{"number":20819,"start_time":1798761600,"end_time":1798848000,)"
          R"("next_round_start_time":1798848000},"round_end_rank_awards":[{"tier_id":11,"rank_rewards":[)"
          R"({"from_rank":1,"awards":[{"type":"coins","award_data":{"amount":40000}}]},)"));
  EXPECT_THAT(league, HasSubstr(R"({"from_rank":4,"to_rank":10,"awards":[)"
                                R"({"type":"coins","award_data":{"amount":5000}}]}]},{"tier_id":12,)"));
  EXPECT_THAT(league, HasSubstr(R"("next_season_info":{"lobby_component_name":"","start_time":1798848000},)"
                                R"("uncollected_rewards":[],"intra_group_uncollected_rewards":[]})"));
}

TEST_F(ClubTest, TheEndOfARoundPaysPlayersForTheirClubsPlaceAndTheirOwn) {
  Spin(1, 700, 0);
  clock.SetUtcNow(*DateTime::Parse("2027-01-09T06:00:00Z"));  // the backend was away for a week
  const std::string league = Get("leagues");
  // Only the round with the 700 coins is closed, though a week has passed. Its 7 points make 152
  // for the club, still rank 8 and worth 5000; the player is fourth of four, worth 2000.
  EXPECT_THAT(
      league,
      HasSubstr(
          R"("last_round_result":{"season_name":"1","round_number":20819,"tier_name":"2","tier_id":22,)"
          R"("points":152,"rank":8,"promotion_status":"neutral"},"uncollected_rewards":[)"
          R"({"uncollected_reward_id":101,"source":"leagues_round_reward","linked_id":"20819",)"
          R"("item":{"id":1000000101,"type":"coins","value":5000},"collected":false}],)"
          R"("intra_group_last_round_result":{"points":7,"rank":4,"players_count":4},)"
          R"("intra_group_uncollected_rewards":[{"uncollected_reward_id":102,"source":"intra_group_tournament",)"
          R"("linked_id":"20819","item":{"id":1000000102,"type":"coins","value":2000},"collected":false}]})"));
  EXPECT_THAT(Ask("/api/rewards_list", Token()), HasSubstr(R"("uncollected_reward_id":102,)"));

  // Prizes lie with the account, so they outlast both the loss of the club and a restart.
  // Collecting them twice below pays them once.
  backend->Change([](BackendWorld& world) { Expel(world, world.Accounts[0]); });
  Restart();
  EXPECT_EQ((*League())["uncollected_rewards"].Size(), 1) << "in a club or not";
  for (int i = 0; i < 2; ++i) Collect("uncollected_reward_ids%5B%5D=101&uncollected_reward_ids%5B%5D=102");
  EXPECT_EQ(Account(0).Balance, 100'000 - 700 + 7'000);
  EXPECT_EQ((*League())["uncollected_rewards"].Size(), 0);
  EXPECT_EQ((*League())["intra_group_uncollected_rewards"].Size(), 0);
}

TEST_F(ClubTest, WhoeverDidNothingGetsNothingAndKeepsTheResultOfAWaitingPrize) {
  // The second player stays without points. The first has some in round 20819 only, so the end of
  // 20820 must not replace the result that goes with the waiting prize.
  Ask("/api/install", InstallAnother);
  Spin(1, 700, 0);
  clock.SetUtcNow(*DateTime::Parse("2027-01-02T00:00:00Z"));
  Get("leagues");
  clock.SetUtcNow(*DateTime::Parse("2027-01-03T00:00:00Z"));
  EXPECT_THAT(Get("leagues"), HasSubstr(R"("round_number":20819,)"));
  const KeptJson idle = KeptJson::Parse(Ask("/api/rewards_list", Token(1)));
  EXPECT_EQ((*idle)["uncollected_rewards"].Size(), 1) << "that of every player";
}

TEST_F(ClubTest, TheFirstClubsGoUpATierAndTheLastOnesDown) {
  const auto tiers = [&] {
    return backend->Change([](BackendWorld& world) {
      std::map<int, std::int64_t> tiers;
      for (const SandboxClub& club : AllClubs(world)) tiers[club.Id] = club.Tier;
      return tiers;
    });
  };
  const auto endRound = [&] {
    clock.SetUtcNow(clock.UtcNow() + TimeSpan::FromDays(1));
    Get("club");
    return tiers();
  };
  // 900 points put club 1 at the top with 1045. The tiers read afterwards show three clubs up,
  // three down and the middle unmoved.
  Spin(1, 90'000, 0);
  auto now = endRound();  // 1 is the first of its table, 9 in the middle, 12 the last
  EXPECT_THAT((std::vector{now[1], now[2], now[3], now[4], now[9], now[10], now[12]}),
              ElementsAre(23, 23, 23, 22, 22, 21, 21));
  EXPECT_THAT((std::vector{now[14], now[24]}), ElementsAre(42, 33)) << "the other table";
  EXPECT_THAT(Get("leagues"),
              HasSubstr(R"("tier_id":22,"points":1045,"rank":1,"promotion_status":"promoted")"));
  // Clubs 1 and 12 are in different tiers by now and still share a table.
  EXPECT_THAT(Get("leagues/leaderboard"), HasSubstr(R"("participant_id":12,)")) << "opponents stay";
  // Six more rounds take club 12 to the lowest tier and club 14 to the highest, where a further
  // move has nowhere to go.
  for (int i = 0; i < 6; ++i) now = endRound();
  EXPECT_THAT((std::vector{now[12], now[14]}), ElementsAre(11, 53)) << "there the ladder ends";
}

TEST_F(ClubTest, RoundsCanBeShort) {
  // The clock stands at 1798826400, a multiple of 300, so the short round begins at that very
  // moment. It is still running after 299 seconds and over after 301.
  backend->Change([](BackendWorld& world) { world.Keep<ClubRules>().RoundLength = 300; });
  Spin(1, 700, 0);
  pushed.clear();
  clock.Advance(TimeSpan::FromSeconds(299));
  EXPECT_THAT(pushed, IsEmpty());
  clock.Advance(TimeSpan::FromSeconds(2));
  EXPECT_THAT(pushed, ElementsAre(HasSubstr(Status(145, 8)), HasSubstr(R"("user_points":0)")));
  const KeptJson league = League();
  EXPECT_EQ((*league)["last_round_result"]["round_number"].AsLong(), 1798826400 / 300);
  // The second short round is running by now, from 300 to 600 seconds after the start.
  EXPECT_EQ((*league)["next_season_info"]["start_time"].AsLong(), 1798826400 + 600);
}

TEST_F(ClubTest, TheHallOfFameHasTheBestPlayersOfAllClubs) {
  Spin(1, 100'000, 0);
  const KeptJson answer = KeptJson::Parse(Get("leagues/top_contributors"));
  const auto best = (*answer)["leaderboard"].EachItem();
  EXPECT_EQ((*answer)["leaderboard"].Size(), 20);
  EXPECT_THAT((*answer)["leaderboard"][0].Compact(),
              testing::StartsWith(
                  R"({"user_id":21,"points":1000,"player_profile":{"user_id":21,"default_name":"Player 1",)"
                  R"("name":"Player 1","avatar_id":1},"club":{"id":1,"name":"The Lamplighters",)"));
  EXPECT_EQ((*answer)["leaderboard"][1]["points"].AsLong(), 162);
  EXPECT_TRUE(std::ranges::is_sorted(best, std::greater(),
                                     [](const JsonValue& each) { return each["points"].AsLong(); }));
  std::set<std::int64_t> faces;
  // There are eight pictures, so the first eight entries have to show each of them once.
  for (const JsonValue each : best | std::views::take(8)) {
    faces.insert(each["player_profile"]["avatar_id"].AsLong());
  }
  EXPECT_EQ(faces.size(), 8) << "Those who are seen first look different";
}

TEST_F(ClubTest, TheTiersShareOutThePot) {
  const KeptJson answer = KeptJson::Parse(Get("tournaments/intra_group/payout_tiers"));
  const JsonValue instance = (*answer)["instance"];
  EXPECT_EQ(instance["players_count"].AsInt(), 4);
  // Both prizes of a tier go to each of its places, so the pot is the sum of places times the two
  // together.
  std::int64_t pot = 0;
  for (const JsonValue tier : instance["payout_tiers"].EachItem()) {
    pot += tier["users_count"].AsLong() * (tier["fixed_prize"].AsLong() + tier["variable_prize"].AsLong());
  }
  EXPECT_EQ(instance["pot_amount"].AsLong(), pot);
}

}  // namespace
}  // namespace Veltro
