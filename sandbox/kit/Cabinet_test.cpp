/*
 * Drives machines through a test host as the lobby would, with calls, touches and awaited events,
 * and compares the drawn pixels. Most comparisons are between two frames of the same test, so no
 * reference pictures are needed. The machine's time is mostly stopped and moved on in steps, which
 * keeps a frame from changing between two looks at it. The last two tests draw nothing: they
 * compare the games' files with the names and bets in the lobby's and backend's data.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <map>
#include <ostream>
#include <set>
#include <thread>

#include "sandbox/kit/TestHost.h"
#include "sandbox/rules/Files.h"
#include "sandbox/rules/Game.h"

namespace {

namespace json = boost::json;

// One parameter of the tests. ShowsReelsAndWins unpacks it by position, so the order of the
// members matters.
struct Machine {
  const char* Game;
  const char* Wins;             // numbers that win on several lines
  const char* Jackpots = "[]";  // which it shows itself
};

// GoogleTest finds this by its name and argument type, and then names the game in messages instead
// of printing the struct's bytes.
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
    // Time runs tenfold for a tenth of the wait and then stops, so Run(2) sleeps for 0.2 seconds.
    // A sleep may last longer than asked, so at least about that much time passes, not exactly
    // that much.
    host.Call("setTimerModifier", "[10]");
    std::this_thread::sleep_for(std::chrono::duration<double>(seconds / 10));
    host.Call("setTimerModifier", "[0]");
    host.Render();
  }

  // Must stay before host, whose size depends on it: members are initialised in the order of their
  // declaration. The std::string makes this a comparison of text and not of pointers.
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
  // Time hasn't been stopped yet, so this also shows that a machine at rest looks the same from
  // one moment to the next.
  host.Render();
  EXPECT_EQ(host.Pixels(), rest);

  // Stopped before the spin, so that the reels turn only during the Run calls below.
  host.Call("setTimerModifier", "[0]");
  host.Call("setRandomNumbers", wins);
  host.Call("spin");
  Run(.6);
  Save("turning");
  const std::vector<std::uint32_t> turning = host.Pixels();
  EXPECT_NE(turning, rest);
  // Shows that the reels are still moving, and not merely that they look different from those at
  // rest.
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
  // Waits for the machine's own word that the rules are open, so the next frame isn't drawn too
  // early.
  host.Await("notifyGameRulesActive");
  host.Render();
  Save("pays");
  EXPECT_NE(host.Pixels(), rest);
}

// Machines without a third value use "[]", so they are told no jackpot amounts. The names test
// below goes through this list too.
constexpr Machine Machines[] = {
    Machine{"harbour_lights", "[true,[0,0,0]]"},
    Machine{"clockwork_crown", "[true,[7,19,10,14,15]]", "[5000400,250120,20040,2010]"},
    Machine{"orchard_row", "[true,[8,18,5,16,9]]", "[100000]"},
    Machine{"paper_lanterns", "[true,[4,13,16,7,0]]"},
    Machine{"velvet_nights", "[true,[9,4,18,9,13]]"},
    Machine{"brass_menagerie", "[true,[18,0,4,10,2]]", "[5000400,250120,20040,2010]"},
    Machine{"sugar_comet", "[true,[2,11,17,15,5]]"},
    Machine{"midnight_regatta", "[true,[6,4,3,4,12]]"}};
// The names become part of the tests' names, for which GoogleTest takes only letters, digits and
// underscores, and no duplicates.
INSTANTIATE_TEST_SUITE_P(Machines, CabinetTest, testing::ValuesIn(Machines),
                         [](const auto& machine) { return std::string(machine.param.Game); });

// A suite of its own, so that its test runs with the one machine given below and not with the
// whole list.
class CabinetJackpotTest : public CabinetTest {};

// The round waits for the lobby to tell the amount.
TEST_P(CabinetJackpotTest, IsShown) {
  // The bet has to be high enough for a jackpot: JackpotsAreDimWhereTheBetIsTooLowForThem shows
  // that one step below index 2 dims an amount of this machine.
  host.Start("clockwork_crown", {{"betIndex", 2}});
  host.Call("setTimerModifier", "[0]");
  host.Call("setRandomNumbers", "[true,[1,8,0,0,0]]");
  host.Call("spin");
  Run(4);
  // By now 4 seconds of the machine's time have passed without the lobby's answer. The picture
  // must change after the call below.
  const std::vector<std::uint32_t> waiting = host.Pixels();
  host.Call("jackpotWinAvailable", "[12,4,2140]");
  Run(1.5);
  Save("jackpot");
  EXPECT_NE(host.Pixels(), waiting);
}

INSTANTIATE_TEST_SUITE_P(Crowns, CabinetJackpotTest, testing::Values(Machine{"clockwork_crown", ""}));

// Time stands still, and fingers bring each next moment.
class CabinetMomentsTest : public testing::Test {
 protected:
  void Start(const std::string& game) {
    host.Start(game, {{"betIndex", 2}, {"clearRecoveryData", true}});
    host.Call("setTimerModifier", "[0]");
    host.Render();
  }
  // A release that presses no available button reaches Machine::Hurry, which moves the round on
  // although time stands still.
  void Hurry() {
    host.TouchKnob(600, 320);
    host.Render();
  }

  TestHost host{testing::UnitTest::GetInstance()->current_test_info()->name()};
};

TEST_F(CabinetMomentsTest, FreeSpinsAreCountedInPlaceOfTheName) {
  const auto name = [this] { return host.PixelsAt(600, 44, 360, 60); };
  Start("sugar_comet");
  const std::vector<std::uint32_t> rest = name();
  // A set, because several touches in a row may show the same count. The 60 touches must also be
  // enough to finish the free spins, since the name has to be back at the end.
  std::set<std::vector<std::uint32_t>> seen;
  host.Call("trigger", "[1]");
  for (int i = 0; i < 60; ++i) {
    Hurry();
    seen.insert(name());
  }
  EXPECT_GE(seen.size(), 11) << "ten spins, and the name before and after them";
  EXPECT_EQ(name(), rest);
}

TEST_F(CabinetMomentsTest, AutomaticPlayHasItsOwnKnobsUntilItEnds) {
  const auto automatic = [this] { return host.PixelsAt(922, 640, 60, 60); };
  const auto spin = [this] { return host.PixelsAt(1040, 632, 120, 120); };
  Start("harbour_lights");
  // Both knobs are compared as a pair, so a change in either one is noticed.
  const auto rest = std::pair(automatic(), spin());
  host.Call("notifyAutoPlay", "[true]");
  host.Render();
  const auto playing = std::pair(automatic(), spin());
  EXPECT_NE(playing.first, rest.first);
  host.Call("setRandomNumbers", "[true,[0,0,0]]");
  host.Call("spin");
  for (int i = 0; i < 5; ++i) {
    Hurry();
    EXPECT_EQ(std::pair(automatic(), spin()), playing) << "after " << i << " moments";
  }
  // Automatic play is switched off only after the round is over. Until then, each touch in the
  // loop had to leave both knobs as they were.
  host.Await("roundPresented");
  host.Call("notifyAutoPlay", "[false]");
  host.Render();
  EXPECT_EQ(std::pair(automatic(), spin()), rest);
}

// The lobby tells of no finger while it keeps the machine from the player.
TEST_F(CabinetMomentsTest, AKnobNoLongerLooksHeldOnceTheMachineIsDisabled) {
  const auto spin = [this] { return host.PixelsAt(1040, 632, 120, 120); };
  Start("clockwork_crown");
  const auto rest = spin();
  // No endTouch follows, so the knob stays held as far as the cabinet has been told.
  host.Call("startTouch", R"({"id": 0, "x": 1039, "y": 640})");
  host.Render();
  EXPECT_NE(spin(), rest);
  // A frame is drawn in both states. Being enabled again must not bring back the held look.
  for (const char* enabled : {"[false]", "[true]"}) {
    host.Call("setEnabled", enabled);
    host.Render();
  }
  EXPECT_EQ(spin(), rest);
}

TEST_F(CabinetMomentsTest, JackpotsAreDimWhereTheBetIsTooLowForThem) {
  Start("clockwork_crown");
  host.Call("updateJackpotLevels", "[5000400,250120,20040,2010]");
  // Draws before it reads, so that each comparison sees the effect of the call just before it.
  const auto grand = [this] {
    host.Render();
    return host.PixelsAt(164, 44, 120, 50);
  };
  const auto lit = grand();
  host.Call("decrementBet");
  EXPECT_NE(grand(), lit);
  host.Call("incrementBet");
  EXPECT_EQ(grand(), lit);
}

TEST_F(CabinetMomentsTest, JackpotsCountUntilTheLobbyTellsMore) {
  const auto bonus = [this] {
    host.Render();
    return host.PixelsAt(1036, 55, 120, 30);
  };
  host.Start("clockwork_crown", {{"jackpotLevels", {5'000'000, 250'000, 20'000, 2'000}},
                                 {"jackpotTypes", {"WAP", "WAP", "WAP", "WAP"}},
                                 {"jackpotUpdateInterval", 35}});
  host.Call("setTimerModifier", "[0]");
  const auto first = bonus();
  host.Call("updateJackpotLevels", "[5001400,250420,20140,2035]");
  // With time stopped, a new level must not show at once: the amount moves only as the machine's
  // time passes.
  EXPECT_EQ(bonus(), first);
  host.Call("setTimerModifier", "[10]");
  // At tenfold speed this is about 3 seconds of the machine's time. The check asks only that the
  // amount has moved, not how far.
  std::this_thread::sleep_for(std::chrono::milliseconds(300));
  EXPECT_NE(bonus(), first);
}

TEST_F(CabinetMomentsTest, AJackpotFallsOnceItsRoundHasBeenShown) {
  const auto bonus = [this] {
    host.Render();
    return host.PixelsAt(1036, 55, 120, 30);
  };
  Start("clockwork_crown");
  host.Call("updateJackpotLevels", "[5000400,250120,20040,2010]");
  const auto won = bonus();
  host.Call("setRandomNumbers", "[true,[1,8,0,0,0]]");
  host.Call("spin");
  // The lobby's level falls while the round still waits for its jackpot. The old amount has to
  // stay until the win has been presented.
  host.Await("triggerJackpotWin");
  host.Call("updateJackpotLevels", "[5000400,250120,20040,1000]");
  EXPECT_EQ(bonus(), won);
  host.Call("jackpotWinAvailable", "[12,4,2010]");
  // Shortens the wait for the end of the round, as 50 seconds of the machine's time pass in one.
  host.Call("setTimerModifier", "[50]");
  host.Await("roundPresented");
  EXPECT_NE(bonus(), won);
}

TEST_F(CabinetMomentsTest, AJackpotComesInItsColour) {
  const auto colour = [this](const char* stops) {
    Start("clockwork_crown");
    host.Call("setRandomNumbers", stops);
    host.Call("spin");
    for (int i = 0; i < 5; ++i) Hurry();
    return host.PixelsAt(340, 450, 4, 4).front();
  };
  // Takes one colour out of a pixel: a shift of 16 gives red, 8 green and 0 blue. For 0xff20c040,
  // green is 192 and blue 64, so green is more than 40 ahead.
  const auto part = [](std::uint32_t pixel, int shift) { return pixel >> shift & 0xff; };
  const std::uint32_t maxi = colour("[true,[1,8,12,4,0]]");
  EXPECT_GT(part(maxi, 8), part(maxi, 0) + 40) << "green";
  // Both colours are taken with the same host, so the first machine has to be gone before the
  // second starts.
  host.Call("destroyGame");
  host.Await("destroyed");
  const std::uint32_t bonus = colour("[true,[1,8,0,0,0]]");
  EXPECT_GT(part(bonus, 0), part(bonus, 16) + 40) << "blue";
}

TEST_F(CabinetMomentsTest, KnobsAreFoundInAWindowOfAnotherSize) {
  Start("clockwork_crown");
  host.Resize(1680, 1050);
  // A frame must come between the new size and the touch, because the cabinet is rebuilt for a new
  // size while drawing. The window is 16:10 and not 16:9, so its shape changes as well as its
  // scale.
  host.Render();
  host.TouchKnob(1040, 632);
  host.Await("roundStarted");
}

json::value ReadContent(const std::string& file) {
  return json::parse(Ferrowane::ReadFile("sandbox/content/" + file));
}

TEST(CabinetNamesTest, AreThoseOfTheLobby) {
  const json::value session = ReadContent("backend/session_start.json");
  std::vector<std::string> tiers;
  for (const json::value& tier : session.at("jackpots_templates").at(0).at("jackpot_tiers").as_array()) {
    std::string name = json::value_to<std::string>(tier.at("tier_name"));
    // Taken as unsigned char, because toupper is undefined for negative values other than EOF.
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::toupper(letter); });
    tiers.push_back(name);
  }
  std::map<std::string, Ferrowane::Title> titles;
  const auto read = [&](const std::string& language, std::string Ferrowane::Title::*text) {
    const json::value locale =
        ReadContent("Assets/AppAssets/Localisation/Data/" + language + "/locale.asset");
    for (const json::value& line : locale.at("Data").as_array()) {
      // Creates the title at its first key and fills one language of it. The second reading then
      // completes the same entry, whichever keys came first.
      titles[json::value_to<std::string>(line.at("Key"))].*text =
          json::value_to<std::string>(line.at("Value"));
    }
  };
  read("English", &Ferrowane::Title::English);
  read("French", &Ferrowane::Title::French);

  for (const Machine& machine : Machines) {
    const std::string folder = "sandbox/content/packages/" + std::string(machine.Game);
    const Ferrowane::Game game = Ferrowane::Game::Read(folder + "/game.json");
    std::string key = machine.Game;
    std::ranges::transform(key, key.begin(), [](unsigned char letter) { return std::toupper(letter); });
    // For clockwork_crown the key is GAME_CLOCKWORK_CROWN_NAME. A key that no locale has gives an
    // empty title, which differs from any title the game does have.
    const Ferrowane::Title& title = titles["GAME_" + key + "_NAME"];
    EXPECT_EQ(game.Title.English, title.English);
    EXPECT_EQ(game.Title.French, title.French);
    // With a single label there are no tiers to name. Otherwise at() throws if the game has fewer
    // labels than the lobby has tiers.
    if (!game.Jackpot || game.Jackpot->Labels.size() == 1) continue;
    for (std::size_t i = 0; i < tiers.size(); ++i) EXPECT_EQ(game.Jackpot->Labels.at(i).Name, tiers[i]);
  }
}

TEST(CabinetNamesTest, JackpotsAreToldWithTheBetThatTheBackendGivesThemFrom) {
  const json::value session = ReadContent("backend/session_start.json");
  const json::array& jackpots = session.at("jackpots_templates").as_array();
  const json::value catalogue = ReadContent("backend/games_catalogue.json");
  const auto read = [](const json::value& number) { return number.to_number<std::int64_t>(); };
  int compared = 0;
  for (const json::value& category : catalogue.at("game_categories").as_array()) {
    for (const json::value& tile : category.at("game_configurations").as_array()) {
      if (!tile.as_object().contains("jackpots_templates")) continue;
      const json::value& id = tile.at("jackpots_templates").at(0).at("id");
      // Dereferenced without a check, so each template id in the catalogue must also be in the
      // session's list.
      const json::value& jackpot =
          *std::ranges::find_if(jackpots, [&](const json::value& one) { return one.at("id") == id; });
      // No bet can be lower than the smallest coin times the multiplier. If that is 25 and a tier
      // qualifies from 10, the game has to tell 25.
      const std::int64_t lowestBet =
          read(tile.at("coin_denominations").at(0).at(0)) * read(tile.at("bet_multiplier"));
      std::vector<std::int64_t> given;
      if (const json::value* tiers = jackpot.as_object().if_contains("multitiers")) {
        for (const json::value& tier : tiers->as_array()) {
          // Inserting at the front turns the backend's order round, so its last tier is compared
          // with the first stake that the game tells.
          given.insert(given.begin(), std::max(lowestBet, read(tier.at("qualifying_bet"))));
        }
      } else {
        given.push_back(std::max(lowestBet, read(jackpot.at("min_wager"))));
      }

      const auto machine = json::value_to<std::string>(tile.at("internal_name"));
      const Ferrowane::Game game =
          Ferrowane::Game::Read("sandbox/content/packages/" + machine + "/game.json");
      std::vector<std::int64_t> told;
      if (game.Jackpot) told.push_back(game.Jackpot->Stake);
      for (const auto& shown : game.LobbyJackpots) told.push_back(shown.Stake);
      EXPECT_EQ(told, given) << machine;
      ++compared;
    }
  }
  // Without this the test would pass if no tile had a jackpot at all.
  EXPECT_GT(compared, 0);
}

}  // namespace
