#include "sandbox/services/world/Club.h"

#include <gmock/gmock.h>

#include "sandbox/services/BackendTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class ClubTest : public BackendTest {
 protected:
  ClubTest() {
    clock.SetUtcNow(*DateTime::Parse("2027-01-01T18:00:00Z"));  // the day 20819
    Ask("/api/install", Install);
    backend->Pushed().Add([this](const std::string& channel, const JsonValue& message) {
      if (channel == "/clubs/1") pushed.push_back(message.Compact());
    });
  }

  std::string Get(const std::string& path) {
    const std::string answer = TestClient(server.Port()).Ask(Veltro::Get("/api/" + path + "?" + Token()));
    return answer.substr(answer.find("\r\n\r\n") + 4);
  }
  static std::string Status(int points, int rank, const char* zone = "neutral") {
    return Format(R"("participant_status":{"tier_id":22,"points":{0},"rank":{1},"promotion_status":"{2}"})",
                  points, rank, zone);
  }

  std::vector<std::string> pushed;
};

TEST_F(ClubTest, AHundredCoinsAreAPointForPlayerAndClub) {
  EXPECT_EQ(Get("leagues/participant_status"), "{" + Status(145, 8) + "}");
  Spin(1, 99, 0);
  EXPECT_THAT(pushed, IsEmpty());
  Spin(2, 1, 0);
  Spin(2, 1, 0);  // again, since its answer got lost
  EXPECT_THAT(pushed, ElementsAre(R"({"event":"leagues_participant_status",)" + Status(146, 8) + "}",
                                  R"({"event":"intra_group_tournament_update","user_id":21,"user_rank":4,)"
                                  R"("user_points":1})"));
  Spin(3, 3900, 0);
  EXPECT_EQ(
      Get("tournaments/intra_group/leaderboard"),
      R"({"instance":{"pot_amount":50000,"players_count":4,"user_rank":3,"user_points":40,"leaderboard":[)"
      R"({"user_id":9001,"user_rank":1,"user_points":90},{"user_id":9002,"user_rank":2,"user_points":40},)"
      R"({"user_id":21,"user_rank":3,"user_points":40},{"user_id":9003,"user_rank":4,"user_points":15}]}})")
      << "of equals the player stands last";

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
  Spin(1, 35'500, 0);
  EXPECT_EQ(Get("leagues/participant_status"), "{" + Status(500, 4) + "}");
  Spin(2, 100, 0);
  EXPECT_EQ(Get("leagues/participant_status"), "{" + Status(501, 3, "promotion") + "}");
}

TEST_F(ClubTest, ARoundLastsADayAndTheNextSeasonIsAlwaysAhead) {
  const std::string league = Get("leagues");
  EXPECT_THAT(league, HasSubstr(R"("divisions":[{"name":"Cyan","tiers":[{"id":11,"name":"1"},)"));
  EXPECT_THAT(
      league,
      HasSubstr(
          R"("overall_participation_status":{"current_tier_id":22,"best_tier_id":22,"current_tier_update_time":1798761600},)" +
          Status(145, 8) +
          R"(,"active_season":{"name":"1","end_time":1801180800,"qualifying_level":1,"lobby_component_name":"",)"
          R"("round":{"number":20819,"start_time":1798761600,"end_time":1798848000,)"
          R"("next_round_start_time":1798848000}},)"
          R"("next_season_info":{"lobby_component_name":"","start_time":1801180800}})"));
}

TEST_F(ClubTest, TheTiersShareOutThePot) {
  const KeptJson answer = KeptJson::Parse(Get("tournaments/intra_group/payout_tiers"));
  const JsonValue instance = (*answer)["instance"];
  EXPECT_EQ(instance["players_count"].AsInt(), 4);
  std::int64_t pot = 0;
  for (const JsonValue tier : instance["payout_tiers"].EachItem()) {
    pot += tier["users_count"].AsLong() * (tier["fixed_prize"].AsLong() + tier["variable_prize"].AsLong());
  }
  EXPECT_EQ(instance["pot_amount"].AsLong(), pot);
  EXPECT_EQ((*KeptJson::Parse(Get("leagues/top_contributors")))["leaderboard"].Size(), 3);
}

}  // namespace
}  // namespace Veltro
