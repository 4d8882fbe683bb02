/*
 * Checks what becomes of wagers whose rounds have no end yet, by the balance after each call. A
 * session always bets with token 1 and settles with token 2, so the same call again is the same
 * event.
 */
#include "sandbox/services/world/Rounds.h"

#include <gtest/gtest.h>

#include "sandbox/services/BackendTest.h"

namespace Veltro {
namespace {

class RoundsTest : public BackendTest {
 protected:
  static constexpr int SugarComet = 109;
  static constexpr int OrchardRow = 106;

  RoundsTest() { Ask("/api/install", Install); }

  std::int64_t Bet(const std::string& session, int game = SugarComet) {
    return Report("/api/place_bet", session, 1, game);
  }
  std::int64_t Settle(const std::string& session) {
    return Report("/api/settle_bet", session, 2, SugarComet);
  }

 private:
  // The balance afterwards.
  std::int64_t Report(const char* path, const std::string& session, int token, int game) {
    Ask(path,
        Format(R"({"pavex_params": {"pavex_session_id": "{0}", "token": {1}, "wager": 100, "win": 700},
                   "game_id": {2}, "user_id": "{3}"})",
               session, token, game, Account(0).PlatformAccountId),
        "application/json");
    return Account(0).Balance;
  }
};

// As when it couldn't be saved, or its recovery was given up.
TEST_F(RoundsTest, AWagerWhoseRoundIsLostComesBackWithTheGamesNextOne) {
  EXPECT_EQ(Bet("lost"), 99'900);
  EXPECT_EQ(Bet("elsewhere", OrchardRow), 99'800);
  // The lost 100 come back and the new 100 go. The bet elsewhere stays, as it belongs to another
  // game.
  EXPECT_EQ(Bet("next"), 99'800);
  // Returning the wager has raised that session's token to the highest number, so token 2 isn't
  // new.
  EXPECT_EQ(Settle("lost"), 99'800) << "its wager is no longer there";
  EXPECT_EQ(Settle("next"), 100'500);
}

TEST_F(RoundsTest, ARoundWaitsForItsEndHoweverMuchElseIsPlayed) {
  EXPECT_EQ(Bet("first"), 99'900);
  // More sessions than are kept, but the first remains as the latest of its game.
  for (int session = 0; session < 101; ++session) Bet(std::to_string(session), OrchardRow);
  const std::int64_t before = Account(0).Balance;
  EXPECT_EQ(Bet("first"), before) << "it was paid long ago";
  EXPECT_EQ(Settle("first"), before + 700);
}

}  // namespace
}  // namespace Veltro
