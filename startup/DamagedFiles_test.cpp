#include <gmock/gmock.h>

#include <map>

#include "startup/MachineTest.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;

// What power cuts, bad disks and tidy people do to a file.
enum class Damage { Halved, Emptied, Zeroed, Removed };

std::string NameOf(const testing::TestParamInfo<Damage>& damage) {
  constexpr const char* Names[] = {"Halved", "Emptied", "Zeroed", "Removed"};
  return Names[static_cast<int>(damage.param)];
}

class DamagedFilesTest : public MachineTest, public testing::WithParamInterface<Damage> {
 protected:
  static constexpr std::int64_t AtFirst = 100'000;
  static constexpr std::int64_t Bought = 40'000;
  static constexpr std::int64_t Won = 220;

  // The process has ended when this happens to a file of the app's own.
  void DamageFile(const fs::path& file) const {
    const fs::path path = folders.Root() / file;
    const auto size = file_size(path);
    if (GetParam() == Damage::Removed) {
      remove(path);
    } else {
      resize_file(path, GetParam() == Damage::Halved ? size / 2 : 0);
      if (GetParam() == Damage::Zeroed) resize_file(path, size);
    }
  }

  enum class Of { App, Machines };
  // Of each kind that there is one, below the folder of the test. Machines have folders, and files with the
  // same ending are alike there.
  std::vector<fs::path> OneOfEachKind(Of whom) const {
    std::map<fs::path, fs::path> kinds;
    for (const char* folder : {"persistent", "cache"}) {
      for (const auto& entry : fs::recursive_directory_iterator(folders.Root() / folder)) {
        const fs::path file = entry.path().lexically_relative(folders.Root());
        const bool isApps = file.parent_path() == folder;
        if (!entry.is_regular_file() || isApps != (whom == Of::App)) continue;
        fs::path& first = kinds[isApps ? file : file.extension()];
        if (first.empty() || file < first) first = file;
      }
    }
    std::vector<fs::path> files;
    for (const auto& [kind, file] : kinds) files.push_back(file);
    return files;
  }

  // A machine that can't be made of its files sends the player back to the lobby, once.
  void Open(const std::string& game) {
    for (int attempt = 0; attempt < 2; ++attempt) {
      OpenPage(game);
      Bet("100");
      Lumen::StepUntil([] { return Find("Screen/View_Game") || Find("Errors")->ChildCount() > 0; });
      if (Find("Errors")->ChildCount() == 0) {
        Wait(.3);  // it can be touched
        return Get<IPavexModel>()->SetGameSpeed(50);
      }
      while (Find("Errors")->ChildCount() > 0) Press("Errors", "Button");
      Lumen::StepUntil([] { return !Find("Screen/View_GamePreloader") && IsInLobby(); });
    }
    throw Exception("No attempt starts " + game);
  }
  void WinARound() {
    const std::int64_t before = Shown();
    SetNextNumbers("[0,0,0]");
    PressSpin();
    Lumen::StepUntil([&] { return Shown() == before + Won; });
  }

  void BuyCoins() {
    const std::int64_t before = Booked();
    Press("Screen/View_TopBar/Balance", "Buy");
    Buy("40,000", "Buy");
    WaitFor("Alert/Popup_PaymentCompleteRegular");
    EXPECT_EQ(Booked(), before + Bought);
  }
};

TEST_P(DamagedFilesTest, OfTheAppCostWhatTheyHeld) {
  // The coins of the first purchase come with the next start, also if the app no longer knows of it.
  BuyWithoutCredit("40,000");
  StartAgain([&] { DamageFile("cache/PaymentsLedger"); });
  Press("Alert/Popup_PaymentResumptionRequired", "Button");
  WaitFor("Alert/Popup_PaymentCompleteResumption");
  EXPECT_EQ(Booked(), AtFirst + Bought);

  auto files = OneOfEachKind(Of::App);
  const fs::path players = "persistent/sandbox-players.json";  // without these everybody begins anew
  ASSERT_EQ(std::erase(files, players), 1);
  files.push_back(players);
  for (const fs::path& file : files) {
    SCOPED_TRACE(file);
    const std::int64_t before = Booked();
    StartAgain([&] { DamageFile(file); });
    EXPECT_TRUE(IsInLobby());
    EXPECT_EQ(Shown(), file == players ? AtFirst : before);
    BuyCoins();
  }
}

TEST_P(DamagedFilesTest, OfAMachineCostOneAttemptToPlay) {
  const fs::path round = "persistent/recovery/harbour_lights_101.json";
  const fs::path copy = folders.Root() / "round";
  Open("Harbour Lights");
  PressSpin();
  Lumen::StepUntil([] { return Shown() == AtFirst - 100; });
  fs::copy(folders.Root() / round, copy);
  GoHome();

  for (const fs::path& file : OneOfEachKind(Of::Machines)) {
    SCOPED_TRACE(file);
    DamageFile(file);
    if (file.extension() == ".zip") {  // which is needed by those who come back from another machine
      Open("Orchard Row");
      GoHome();
    }
    Open("Harbour Lights");
    GoHome();
  }

  fs::copy(copy, folders.Root() / round);  // as if the process had ended in the middle of it
  DamageFile(round);
  Open("Harbour Lights");
  WinARound();
}

INSTANTIATE_TEST_SUITE_P(Each, DamagedFilesTest,
                         testing::Values(Damage::Halved, Damage::Emptied, Damage::Zeroed, Damage::Removed),
                         NameOf);

}  // namespace
}  // namespace Veltro
