/*
 * Starts the app from a small packed bundle and looks at what the bootstrapper leaves behind:
 * context, console, log, scenes and exit code. Tests give Start a configuration and, if need be,
 * the bootstrapper class that the startup scene names; Start then loads scene 0 and steps once.
 * The main scene is asked for within that step and stands only after the next one. A wrong
 * configuration shows in the last log line and the exit code instead.
 */
#include "startup/ApplicationBootstrapper.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdlib>

#include "backend/realtime/IFayeService.h"
#include "backend/routing/IUserService.h"
#include "base/ProcessState.h"
#include "core/log/Logger.h"
#include "debug/console/DebugConsole.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "lumen/assets/Bundle.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/Java.h"
#include "lumen/device/SystemLanguage.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/World.h"
#include "platform/context/IInternalContext.h"
#include "sandbox/device/AndroidHost.h"
#include "sandbox/device/ServiceLog.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::HasSubstr;

class ApplicationBootstrapperTest : public testing::Test {
 protected:
  ApplicationBootstrapperTest() {
    Lumen::App::SetAbout({"Veltro", "3.41.2", "com.kelvane.veltro"});
    Lumen::Java::SetHost(MakeRef<AndroidHost>(folders.Root() / "system.log"));
  }

  // An unset configuration writes no file at all. Scenes are numbered by their place in the list:
  // Startup is 0 and Main is 1, the bootstrapper's default MainSceneIndex.
  void Start(const Text& configuration, const std::string& bootstrapper = "Orimbo.ApplicationBootstrapper") {
    const std::filesystem::path& packaged = Lumen::App::Paths().Packaged;
    create_directories(packaged);
    if (configuration) Lumen::Files::Write(packaged / "config.json", *configuration);
    Lumen::Files::Write(
        packaged / "resources",
        Lumen::Bundle::Pack({
            {"Resources/Scenes.asset", R"({"class": "Lumen.SceneList", "Scenes": ["Startup", "Main"]})"},
            {"Resources/Scenes/Startup.prefab",
             R"({"name": "Startup", "children": [{"name": "Bootstrapper", "components": [{"class": ")" +
                 bootstrapper + R"(", "DebugConsolePrefab": "Resources/Console.prefab"}]}]})"},
            {"Resources/Scenes/Main.prefab", R"({"name": "Main", "children": [{"name": "Lobby"}]})"},
            {"Resources/Console.prefab", R"({"name": "Console", "components": [{"class": "DebugConsole"}]})"},
            {"Resources/VeltroAndroidFeatures.asset", R"({"class": "VeltroAndroidFeatures"})"},
            {"Resources/NotificationSettings.asset", R"({"class": "NotificationSettings"})"},
        }));
    Lumen::World::Load(0);
    Lumen::World::Step(0.02);
  }

  static Ref<IInternalContext> Context() {
    return dynamic_pointer_cast<IInternalContext>(
        ApplicationConfigurationStorage::Instance().VeltroContext());
  }

  static Ref<Integration::Faye::IFayeService> Pushes() {
    return Context()->Get<Integration::Faye::IFayeService>();
  }

  const Lumen::TestFolders folders;
  Lumen::TestLog log;
};

TEST_F(ApplicationBootstrapperTest, BringsUpTheServicesAndThenTheMainScene) {
  Start(
      R"({"environment": "production", "debugConsoleEnabled": true, "ebrixHost": "https://backend.example"})");
  EXPECT_FALSE(DebugConsole::Instance()->DisablesUi);
  EXPECT_EQ(Logger::Instance().Targets()->size(), 3);
  // The first version is the one given to SetAbout, the second the configuration's default, as the
  // JSON names none.
  EXPECT_EQ(Context()->AppVersion() + " " + Context()->EbrixVersion(), "3.41.2 3.41.0");
  EXPECT_EQ(Context()->HostUrl(), "https://backend.example");
  EXPECT_EQ(Context()->LogLevel(), LogLevel::Debug);
  EXPECT_TRUE(Context()->Router());
  // Pushes follow the context's log level: Debug turns their debug mode on, None turns it off.
  EXPECT_TRUE(Pushes()->IsDebug());

  // Only this step swaps the scenes. A scene's children are its roots, so Lobby is found and
  // Bootstrapper is gone.
  Lumen::World::Step(0.02);
  EXPECT_TRUE(Lumen::World::FindRoot("Lobby"));
  EXPECT_FALSE(Lumen::World::FindRoot("Bootstrapper"));
  EXPECT_EQ(Lumen::App::ExitCode(), EXIT_SUCCESS);
}

TEST_F(ApplicationBootstrapperTest, IsQuietInProductionWithoutTheDebugConsole) {
  Start(R"({"environment": "production"})");
  EXPECT_FALSE(DebugConsole::Instance());
  EXPECT_EQ(Context()->LogLevel(), LogLevel::None);
  EXPECT_FALSE(Pushes()->IsDebug());
  Log::Error(nullptr, "Connection lost");
  // The error stays out of the app's log but still reaches the device's system log.
  EXPECT_THAT(log, testing::IsEmpty());
  EXPECT_THAT(Lumen::Files::Read(folders.Root() / "system.log"), HasSubstr("Connection lost"));
  EXPECT_THAT(ServiceLog::Lines("NewRelic"), Contains("withLogLevel(2)"));
}

TEST_F(ApplicationBootstrapperTest, TheFrameworksOneHasASingleVersion) {
  Start(R"({"environment": "production", "debugConsoleEnabled": true})", "Framework.ApplicationBootstrapper");
  EXPECT_EQ(Context()->AppVersion(), "3.41.0");
  EXPECT_TRUE(DebugConsole::Instance()->DisablesUi);
  EXPECT_EQ(Context()->LogLevel(), LogLevel::None);
  // The base stays at VERBOSE even in production, which New Relic gets as 4; Orimbo's WARNING
  // above arrives as 2.
  EXPECT_THAT(ServiceLog::Lines("NewRelic"), Contains("withLogLevel(4)"));
}

TEST_F(ApplicationBootstrapperTest, TheChosenLanguageSurvivesARestart) {
  // Copied before the reset, as they are set again after it: the second start needs the same
  // folders to find the saved language.
  const Lumen::App::Folders paths = Lumen::App::Paths();
  Lumen::App::SetLanguage(Lumen::SystemLanguage::French);
  Start(R"({"environment": "staging"})");
  EXPECT_EQ(Context()->User()->LanguageCode(), "fr");
  Context()->User()->SetLanguageCode("de");

  ResetForTests();
  Lumen::App::SetPaths(paths);
  Lumen::Java::SetHost(MakeRef<AndroidHost>(folders.Root() / "system.log"));
  Start(R"({"environment": "staging"})");
  // French isn't set again after the reset, so only the stored choice can give this.
  EXPECT_EQ(Context()->User()->LanguageCode(), "de");
}

struct Mistake {
  Text Configuration;
  const char* Reason;

  // GoogleTest finds this by argument-dependent lookup and shows a case by its reason, not by its
  // bytes.
  friend void PrintTo(const Mistake& mistake, std::ostream* out) { *out << mistake.Reason; }
};

class MisconfiguredBuildTest : public ApplicationBootstrapperTest,
                               public testing::WithParamInterface<Mistake> {};

TEST_P(MisconfiguredBuildTest, SaysWhatIsWrongAndFails) {
  Start(GetParam().Configuration);
  // The engine logs the rethrown exception last, so its message is the last line.
  EXPECT_THAT(log.back(), testing::AllOf(HasSubstr("config.json"), HasSubstr(GetParam().Reason)));
  Lumen::World::Run();  // returns at once
  EXPECT_EQ(Lumen::App::ExitCode(), EXIT_FAILURE);
}

// No file, broken JSON, JSON that is no object, and an object whose environment is unknown: each
// gets further through the checks than the one before.
INSTANTIATE_TEST_SUITE_P(Mistakes, MisconfiguredBuildTest,
                         testing::Values(Mistake{{}, "can't be read"}, Mistake{"{", "is no JSON"},
                                         Mistake{"[]", "The configuration is no object"},
                                         Mistake{R"({"environment": "prod"})",
                                                 "Bad or non configured environment"}));

}  // namespace
}  // namespace Veltro
