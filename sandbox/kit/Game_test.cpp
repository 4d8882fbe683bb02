/*
 * Checks the numbers of the machines' packages and the rule by which a line pays. The payback is
 * worked out exactly, by walking through all stops of all reels on several threads, and not by
 * random play. The line rule is tried on a small machine built in the test.
 */
#include "sandbox/kit/Game.h"

#include <gtest/gtest.h>

#include <future>

namespace Ferrowane {
namespace {

Game Read(const std::string& name) {
  return Game::Read(VELTRO_BUILD "/sandbox/content/packages/" + name + "/game.json");
}

struct Sum {
  double Pay = 0;
  double FreeSpins = 0;
};

// Of all that the reels behind the given ones can show.
Sum Walk(const Game& game, Stops& stops, std::size_t reel) {
  // Each reel has its stop now, so this is one single outcome; the calls above add such outcomes
  // up.
  if (reel == stops.size()) {
    return {static_cast<double>(game.PayOf(stops)), static_cast<double>(game.FreeSpinsOf(stops))};
  }
  Sum sum;
  for (std::size_t stop = 0; stop < game.Reels[reel].size(); ++stop) {
    stops[reel] = static_cast<int>(stop);
    const Sum more = Walk(game, stops, reel + 1);
    sum.Pay += more.Pay;
    sum.FreeSpins += more.FreeSpins;
  }
  return sum;
}

class PaybackTest : public testing::TestWithParam<const char*> {};

TEST_P(PaybackTest, IsAboutNinetyFivePercent) {
  const Game game = Read(GetParam());
  std::vector<std::future<Sum>> walks;
  for (std::size_t first = 0; first < game.Reels[0].size(); ++first) {
    // Each thread fixes one stop of the first reel and has its own Stops, since Walk overwrites
    // them in place. The game is shared but only read.
    walks.push_back(std::async(std::launch::async, [&game, first] {
      Stops stops(game.Reels.size());
      stops[0] = static_cast<int>(first);
      return Walk(game, stops, 1);
    }));
  }
  Sum sum;
  for (auto& walk : walks) {
    const Sum more = walk.get();
    sum.Pay += more.Pay;
    sum.FreeSpins += more.FreeSpins;
  }
  double all = 1;
  for (const auto& reel : game.Reels) all *= static_cast<double>(reel.size());
  // Mean pay per spin, raised by the mean number of free spins, which count as paying alike and
  // bringing no more. A mean pay of 80 with 0.1875 free spins gives 80 * 1.1875 = 95.
  EXPECT_NEAR(sum.Pay / all * (1 + sum.FreeSpins / all), 95, .5);
}

INSTANTIATE_TEST_SUITE_P(Machines, PaybackTest,
                         testing::Values("harbour_lights", "clockwork_crown", "orchard_row", "paper_lanterns",
                                         "velvet_nights", "brass_menagerie", "sugar_comet",
                                         "midnight_regatta"),
                         [](const auto& game) { return std::string(game.param); });

TEST(GameTest, HarbourLightsBeginsWithThreeWinningLines) {
  const Game game = Read("harbour_lights");
  EXPECT_EQ(game.PayOf({0, 0, 0}), 200 + 80 + 40);
}

TEST(GameTest, ALinePaysItsBestWin) {
  // These index Symbols, and as each reel lists them in this order with one row showing, a stop is
  // also the symbol shown.
  enum { Wild, Moon, Plum, Pear };
  Game game;
  game.Rows = 1;
  game.Symbols = {{"wild", "", {0, 0, 0, 50, 300}, true, false},
                  {"moon", "", {0, 0, 0, 70, 70}, false, true},
                  {"plum", "", {0, 0, 5, 20, 100}},
                  {"pear", "", {0, 0, 0, 10, 40}}};
  game.Reels = std::vector<std::vector<int>>(4, {Wild, Moon, Plum, Pear});
  game.Lines = {{0, 0, 0, 0}};

  // Wins count from the left: three wilds and a pear pay 50 as wilds, more than 40 as four pears,
  // while three wilds and a plum pay 100 as four plums. A wild never stands for a moon.
  const struct {
    Stops Shown;
    int Count;
    int Pay;
  } cases[] = {
      {{Plum, Plum, Plum, Plum}, 4, 100}, {{Plum, Plum, Pear, Plum}, 2, 5},
      {{Pear, Plum, Plum, Plum}, 0, 0},   {{Plum, Wild, Plum, Pear}, 3, 20},
      {{Wild, Wild, Plum, Pear}, 3, 20},  {{Wild, Wild, Wild, Pear}, 3, 50},
      {{Wild, Wild, Wild, Plum}, 4, 100}, {{Wild, Wild, Wild, Wild}, 4, 300},
      {{Moon, Moon, Moon, Wild}, 3, 70},  {{Moon, Wild, Moon, Moon}, 0, 0},
      {{Wild, Moon, Moon, Moon}, 0, 0},
  };
  for (const auto& [shown, count, pay] : cases) {
    const Win win = game.WinOn(0, shown);
    EXPECT_EQ(win.Pay, pay) << testing::PrintToString(shown);
    // Count matters only where something is paid, so without a win it is taken as 0.
    EXPECT_EQ(pay ? win.Count : 0, count) << testing::PrintToString(shown);
  }
}

}  // namespace
}  // namespace Ferrowane
