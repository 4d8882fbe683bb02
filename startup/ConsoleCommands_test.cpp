/*
 * Runs command lines through the debug console in a started app and checks what they do to the
 * log, the models, files and the screen. Run() returns an empty string when a command went
 * through, and a text when it was refused. Commands that answer at once are checked in a table,
 * while the others are followed by stepping the app until a condition holds. The log is cleared
 * before a command whose lines are matched, so that an older line cannot pass for its answer.
 */
#include <gmock/gmock.h>

#include "bridges/realtime/IFayeModel.h"
#include "debug/console/DebugConsole.h"
#include "debug/profiling/DataExchange.h"
#include "games/packages/IGameAssetsModel.h"
#include "lumen/device/Files.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/IVeltroContext.h"
#include "startup/DebugTest.h"

namespace Veltro {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::EndsWith;
using testing::HasSubstr;
using testing::StartsWith;

class ConsoleCommandsTest : public DebugTest {
 protected:
  // Whether the log gets such a line: at once, or when others have answered.
  void RunUntil(const std::string& line, const std::string& logged) {
    log.clear();
    EXPECT_EQ(DebugConsole::Run(line), "") << line;
    // Only the end of a line has to match, so a caller can leave out a start that varies, such as
    // the path before "data has been corrupted!".
    Lumen::StepUntil(
        [&] { return std::ranges::any_of(log, [&](const auto& one) { return one.ends_with(logged); }); });
  }
  static Lumen::Handle<Lumen::Object> Counter() { return Lumen::World::FindRoot("SimpleFPSCounter(clone)"); }
};

TEST_F(ConsoleCommandsTest, TellAndChangeWhatTheAppKnows) {
  struct Case {
    const char* Line;
    const char* Logged;  // none: nothing
  };
  // The order matters, since the cases share one running app. Each toggle that appears twice ends
  // where it began, and the translation is printed before the locale is unloaded. The display
  // balance goes from 100000 up by 7000000000 and down by 1 to 7000099999, which does not fit in
  // 32 bits, and synchronizing brings it back to 100000.
  const Case cases[] = {
      {"PrintReinitInterval", "[I][ApplicationModelDebugCommand] ReinitInterval: 600"},
      {"PrintPreviousLocation", "[I][ApplicationModelDebugCommand] PreviousLocation: ApplicationPreloader"},
      {"PrintCurrentLocation", "[I][ApplicationModelDebugCommand] CurrentLocation: Lobby"},
      {"PrintABTestValue nothing",
       "[W][ApplicationModelDebugCommand] Warning: Test of name nothing either doesn't exist is of null "
       "value"},
      {"ToggleInputEnabled", "[I][ApplicationModelDebugCommand] InputEnabled: False"},
      {"ToggleInputEnabled", "[I][ApplicationModelDebugCommand] InputEnabled: True"},
      {"ToggleUIEnabled", "[I][ApplicationModelDebugCommand] UIEnabled: False"},
      {"ToggleUIEnabled", "[I][ApplicationModelDebugCommand] UIEnabled: True"},
      {"PrintServerBalance", "[I][WalletModelDebugCommand] ServerBalance: 100000"},
      {"IncrementDisplayBalance 7000000000", nullptr},
      {"DecrementDisplayBalance 1", nullptr},
      {"PrintDisplayBalance", "[I][WalletModelDebugCommand] DisplayBalance: 7000099999"},
      {"SynchronizeDisplayBalance", nullptr},
      {"PrintDisplayBalance", "[I][WalletModelDebugCommand] DisplayBalance: 100000"},
      {"PrintIsPurchasing", "[I][WalletModelDebugCommand] IsPurchasing: False"},
      {"PrintPlatformAccountId", "[I][UserModelDebugCommand] PlatformAccountId: 11"},
      {"PrintUserExperience", "[I][UserModelDebugCommand] UserExperience: Level: 1 Xp: 0"},
      {"PrintGames",
       "[I][GameModelDebugCommand] Games: Harbour Lights, Orchard Row, Paper Lanterns, Clockwork Crown, "
       "Brass Menagerie, Sugar Comet, Copper Canyon, Velvet Nights, Midnight Regatta, "},
      {"UnlockGame 110", "[I][GameModelDebugCommand] GameUnlocked: Midnight Regatta"},
      {"UnlockGame 111111", "[W][GameModelDebugCommand] Unable to unlock game, gameId is wrong!"},
      {"PrintPavexIsWaitingForLobby", "[I][PavexModelDebugCommand] IsWaitingForLobby: False"},
      {"ToggleInGameDebugging",
       "[I][PavexModelDebugCommand] IsDebugEnabled: Type: System.Boolean Bound by: 0 Value: True"},
      {"ChangeGameSpeed 2.5", "[I][PavexModelDebugCommand] Game speed: 2.5"},
      {"CorruptGamePersistentData", nullptr},
      {"PrintHasPendingItem", "[I][LiveOpsModelDebugCommand] HasPendingItem: False"},
      {"PrintPendingItemName", "[W][LiveOpsModelDebugCommand] There is no pending item"},
      {"PrintEndLocationName", "[W][LiveOpsModelDebugCommand] There is no pending end location"},
      {"PrintCrmIsEnabled", "[I][CrmModelDebugCommand] IsEnabled: True"},
      {"PrintIsLoggedIn", "[I][FacebookModelDebugCommand] IsLoggedIn: False"},
      {"PrintDisplayNameFull \"Mary Ann Harbour Of Seagulls\"",
       "[I][FacebookModelDebugCommand] DisplayName: Mary Ann Harbour ..."},
      {"PrintPreviousLevel", "[I][LoyaltyModelDebugCommand] PreviousLevel: There is no previous level!"},
      {"PrintCurrentLevel", "[I][LoyaltyModelDebugCommand] CurrentLevel: Bronze"},
      {"PrintNextLevel", "[I][LoyaltyModelDebugCommand] NextLevel: Silver"},
      {"PrintTranslation ERROR_GENERIC_TITLE",
       "[I][LocaleModelDebugCommand] Translation: Something went wrong"},
      {"UnloadLocale", "[I][LocaleModelDebugCommand] Locale Unloaded"},
      {"LoadLocale Locale", "[I][LocaleModelDebugCommand] Locale Loaded"},
      {"PrintErrorsAreEnabled", "[I][ErrorModelDebugCommand] IsEnable: True"},
      {"ToggleFayeServiceIsDebug", "[I][FayeDebugCommand] FAYE Service IsDebug: False"},
      {"ToggleFayeServiceIsDebug", "[I][FayeDebugCommand] FAYE Service IsDebug: True"}};
  for (const auto& [line, logged] : cases) {
    log.clear();
    EXPECT_EQ(DebugConsole::Run(line), "") << line;
    if (logged) {
      EXPECT_THAT(log, Contains(EndsWith(logged))) << line;
    } else {
      // Other parts of the app may log in the meantime, so a silent command is judged only by the
      // absence of a command's tag.
      EXPECT_THAT(log, Not(Contains(HasSubstr("DebugCommand]")))) << line;
    }
  }
}

TEST_F(ConsoleCommandsTest, SayWhatTheyLack) {
  // These complaints are in the text that Run() returns, so the log is not looked at.
  EXPECT_THAT(DebugConsole::Run("PrintIntercomEnabled"), HasSubstr("IIntercomModel not found"));
  EXPECT_THAT(DebugConsole::Run("PrintPavexIsPlaying"), HasSubstr("No game is running"));
  EXPECT_THAT(DebugConsole::Run("PrintUser"), HasSubstr("Nobody is logged in"));
}

TEST_F(ConsoleCommandsTest, DamageWhatAGameKeeps) {
  Play("Harbour Lights", "100");
  SetNextNumbers("[0,0,0]");
  PressSpin();
  // Both the shown and the booked balance must have settled before the command damages what the
  // game has stored.
  Lumen::StepUntil([this] { return Shown() == 100'220 && Booked() == 100'220; });
  RunUntil("CorruptGamePersistentData", "data has been corrupted!");
  const std::string& told = log.back();
  // Cuts the path out of the logged line. The match begins at the bracket, and adding 2 skips it
  // and the space: in "[X] /a/b data has" it is found at 2, so the path starts at 4 and is 8 - 4 =
  // 4 characters long.
  const std::size_t path = told.find("] /") + 2;
  EXPECT_EQ(Lumen::Files::Read(told.substr(path, told.find(" data has") - path)),
            "Bad Data Written By Debug Command!");
}

TEST_F(ConsoleCommandsTest, BreakThePushesAndMendThem) {
  const auto pushes = Get<IFayeModel>();
  // Without this wait, the next one could pass at once because the pushes had not connected yet,
  // and the broken address would prove nothing.
  Lumen::StepUntil([&] { return pushes->IsConnected(); });
  DebugConsole::Run("CorruptFayeUrl");
  Lumen::StepUntil([&] { return !pushes->IsConnected(); });
  DebugConsole::Run("RestoreFayeUrl");
  Lumen::StepUntil([&] { return pushes->IsConnected(); });
}

TEST_F(ConsoleCommandsTest, ForgetThePlayer) {
  RunUntil("ResetUser", "[W][UserModelDebugCommand] Warning: User Reset, Please restart app!");
  // The token must be gone by the time the warning is logged, whereas the call to the server may
  // follow later and is waited for.
  EXPECT_FALSE(ApplicationConfigurationStorage::Instance().VeltroContext()->App()->ApiToken());
  Lumen::StepUntil([this] { return Calls("/api/deactivate_platform_account") == 1; });
}

TEST_F(ConsoleCommandsTest, OpenTheAccountInTheBackOffice) {
  // On Unix, "true" is a command that does nothing and succeeds, so no browser comes up during the
  // test.
  Lumen::App::SetOpener("true");
  std::string opened;
  Lumen::App::UrlOpened.Add([&](const std::string& address) { opened = address; });
  DebugConsole::Run("OpenPlatformAccountPage");
  // The port is left open; 11 is the account that PrintPlatformAccountId names in the table.
  EXPECT_THAT(opened, AllOf(StartsWith("https://localhost:"), EndsWith("/admin/platform_accounts/11/edit")));
}

TEST_F(ConsoleCommandsTest, ShowHowFastTheFramesAre) {
  DebugConsole::Run("ToggleSimpleFPSCounter");
  // The handle is taken once and kept, so the checks below show that the toggles hide and show
  // this same object.
  const auto counter = Counter();
  Wait(20);
  EXPECT_EQ(counter->Get<Lumen::Label>()->Text(), "FPS: 10");
  Picture("Frame rate, lobby");
  DebugConsole::Run("ToggleSimpleFPSCounter");
  EXPECT_FALSE(counter->Active());
  DebugConsole::Run("ToggleSimpleFPSCounter");
  EXPECT_TRUE(counter->Active());
}

TEST_F(ConsoleCommandsTest, TellTheOverlayWhereTheAppIs) {
  EXPECT_EQ(DebugConsole::Run("EnableVitalwatch"), "");
  // Enabling must report the present place at once, without waiting for the next change.
  EXPECT_EQ(DataExchange::CurrentGameState, "Lobby");
  OpenPage("Harbour Lights");
  Lumen::StepUntil([] { return DataExchange::CurrentGameState == "GameInfo"; });
  DebugConsole::Run("DisableVitalwatch");
  PressBack();
  Lumen::StepUntil(&IsInLobby);
  // The app is back in the lobby, but the state still names the page before it: once disabled, the
  // overlay is no longer told.
  EXPECT_EQ(DataExchange::CurrentGameState, "GameInfo");
}

TEST_F(ConsoleCommandsTest, LeaveTheClub) {
  const std::string name = "The Lamplighters";
  RunUntil("GetClubs", "[D][DebugConsoleDebugCommand] " + name);
  RunUntil("LeaveClub", "[D][DebugConsoleDebugCommand] Left club: " + name);
  // RunUntil() has waited for the club to be left, so this second try finds none and is refused at
  // once.
  EXPECT_THAT(DebugConsole::Run("LeaveClub"), HasSubstr("There is no club to leave"));
}

TEST_F(ConsoleCommandsTest, WriteAllOfThemDown) {
  log.clear();
  DebugConsole::Run("DocumentCommands");
  // The whole table is one log entry with line breaks inside, so the last entry holds all rows.
  // Command names are split into words, with a run of capitals kept together: PrintABTestValue
  // becomes "Print AB Test Value". A missing description leaves a single space in its cell.
  EXPECT_THAT(log.back(), AllOf(StartsWith("||Group||Name||Description||\n"),
                                HasSubstr("\n|User|Print Platform Account Id| |\n"),
                                HasSubstr("\n|Settings|Print AB Test Value|Prints the current variant"),
                                HasSubstr("\n|Console|Toggle Simple FPS Counter| |\n")));

  RunUntil("SaveToFile crash", (folders.Root() / "persistent/crash-log.html").native());
  // A file of the same name must also appear in the working directory, perhaps later than the
  // logged one, hence a wait of its own.
  Lumen::StepUntil([] { return std::filesystem::exists("crash-log.html"); });
  DebugConsole::Run("SaveToFile");
  // Without a name, the file is called after a date and time: a year and five groups of two
  // digits, joined by hyphens.
  EXPECT_THAT(log.back(), testing::ContainsRegex("/20[0-9]{2}(-[0-9]{2}){5}-log.html$"));
}

}  // namespace
}  // namespace Veltro
