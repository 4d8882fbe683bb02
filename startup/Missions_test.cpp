/*
 * Checks that missions advance with each round, pay once and are shown alike in the game, in the
 * lobby and after a restart. OwnMissions first builds a private backend folder with a known
 * mission list, then the sandbox starts on it and MissionsTest switches the missions on. The tests
 * compare what the player reads with what the backend has booked and with the number of calls it
 * received.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <fstream>

#include "app/competitions/views/LobbyLeagueLabels.h"
#include "app/economy/topbar/MissionsTopBar.h"
#include "app/economy/topbar/PlayerWidgets.h"
#include "lumen/ui/PlainLabel.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

// Whatever missions the house has, it has these here.
struct OwnMissions {
  OwnMissions() {
    // Copied before TestFolders is made, so it keeps naming the built files whatever that does to
    // the paths.
    const std::filesystem::path build = Lumen::App::Paths().Packaged.parent_path();
    const std::filesystem::path& own = folders.emplace().Root();
    // These two are only read and can be links. The backend folder is copied instead, because two
    // of its files are overwritten below, and through a link that would change the build itself.
    for (const char* folder : {"packaged", "files"}) create_directory_symlink(build / folder, own / folder);
    copy(build / "backend", own / "backend", std::filesystem::copy_options::recursive);
    std::ofstream(own / "backend/missions/texts.json") << R"({"fr": {"Spin 10 times": "Jouez 10 tours"}})";
    std::ofstream(own / "backend/missions/list.json") << R"({"missions": [{
      "instance_id": "1", "name": "Warm-up", "status": "in_progress", "game_assignment": "all",
      "objectives": [{
        "instance_id": "1/11", "status": "in_progress", "type": "total_spins", "description": "Spin 10 times",
        "targets": [{"type": "incremental", "value": 0, "target_value": 10}],
        "rewards": [{"id": 1011, "type": "coins", "value": 1000}]
      }, {
        "instance_id": "1/12", "status": "in_progress", "type": "win_amount", "description": "Win 2000 coins",
        "targets": [{"type": "incremental", "value": 0, "target_value": 2000}],
        "rewards": [{"id": 1012, "type": "coins", "value": 2500}]
      }],
      "objective_count_rewards": [], "rewards": []
    }]})";
  }

  std::optional<Lumen::TestFolders> folders;
};

// The order of the bases matters: OwnMissions is constructed first and destroyed last, so its
// files are there before the sandbox is set up and until it is gone.
class MissionsTest : public OwnMissions, public MachineTest {
 protected:
  MissionsTest() {
    sandbox->Backend().Change([](BackendWorld& world) { world.Keep<MissionRules>().AreOff = false; });
  }

  // What the player reads.
  static std::string Mission() {
    // Title and progress in one text, such as "Spin 10 times 30%".
    const auto bar = OnScreen<Prefabs::Components::MissionsWidgetTopBarProperties>();
    return bar->MissionTitleText->Text() + " " + bar->MissionProgressText->Text();
  }
  static std::string PlaceInClub() {
    const auto bar = OnScreen<Prefabs::Components::TopBar::TopBarPointsProperties>();
    return bar->TournamentPointsText->Text() + ", " + bar->ClubTournamentPositionText->Text();
  }
  static std::string PlaceOfClub() {
    return OnScreen<Prefabs::Components::LobbyLeagueContributionProperties>()->LeaguePointsAmount->Text() +
           ", " + OnScreen<Prefabs::Components::LobbyLeagueRankingProperties>()->LeagueRankingAmount->Text();
  }

  // Counts just those updates that ask for uncollected rewards, since the same path serves other
  // updates, too.
  std::int64_t CallsForRewards() {
    return std::ranges::count_if(sandbox->Network().Requests("/api/game_updates"), [](const auto& request) {
      return request.Field("uncollected_rewards") == "true";
    });
  }
  // The balance has to include a reward if the round completes an objective.
  void Spin(std::int64_t balanceAfter) {
    SetNextNumbers("[0,0,0]");
    PressSpin();
    Lumen::StepUntil([&] { return Shown() == balanceAfter; });
  }

 private:
  template <class T>
  static Lumen::Handle<T> OnScreen() {
    return Find("Screen")->GetBelow<T>();
  }
};

TEST_F(MissionsTest, SevenSpins) {
  Play("Harbour Lights", "100");
  Lumen::StepUntil([] { return Mission() == "Spin 10 times 0%"; });
  for (int round = 1; round <= 3; ++round) Spin(100'000 + round * 220);
  Lumen::StepUntil([] { return Mission() == "Spin 10 times 30%"; });
  // Some such calls may have been made already, so the checks below compare with this number and
  // not with zero.
  const std::int64_t calls = CallsForRewards();
  for (int round = 4; round <= 6; ++round) Spin(100'000 + round * 220);
  EXPECT_EQ(CallsForRewards(), calls);

  sandbox->Network().CutNext("/api/process_spin", 1);  // it has been booked
  // Each round wins 320 for a stake of 100. Six make 1,920, short of the 2,000 coins of the second
  // objective; the seventh makes 2,240 and brings its 2,500. So the balance is 100,000 + 7 * 220 +
  // 2,500 = 104,040.
  Spin(104'040);
  Wait(.5);
  Picture("A mission has paid");
  EXPECT_EQ(Booked(), 104'040);
  // Seven rounds and one repeat, because the answer to the seventh was cut off. The booked balance
  // above shows that the repeat didn't count as another round.
  EXPECT_EQ(Calls("/api/process_spin"), 8);
  Lumen::StepUntil([&] { return CallsForRewards() == calls + 1; });

  GoHome();
  // First as the running app has kept it, then as a fresh start reads it from the backend; seven
  // of ten spins are 70% both times.
  for (const bool isAfterRestart : {false, true}) {
    if (isAfterRestart) StartAgain();
    Lumen::StepUntil([] { return Mission() == "Spin 10 times 70%"; });
    EXPECT_EQ(PlaceInClub(), "7, 4 of 4");
    EXPECT_EQ(PlaceOfClub(), "152, 8/12");
    EXPECT_EQ(Shown(), 104'040);
  }
  EXPECT_THAT(sandbox->Audit(), testing::IsEmpty());
}

TEST_F(MissionsTest, AreReadInANewLanguageAtOnce) {
  // The progress is left out, as only the language of the title matters here.
  Lumen::StepUntil([] { return Mission().starts_with("Spin 10 times"); });
  SpeakFrench();
  Lumen::StepUntil([] { return Mission().starts_with("Jouez 10 tours"); });
}

}  // namespace
}  // namespace Veltro
