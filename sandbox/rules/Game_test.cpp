/*
 * Works out each machine's payback by going through every combination of stops, and checks single
 * rounds and the choice of a line's win. The payback test reads the machines' own files and takes
 * the jackpots' starting funds from the backend's, while the line test builds a small game by
 * hand. All paths are relative, so the tests must run in the folder that holds "sandbox".
 */
#include "sandbox/rules/Game.h"

#include <gtest/gtest.h>

#include <boost/json.hpp>
#include <future>

#include "sandbox/rules/Chance.h"
#include "sandbox/rules/Files.h"

namespace Ferrowane {
namespace {

Game Read(const std::string& folder) { return Game::Read("sandbox/content/" + folder + "/game.json"); }

std::string NameOf(const std::filesystem::path& folder) { return folder.filename(); }

// All that the house has, such as "packages/orchard_row".
std::vector<std::string> Machines() {
  std::vector<std::string> machines;
  for (const std::string kind : {"packages", "engine"}) {
    for (const auto& folder : std::filesystem::directory_iterator("sandbox/content/" + kind)) {
      if (exists(folder.path() / "game.json")) machines.push_back(kind + "/" + NameOf(folder));
    }
  }
  return machines;
}

// What the tiers of the machine's jackpot begin with, in hundredths of the lowest stake that plays for them.
std::vector<double> JackpotsOf(const std::string& name, const Game& game) {
  const std::string backend = "sandbox/content/backend/";
  const boost::json::value catalogue = boost::json::parse(ReadFile(backend + "games_catalogue.json"));
  const boost::json::value session = boost::json::parse(ReadFile(backend + "session_start.json"));
  // Tier 0 is no jackpot and adds nothing. The real tiers follow, so a tier is its own index.
  std::vector<double> funds{0};
  for (const auto& category : catalogue.at("game_categories").as_array()) {
    for (const auto& tile : category.at("game_configurations").as_array()) {
      const boost::json::value* internalName = tile.as_object().if_contains("internal_name");
      if (!game.Jackpot || !internalName || internalName->as_string() != name.c_str()) continue;
      for (const auto& jackpot : session.at("jackpots_templates").as_array()) {
        if (jackpot.at("id") != tile.at("jackpots_templates").at(0).at("id")) continue;
        for (const auto& tier : jackpot.at("jackpot_tiers").as_array()) {
          // A fund of 500 with a lowest stake of 200 gives 250, the same measure as a line's pay.
          funds.push_back(100 * tier.at("starting_fund").to_number<double>() /
                          static_cast<double>(game.Jackpot->Stake));
        }
      }
    }
  }
  // Only the entry for no jackpot is there, so no tile led to a template. Without this the payback
  // would miss the jackpots' share or fail with a less helpful message.
  if (game.Jackpot && funds.size() == 1) {
    throw std::runtime_error("The catalogue has no jackpots for " + name);
  }
  return funds;
}

struct Sum {
  double Pay = 0;
  double FreeSpins = 0;
};

// Of all that the reels behind the given ones can show.
Sum Walk(const Game& game, const std::vector<double>& jackpots, Stops& stops, std::size_t reel) {
  if (reel == stops.size()) {
    // Uses the lowest stake that plays for the jackpot, since the funds are measured by it.
    const int tier = game.Jackpot ? game.JackpotOf(stops, game.Jackpot->Stake) : 0;
    return {game.PayOf(stops) + jackpots.at(tier), static_cast<double>(game.FreeSpinsOf(stops))};
  }
  Sum sum;
  for (std::size_t stop = 0; stop < game.Reels[reel].size(); ++stop) {
    stops[reel] = static_cast<int>(stop);
    const Sum more = Walk(game, jackpots, stops, reel + 1);
    sum.Pay += more.Pay;
    sum.FreeSpins += more.FreeSpins;
  }
  return sum;
}

double PaybackOf(const std::string& machine) {
  const Game game = Read(machine);
  const std::vector<double> jackpots = JackpotsOf(NameOf(machine), game);
  std::vector<std::future<Sum>> walks;
  for (std::size_t first = 0; first < game.Reels[0].size(); ++first) {
    // One task for each stop of the first reel. They share the game and the funds, which they only
    // read, but copy the loop's counter, which moves on. All are awaited before the shared objects
    // go.
    walks.push_back(std::async(std::launch::async, [&, first] {
      Stops stops(game.Reels.size());
      stops[0] = static_cast<int>(first);
      return Walk(game, jackpots, stops, 1);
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
  // A free spin pays as much as any other on average and brings no further ones. An average pay of
  // 76 with 0.25 free spins a round makes 76 * 1.25 = 95.
  return sum.Pay / all * (1 + sum.FreeSpins / all);
}

// Of the stake that plays for the jackpots. What they have grown by comes on top.
TEST(PaybackTest, IsAboutNinetyFivePercent) {
  const std::vector<std::string> machines = Machines();
  // Without this the test would pass when no machine is found.
  EXPECT_FALSE(machines.empty());
  for (const std::string& machine : machines) EXPECT_NEAR(PaybackOf(machine), 95, .5) << machine;
}

TEST(GameTest, HarbourLightsBeginsWithThreeWinningLines) {
  const Game game = Read("packages/harbour_lights");
  EXPECT_EQ(game.PayOf({0, 0, 0}), 200 + 80 + 40);
}

TEST(GameTest, ThreeCartsBringTenFreeSpins) {
  const Game game = Read("engine/copper_canyon");
  Chance chance;
  // The first five are the paid spin's. The last two go to the first two reels of the first free
  // spin, where -1 wraps to 19 and 20 to 0; the other stops are random.
  chance.Next = {11, 18, 15, 0, 0, -1, 20};
  const std::vector<Stops> spins = chance.DrawSpins(game);
  ASSERT_EQ(spins.size(), 11u);
  EXPECT_EQ(spins[0], (Stops{11, 18, 15, 0, 0}));
  EXPECT_EQ(spins[1][0], 19);
  EXPECT_EQ(spins[1][1], 0);
}

TEST(GameTest, ALinePaysItsBestWin) {
  // In the order of the symbols below. With one row and strips in this order too, a stop is the
  // index of the symbol it shows.
  enum { Wild, Moon, Plum, Pear };
  Game game;
  game.Rows = 1;
  game.Symbols = {{"wild", "", {0, 0, 0, 50, 300}, true, false},
                  {"moon", "", {0, 0, 0, 70, 70}, false, true},
                  {"plum", "", {0, 0, 5, 20, 100}},
                  {"pear", "", {0, 0, 0, 10, 40}}};
  game.Reels = std::vector<std::vector<int>>(4, {Wild, Moon, Plum, Pear});
  game.Lines = {{0, 0, 0, 0}};

  // What the reels show, then the count and pay of the expected win. Two wilds, a plum and a pear
  // are three plums for 20; a wild before three moons wins nothing, as moons are scatters.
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
    // The count has no meaning when nothing is paid, so 0 is compared instead.
    EXPECT_EQ(pay ? win.Count : 0, count) << testing::PrintToString(shown);
  }
}

}  // namespace
}  // namespace Ferrowane
