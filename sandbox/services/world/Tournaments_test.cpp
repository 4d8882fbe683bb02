/*
 * Checks how the sandbox backend runs its tournaments and counts wagers, with a clock that the
 * tests set themselves. The fixture installs a player, keeps the pushes about contributions as
 * text, and asks for updates as compact JSON, so both paths can be compared word for word. Points
 * come from spins in a tournament's game, and a group's rank and points are expected alike in the
 * push and in the update.
 */
#include <gmock/gmock.h>

#include "sandbox/services/BackendTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class TournamentsTest : public BackendTest {
 protected:
  static constexpr int HarbourLights = 101;

  TournamentsTest() {
    clock.SetUtcNow(*DateTime::Parse("2027-01-01T18:00:00Z"));
    Ask("/api/install", Install);
    // Other events are left out, so an empty list means that no contribution was told, not that
    // nothing was pushed.
    backend->Pushed().Add([this](const std::string& channel, const JsonValue& message) {
      if (message.TextOf("event") == "tournament_contribution_result") {
        pushed.push_back(channel + " " + message.Compact());
      }
    });
  }

  std::string Update(const std::string& ids) {
    return (*KeptJson::Parse(Ask("/api/tournament_updates", Token() + "&template_ids=" + ids)))["tournaments"]
        .Compact();
  }
  static std::string Group(int rank, int points) {
    return Format(R"([{"instance_id":1,"pot_amount":50000,"players_count":64,"players_above_threshold":10,)"
                  R"("user_rank":{0},"user_points":{1}}])",
                  rank, points);
  }
  std::vector<std::string> Pushed() { return std::exchange(pushed, {}); }  // since the last time

  std::vector<std::string> pushed;
};

TEST_F(TournamentsTest, OneOfThemRuns) {
  const std::int64_t now = clock.UtcNow().UnixSeconds();
  // A round lasts 600 seconds, has 60 of grace, and the next begins 900 after its start.
  const auto times = [](std::int64_t start) {
    return Format(R"("start_time":{0},"end_time":{1},"grace_period_end":{2},"next_start_time":{3})", start,
                  start + 600, start + 660, start + 900);
  };
  const std::string cup = Update("3");
  EXPECT_EQ(cup, R"([{"template_id":3,"tournament_name":"Harbour Cup","grouping":"by_bet",)"
                 R"("contribution":"by_bet",)" +
                     times(now) + R"(,"instances":)" + Group(64, 0) + "}]");
  // Template 4 runs half a cycle apart from 3. At 899 seconds, 3 is still in its round while 4 is
  // in the one begun at 450.
  EXPECT_THAT(Update("4"), HasSubstr(times(now - 450)));
  for (const char* all : {"", "3%2C4"}) EXPECT_EQ(KeptJson::Parse(Update(all))->Size(), 2) << all;
  EXPECT_EQ(Update("5"), "[]");
  clock.SetUtcNow(clock.UtcNow() + TimeSpan::FromSeconds(899));
  EXPECT_EQ(Update("3"), cup);
  EXPECT_THAT(Update("4"), HasSubstr(times(now + 450)));
}

TEST_F(TournamentsTest, WagersInItsGamesArePointsWhileItRuns) {
  const std::string push =
      R"(/users {"event":"tournament_contribution_result","platform_account_id":"11","template_ids":[3],)"
      R"("round_start_time":1798826400,"contribution":{0},"tournaments":{1}})";
  Spin(1, 1000, 0, HarbourLights);
  EXPECT_THAT(Pushed(), ElementsAre(Format(push, 10, Group(63, 10))));
  // A point costs 100, and remainders are kept: the first 50 gives nothing, the second completes a
  // point, so 10 becomes 11.
  Spin(2, 50, 0, HarbourLights);
  EXPECT_THAT(Pushed(), IsEmpty());
  Spin(3, 50, 0, HarbourLights);
  EXPECT_THAT(Pushed(), ElementsAre(Format(push, 1, Group(63, 11))));
  Spin(4, 1000, 0);
  EXPECT_THAT(Pushed(), IsEmpty()) << "no tournament is played there";
  clock.SetUtcNow(clock.UtcNow() + TimeSpan::FromSeconds(600));
  Spin(5, 1000, 0, HarbourLights);
  EXPECT_THAT(Pushed(), IsEmpty()) << "it is over";
  // The points outlast both the round's end and a restart of the backend, until the next round
  // starts at 900 seconds with none.
  Restart();
  EXPECT_THAT(Update("3"), HasSubstr(Group(63, 11)));
  clock.SetUtcNow(clock.UtcNow() + TimeSpan::FromSeconds(300));
  EXPECT_THAT(Update("3"), HasSubstr(Group(64, 0)));
}

}  // namespace
}  // namespace Veltro
