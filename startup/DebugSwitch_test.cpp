/*
 * Checks that the app with the players' configuration has none of the developers' tools awake. The
 * gestures that open the console elsewhere are tried in the lobby and again in a game, and
 * afterwards there may be no recordings, no output files and no calls to the logger.
 */
#include <gmock/gmock.h>

#include <set>

#include "debug/console/DebugConsole.h"
#include "debug/profiling/FileOutputService.h"
#include "games/engineclient/tools/TLXRecorder.h"
#include "startup/DebugTest.h"

namespace Veltro {
namespace {

// What players get.
struct PlayersBuild {
  PlayersBuild() {
    auto& configuration = ApplicationConfigurationStorage::Instance();
    configuration.Environment = EnvironmentType::Production;
    configuration.DebugConsoleEnabled = false;
  }
};

// PlayersBuild is the first base, and bases are constructed in order, so the configuration is set
// before DebugTest begins.
class DebugSwitchTest : public PlayersBuild, public DebugTest {
 protected:
  // Of the developers' components that are awake.
  static std::set<std::string> Tools() {
    const std::set<std::string> tools{"DebugConsole",      "DebugCommandRegister", "OnScreenDebug",
                                      "DebugTextSpawner",  "SimpleFPSCounter",     "Vitalwatch",
                                      "ConnectionMonitor", "InGameDebuggerView"};
    std::set<std::string> found;
    for (const auto& component : Lumen::World::FindAll<Lumen::Component>()) {
      // typeid of a reference to a polymorphic object names the type it was made as, not
      // Component.
      const Lumen::Component& one = *component;
      if (tools.contains(TypeName(typeid(one)))) found.insert(TypeName(typeid(one)));
    }
    return found;
  }

  void TryBothGestures() {
    PressKey(Lumen::Key::F1);
    finger.Down(Corner());
    // Longer than the 2.2 that opens the console where it is enabled.
    Wait(2.5);
    finger.MoveBy({0, -60});  // so that no button there is pressed
    finger.Up();
    EXPECT_THAT(Tools(), testing::IsEmpty());
  }
};

TEST_F(DebugSwitchTest, PlayersHaveNoTools) {
  Picture("Players before");
  TryBothGestures();
  EXPECT_EQ(DebugConsole::Run("PrintGames"), "There is no console");
  Picture("Players after");
  Play("Harbour Lights", "100");
  TryBothGestures();
  EXPECT_FALSE(exists(Lumen::App::Paths().Persistent / TLXRecorder::RecordingsFolder));
  EXPECT_TRUE(FileOutputService::Files().empty());
  EXPECT_EQ(Calls("/logger/logger.php"), 0);
}

}  // namespace
}  // namespace Veltro
