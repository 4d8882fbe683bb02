/*
 * Checks the level table that a session carries against LevelsCorner, and what becomes of saved
 * experience when an account is loaded. The second test writes an account file, restarts the
 * backend and then plays, so loading, saving and level-up bonuses are tried together through the
 * same calls that clients use.
 */
#include "sandbox/services/world/Levels.h"

#include <gtest/gtest.h>

#include <fstream>

#include "sandbox/services/BackendTest.h"

namespace Veltro {
namespace {

class WorldLevelsTest : public BackendTest {
 protected:
  WorldLevelsTest() { Ask("/api/install", Install); }

  KeptJson User() { return KeptJson::Parse((*StartSession())["user"].Compact()); }
  std::int64_t LevelCoins() {
    const KeptJson session = StartSession();
    for (const JsonValue bonus : (*session)["bonuses"].EachItem()) {
      if (bonus.TextOf("type") == "level_up_bonus") return bonus["amount"].AsLong();
    }
    return 0;
  }
};

TEST_F(WorldLevelsTest, LaterLevelsPayAHundredthOfWhatTheyTake) {
  const KeptJson session = StartSession();
  const auto level = [&](std::size_t number) { return (*session)["levels"][number - 1].Compact(); };
  EXPECT_EQ(level(6), R"({"number":6,"xp":160000,"reward":2500})");
  EXPECT_EQ(level(10), R"({"number":10,"xp":1010000,"reward":2500,"level_up_pop_up":true})");
  EXPECT_EQ(level(11), R"({"number":11,"xp":1285000,"reward":2750})");
  // Starts at 2, since the first level has none before it. One point less than a level's beginning
  // must still give the level before, so a border that is off by one fails here.
  for (std::int64_t number = 2; number < 100; ++number) {
    const std::int64_t begin = LevelsCorner::BeginOf(number);
    EXPECT_EQ(LevelsCorner{begin}.Level(), number);
    EXPECT_EQ(LevelsCorner{begin - 1}.Level(), number - 1);
  }
}

// Once, each level took but 1,000 coins more than the one before it.
TEST_F(WorldLevelsTest, WhoeverHasALevelKeepsIt) {
  // In the third case, level 5 used to run from 10,000 to 15,000, with 12,500 as its middle. It
  // now runs from 10,000 to 160,000, and the middle of that is 85,000.
  const struct {
    std::int64_t Before;
    std::int64_t Level;
    std::int64_t Xp;
  } cases[] = {{0, 1, 0},
               {3'500, 3, 3'500},
               {12'500, 5, 85'000},  // half of the level is done
               {4'950'000, 100, LevelsCorner::BeginOf(100)}};
  for (const auto& [before, level, xp] : cases) {
    std::ofstream(file)
        << R"({"accounts":[{"api_token":"t","platform_account_id":"11","game_account_id":"21","name":"Ann",)"
        << R"("balance":5000000,"update_version":1,"since":0,"corners":{"LevelsCorner":{"Xp":)" << before
        << R"(}}}],"corners":{}})";
    // The second start loads what the first one has converted, which must not be converted again.
    for (int start = 0; start < 2; ++start) {
      Restart();
      EXPECT_EQ((*User())["level"].AsLong(), level);
      EXPECT_EQ((*User())["xp"].AsLong(), xp);
    }
    Spin(1, 100, 100);
    EXPECT_EQ(LevelCoins(), 0) << level;
  }
  // A hundredth of 2,525,000 is 25,250. The levels that the conversion passed over add nothing to
  // it.
  Spin(2, 2'525'000, 0);
  EXPECT_EQ(LevelCoins(), 25'250) << "the next one alone";
}

}  // namespace
}  // namespace Veltro
