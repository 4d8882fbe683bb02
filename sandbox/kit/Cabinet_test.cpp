#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <ostream>
#include <thread>

#include "sandbox/kit/TestHost.h"

namespace {

struct Machine {
  const char* Game;
  const char* Wins;             // numbers that win on several lines
  const char* Jackpots = "[]";  // which it shows itself
};

void PrintTo(const Machine& machine, std::ostream* out) { *out << machine.Game; }

class CabinetTest : public testing::TestWithParam<Machine> {
 protected:
  // PICTURES=<folder> keeps what was drawn.
  void Save(const std::string& moment) {
    const char* folder = std::getenv("PICTURES");
    if (!folder) return;
    std::filesystem::create_directories(folder);
    host.Save(std::filesystem::path(folder) / (std::string(GetParam().Game) + "_" + moment + ".png"));
  }
  // Lets so much of the machine's time pass, and draws it.
  void Run(double seconds) {
    host.Call("setTimerModifier", "[10]");
    std::this_thread::sleep_for(std::chrono::duration<double>(seconds / 10));
    host.Call("setTimerModifier", "[0]");
    host.Render();
  }

  const bool isUpright = GetParam().Game == std::string("paper_lanterns");
  TestHost host{testing::UnitTest::GetInstance()->current_test_info()->name(), isUpright ? 720 : 1280,
                isUpright ? 1280 : 720};
};

TEST_P(CabinetTest, ShowsReelsAndWins) {
  const auto [game, wins, jackpots] = GetParam();
  host.Start(game);
  host.Call("updateJackpotLevels", jackpots);
  host.Render();
  Save("rest");
  const std::vector<std::uint32_t> rest = host.Pixels();
  EXPECT_NE(rest.front(), 0xff000000) << "the backdrop ends before the screen";
  host.Render();
  EXPECT_EQ(host.Pixels(), rest);

  host.Call("setTimerModifier", "[0]");
  host.Call("setRandomNumbers", wins);
  host.Call("spin");
  Run(.6);
  Save("turning");
  const std::vector<std::uint32_t> turning = host.Pixels();
  EXPECT_NE(turning, rest);
  Run(.05);
  EXPECT_NE(host.Pixels(), turning);

  Run(2);
  Save("winning");
  const std::vector<std::uint32_t> winning = host.Pixels();
  EXPECT_TRUE(std::ranges::all_of(winning, [](std::uint32_t pixel) { return pixel >> 24 == 0xff; }))
      << "the app would draw it slowly";
  Run(.2);
  EXPECT_NE(host.Pixels(), winning) << "a win glows";
}

TEST_P(CabinetTest, ListsWhatItPays) {
  host.Start(GetParam().Game);
  host.Render();
  const std::vector<std::uint32_t> rest = host.Pixels();
  isUpright ? host.Touch(120, 1139) : host.TouchKnob(106, 640);
  host.Await("notifyGameRulesActive");
  host.Render();
  Save("pays");
  EXPECT_NE(host.Pixels(), rest);
}

INSTANTIATE_TEST_SUITE_P(
    Machines, CabinetTest,
    testing::Values(Machine{"harbour_lights", "[true,[0,0,0]]"},
                    Machine{"clockwork_crown", "[true,[7,19,10,14,15]]", "[5000400,250120,20040,2010]"},
                    Machine{"orchard_row", "[true,[8,18,5,16,9]]", "[50000]"},
                    Machine{"paper_lanterns", "[true,[4,13,16,7,0]]"},
                    Machine{"velvet_nights", "[true,[9,4,18,9,13]]"},
                    Machine{"brass_menagerie", "[true,[18,0,4,10,2]]", "[5000400,250120,20040,2010]"},
                    Machine{"sugar_comet", "[true,[2,11,17,15,5]]"},
                    Machine{"midnight_regatta", "[true,[6,4,3,4,12]]"}),
    [](const auto& machine) { return std::string(machine.param.Game); });

class CabinetJackpotTest : public CabinetTest {};

// The round waits for the lobby to tell the amount.
TEST_P(CabinetJackpotTest, IsShown) {
  host.Start("clockwork_crown", {{"betIndex", 2}});
  host.Call("setTimerModifier", "[0]");
  host.Call("setRandomNumbers", "[true,[1,8,0,0,0]]");
  host.Call("spin");
  Run(4);
  const std::vector<std::uint32_t> waiting = host.Pixels();
  host.Call("jackpotWinAvailable", "[12,4,2140]");
  Run(1.5);
  Save("jackpot");
  EXPECT_NE(host.Pixels(), waiting);
}

INSTANTIATE_TEST_SUITE_P(Crowns, CabinetJackpotTest, testing::Values(Machine{"clockwork_crown", ""}));

}  // namespace
