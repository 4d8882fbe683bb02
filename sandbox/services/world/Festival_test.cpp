/*
 * Plays rounds against a test backend with a clock set by hand and checks the festival's answers,
 * its published messages and its payout. The clock starts on a Tuesday, so the week's end is still
 * ahead and a test can step over it.
 */
#include <gmock/gmock.h>

#include "sandbox/services/BackendTest.h"

namespace Veltro {
namespace {

using testing::HasSubstr;

class FestivalTest : public BackendTest {
 protected:
  FestivalTest() {
    clock.SetUtcNow(*DateTime::Parse("2025-12-30T18:00:00Z"));
    Ask("/api/install", Install);
    backend->Published().Add([this](const std::string& channel, const JsonValue& data) {
      published.push_back(channel + " " + data.Compact());
    });
  }

  std::string Call(const std::string& path, const char* type = "text/plain") {
    return Ask("/liveops/" + path + "?version=1&token=" + Account(0).ApiToken, "", type);
  }
  static std::string Page(int spins, const char* isCollected) {
    return Format(R"({"language":"en","spins":{0},"goal":20,"reward":5000,"collected":{1}})", spins,
                  isCollected);
  }

  std::vector<std::string> published;
};

TEST_F(FestivalTest, TellsHowFarThePlayerIs) {
  for (int round = 1; round <= 7; ++round) Spin(round, 0, 0);
  EXPECT_EQ(
      Call("events/current"),
      R"({"events":{"active_events":[{"id":2921,"internal_name":"harbour_festival","status":"in_progress",)"
      R"("end_date":1767571200,"progress":{"enabled":true,"percent":35}}]},"ws_channel":{"secureUrl":")" +
          server.SecureUrl("/events") + R"(","channel":"events/21"}})");
  EXPECT_EQ(Call("page"), Page(7, "false"));

  // The first seven rounds have published as well. Only the message of the eighth is of interest,
  // with 8 * 100 / 20 = 40 percent.
  published.clear();
  Spin(8, 0, 0);
  ASSERT_EQ(published.size(), 1);
  EXPECT_EQ(
      published[0],
      R"(events/21 {"event":"liveops_event_progress","timestamp":"2025-12-30T18:00:00Z","liveops_event":)"
      R"({"id":"2921","internal_name":"harbour_festival","progress":{"enabled":true,"percent":40}}})");

  Ask("/api/init", "language=fr-fr&" + Token());
  EXPECT_THAT(Call("page"), HasSubstr(R"("language":"fr")"));

  const std::string stranger = TestClient(server.Port()).Ask(Post("/liveops/page?token=x", "text/plain", ""));
  EXPECT_THAT(stranger, HasSubstr(" 422 "));
}

TEST_F(FestivalTest, TwentySpinsPayOnceAWeek) {
  for (int round = 1; round <= 19; ++round) Spin(round, 0, 0);
  const std::int64_t before = Account(0).Balance;
  EXPECT_EQ(Call("collect"), Page(19, "false"));
  EXPECT_EQ(Account(0).Balance, before);
  // The 21st round must not push the count past the goal, or the page would show 21 and the reward
  // would be out of reach.
  Spin(20, 0, 0);
  Spin(21, 0, 0);
  // Reckoned before collecting. The restart in the loop shows that the collected mark is stored
  // and that the second request pays nothing.
  const std::int64_t after = Account(0).Balance + 5000;
  for (int time = 0; time < 2; ++time) {
    EXPECT_EQ(Call("collect"), Page(20, "true"));
    EXPECT_EQ(Account(0).Balance, after);
    Restart();
  }

  // The last second of Sunday still belongs to the old festival, the next one to a festival
  // without spins.
  clock.SetUtcNow(*DateTime::Parse("2026-01-04T23:59:59Z"));
  EXPECT_EQ(Call("page"), Page(20, "true"));
  clock.SetUtcNow(*DateTime::Parse("2026-01-05T00:00:00Z"));
  EXPECT_EQ(Call("page"), Page(0, "false"));
}

}  // namespace
}  // namespace Veltro
