/*
 * Plays the app at random to find faults and boils each down to a short list of steps. Steps are
 * lines of text such as "wait 5"; one test draws them from a seed or reads them from a file, as an
 * environment variable says. The other tests run it in child processes and gather the steps and
 * the first fault from their output. After a fault the steps are replayed with pieces left out, as
 * long as the same kind of fault comes back, and what remains is reported.
 */
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <random>
#include <thread>

#include "startup/StoryTest.h"

namespace Veltro {
namespace {

class RandomPlayerTest : public StoryTest {
 protected:
  void PlayEvening(unsigned seed) {
    random_.seed(seed);
    Do("home");
    // Twenty steps and a check, or four times that in a long evening. A failure ends both loops,
    // so no further steps are played after the one that showed it.
    for (int stretch = 0; stretch < (IsLong() ? 4 : 1) && !HasFailure(); ++stretch) {
      for (int step = 0; step < 20 && !HasFailure(); ++step) Do(Next());
      Do("check");
    }
    if (IsLong() && !HasFailure()) Do("explore");
  }

 private:
  static inline const std::string WebHosted = "Copper Canyon";  // its browser takes long to start

  // The variable's presence decides, not its value. Child processes inherit it, so the evenings
  // that PlaysOn starts are long.
  static bool IsLong() { return std::getenv("VELTRO_EVENINGS"); }
  // The distribution includes its upper end, hence below - 1. As below must be at least 1, OneOf
  // needs a list that isn't empty.
  int Pick(int below) { return std::uniform_int_distribution<int>(0, below - 1)(random_); }
  std::string OneOf(const std::vector<std::string>& all) {
    return all[static_cast<std::size_t>(Pick(static_cast<int>(all.size())))];
  }

  static std::vector<std::string> Campaigns() {
    std::vector<std::string> links;
    for (const auto& [first, last] : {std::pair(101, 114), {201, 211}}) {
      for (int offer = first; offer <= last; ++offer) links.push_back(Format("campaign={0}", offer));
    }
    return links;
  }

  std::string Next() {
    static const std::vector<std::string> games{"Harbour Lights",  "Paper Lanterns", "Sugar Comet",
                                                "Clockwork Crown", "Orchard Row",    WebHosted};
    static const std::vector<std::string> calls{"/api/*",           "/api/place_bet",      "/api/settle_bet",
                                                "/api/feature_win", "/api/select_game",    "/api/init",
                                                "/api/jackpot_win", "/api/create_payment", "/faye",
                                                "/files/*"};
    static const std::vector<std::string> services{
        "/api/bonuses/*", "/api/club*",     "/api/leagues*",     "/api/loyalty",          "/api/missions/*",
        "/api/notices/*", "/api/rewards_*", "/api/thermometer*", "/api/tournament*",      "/api/user_flags*",
        "/liveops/*",     "/api/jackpot*",  "/api/player*",      "/api/payments_catalogs"};
    struct Habit {
      // The shares add up to 53; the other 47 of a hundred go to pressing something on the screen.
      // If they passed 100, the last habits would never come up.
      int Share;  // of a hundred steps
      std::string Step;
      std::vector<std::string> Objects;
    };
    static const std::vector<Habit> habits{
        {6, "back", {""}},
        {5, "wait", {"1", "5", "20"}},
        {2, "type", {"Mary", "7", "'"}},
        {2, "follow", {"promo=WELCOME500"}},
        {4, "follow", Campaigns()},
        {3, "leave", {"1", "60", "4000"}},
        {3, "cut", calls},
        {2, "refuse", calls},
        {1, "stop", services},
        {2, "empty", calls},
        {2, "garble", calls},
        {1, "delay", calls},
        {3, "hold", calls},
        {3, "release", calls},
        {1, "offline", {""}},
        {1, "online", {""}},
        {1, "fill", {""}},
        {1, "free", {""}},
        {1, "double", {""}},
        {1, "restart", {""}},
        {1, "kill", {""}},
        {2, "later", {"1", "7", "25", "200"}},
        {3, "house", {"asks for consent", "has news", "brings luck", "holds short contests", "expels"}},
        {2, "join", {"1", "2 as admin", "5 as admin"}}};
    // Numbers are drawn only where the screen calls for them, so a seed repeats an evening only
    // while the same screens appear.
    if (Find("Screen/View_Game") && Pick(2) == 0) return "touch 1020 76";  // where machines have their button
    if (IsAtHome() && Pick(4) == 0) {
      const std::string game = OneOf(games);
      // In a short evening this choice is dropped, and the step comes from the habits below.
      if (IsLong() || game != WebHosted) return "play " + game;
    }
    int chance = Pick(100);
    for (const Habit& habit : habits) {
      // A chance of 12 falls to 6 at "back", to 1 at "wait" and below zero at "type", which is
      // taken.
      if ((chance -= habit.Share) < 0) return habit.Step + " " + OneOf(habit.Objects);
    }
    std::vector<std::string> paths;
    // Controls that end the app are left out, and those that start a browser are left to long
    // evenings.
    for (const auto& [path, control] : Reachable()) {
      const bool startsBrowser = path.ends_with(WebHosted) || path.ends_with("/Tile_News(clone)");
      const bool endsApp = path.find("Popup_ExitApplication") != std::string::npos;
      if (!endsApp && (IsLong() || !startsBrowser)) paths.push_back(path);
    }
    if (paths.empty()) return "wait 5";
    return OneOf({"press ", "press ", "press ", "twice ", "hasten "}) + OneOf(paths);
  }

  std::mt19937 random_;
};

TEST_F(RandomPlayerTest, PlaysAStory) {
  // The story goes first, because a child that replays one may also have inherited VELTRO_SEED.
  if (const char* story = std::getenv("VELTRO_STORY")) {
    std::ifstream lines(story);
    ASSERT_TRUE(lines) << story;
    for (std::string line; !HasFailure() && std::getline(lines, line);) Do(line);
  } else if (const char* seed = std::getenv("VELTRO_SEED")) {
    PlayEvening(static_cast<unsigned>(std::stoul(seed)));
  } else {
    GTEST_SKIP() << "Neither VELTRO_STORY nor VELTRO_SEED says what to play";
  }
}

// ---- Evenings in processes of their own, since some end badly

using Story = std::vector<std::string>;
using Deadline = std::chrono::steady_clock::time_point;

struct Evening {
  Story Steps;
  std::string Fault;  // or none

  // What differs each time is left out.
  std::string KindOfFault() const {
    std::string kind;
    // Without digits, "a.cpp:12: 5 left" and "a.cpp:14: 3 left" are the same kind.
    std::ranges::copy_if(Fault, std::back_inserter(kind), [](char one) { return one < '0' || one > '9'; });
    return kind;
  }
};

Evening Play(const std::string& setting) {
  // Resolved here, since within the shell that popen starts, /proc/self/exe would name the shell.
  const std::string program = std::filesystem::read_symlink("/proc/self/exe");
  // The setting stands before the command, so the shell gives it to the child alone. Error output
  // is joined in, as sanitizers report there.
  FILE* const output =
      popen((setting + " '" + program + "' --gtest_filter=RandomPlayerTest.PlaysAStory 2>&1").c_str(), "r");
  if (!output) throw Exception("There is no other process");
  Evening evening;
  std::string line;
  std::string before;
  for (int letter; (letter = std::getc(output)) != EOF;) {
    if (letter != '\n') {
      line += static_cast<char>(letter);
      continue;
    }
    // For a plain failure googletest prints "Failed" on a line of its own and the message on the
    // next, so the line after it is the fault. The other marks come from sanitizers and from
    // uncaught exceptions.
    const bool isFault = before == "Failed" || line.find("runtime error: ") != std::string::npos ||
                         line.starts_with("SUMMARY: ") || line.starts_with("C++ exception");
    if (RandomPlayerTest::IsStep(line)) evening.Steps.push_back(line);
    if (isFault && evening.Fault.empty()) evening.Fault = line;
    before = std::exchange(line, "");
  }
  // A crash may leave no line that is recognized, so the exit status counts as well.
  if (pclose(output) != 0 && evening.Fault.empty()) evening.Fault = "The process has died";
  return evening;
}

Evening Play(const Story& story) {
  static std::atomic<int> count = 0;
  // Process id and counter keep the names apart, as several threads may replay stories at once.
  const auto file =
      std::filesystem::temp_directory_path() / Format("veltro-story-{0}-{1}", getpid(), ++count);
  // The temporary stream is closed at the end of this statement, so the child finds the whole
  // story.
  std::ofstream(file) << Join(story, "\n") << "\n";
  const Evening evening = Play("VELTRO_STORY=" + file.string());
  std::filesystem::remove(file);
  return evening;
}

// Servers and machines have threads of their own, so a story may end differently each time.
bool EndsMostlySo(const Story& story, const std::string& kindOfFault) {
  int faults = 0;
  // Ends as soon as two runs agree: fault, none, fault takes three runs and gives true; none, none
  // gives false after two.
  for (int run = 1; run <= 3; ++run) {
    faults += Play(story).KindOfFault() == kindOfFault;
    if (faults == 2 || run - faults == 2) break;
  }
  return faults == 2;
}

Story Shortened(const Evening& evening, Deadline end) {
  Story story = evening.Steps;
  // The pieces left out shrink by half: five steps are tried by 3, then by 1. Without steps the
  // length is 0 and nothing is replayed.
  for (std::size_t length = (story.size() + 1) / 2; length > 0; length /= 2) {
    // Past the deadline the shortest story so far is returned, though a comparison already under
    // way is finished first.
    for (std::size_t at = 0; at < story.size() && std::chrono::steady_clock::now() < end;) {
      Story shorter = story;
      const auto from = shorter.begin() + static_cast<std::ptrdiff_t>(at);
      shorter.erase(from, from + static_cast<std::ptrdiff_t>(std::min(length, story.size() - at)));
      if (EndsMostlySo(shorter, evening.KindOfFault())) {
        // The position stays, since the steps behind the removed piece have moved up to it.
        story = shorter;
      } else {
        at += length;
      }
    }
  }
  return story;
}

void ExpectAGoodEvening(unsigned seed, std::chrono::minutes patience) {
  const Evening evening = Play("VELTRO_SEED=" + std::to_string(seed));
  std::cout << "Seed " << seed << ": " << (evening.Fault.empty() ? "good" : evening.Fault) << std::endl;
  if (evening.Fault.empty()) return;
  // The patience counts from here and bounds only the shortening, not the evening itself.
  const Story story = Shortened(evening, std::chrono::steady_clock::now() + patience);
  ADD_FAILURE() << "Seed " << seed << ": " << evening.Fault << "\n" << Join(story, "\n");
}

class FixedSeedTest : public testing::TestWithParam<unsigned> {};
INSTANTIATE_TEST_SUITE_P(Evenings, FixedSeedTest, testing::Values(1U, 2U, 3U));
TEST_P(FixedSeedTest, HasAGoodEvening) { ExpectAGoodEvening(GetParam(), std::chrono::minutes(1)); }

TEST(RandomPlayer, PlaysOn) {
  const char* evenings = std::getenv("VELTRO_EVENINGS");
  if (!evenings) GTEST_SKIP() << "VELTRO_EVENINGS says how many more evenings to play";
  const char* first = std::getenv("VELTRO_SEED");
  // The players share both counters, so each evening gets a seed of its own. The seed is printed
  // with the result and can be played again.
  std::atomic<unsigned> seed = first ? static_cast<unsigned>(std::stoul(first)) : std::random_device()();
  std::atomic<int> left = std::stoi(evenings);
  // Declared after the counters, so the threads are joined before the counters they use are gone.
  std::vector<std::jthread> players;
  // hardware_concurrency may be 0 if it is unknown, so there is at least one player.
  for (unsigned player = 0; player < std::max(1U, std::thread::hardware_concurrency() / 2); ++player) {
    players.emplace_back([&] {
      while (left-- > 0) ExpectAGoodEvening(seed++, std::chrono::minutes(20));
    });
  }
}

}  // namespace
}  // namespace Veltro
