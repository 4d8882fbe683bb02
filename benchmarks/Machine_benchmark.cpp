/*
 * Measures a frame of the app while a natively rendered slot machine is on the screen. DrawMachine
 * sets the library folder, opens the screen, adds a camera with MachineOnScreen, and then creates
 * and steers the game through calls with JSON texts. It lets a round run for the given time,
 * freezes it and times the frames from there, so that every iteration draws the same moment.
 */
#include <benchmark/benchmark.h>

#include <thread>

#include "base/Format.h"
#include "base/ProcessState.h"
#include "games/kit/native/PavexPlatformAndroid.h"
#include "games/kit/native/PavexRenderer.h"
#include "lumen/device/App.h"
#include "lumen/device/Screen.h"
#include "lumen/device/TestFolders.h"
#include "lumen/drawing/Camera.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

// Draws whenever the camera has rendered. It does so through a platform object of its own, while
// DrawMachine sends its calls through another.
class MachineOnScreen final : public Lumen::Component {
  void WhenCameraRendered() override { PavexRenderer().Render(platform_.LumenGetRenderEventFunc(), 1); }

  PavexPlatformAndroid platform_;
};

// A frame of the app with a machine in it, of which time stands still after so many seconds of a round.
void DrawMachine(benchmark::State& state, std::chrono::milliseconds time) {
  const std::filesystem::path build = std::filesystem::absolute("build/release");
  // The slash at the end is needed, because the package names follow {0} directly in the paths
  // below.
  const std::string packages = build / "sandbox/content/packages/";
  const Lumen::TestFolders folders;
  Lumen::App::Folders paths = Lumen::App::Paths();
  paths.Libraries = build / "libraries";
  Lumen::App::SetPaths(paths);
  Lumen::Screen::Open(1280, 720, false);
  const auto camera = Lumen::Object::Make("Camera");
  camera->Add<Lumen::Camera>();
  camera->Add<MachineOnScreen>();

  PavexPlatformAndroid machine;
  const Text created = machine.LumenHandleCall(
      "createGame", Format(R"({"gameName": "harbour_lights", "paths": ["{0}harbour_lights", "", "{0}pavex"],
        "recoveryFileLocation": "{1}", "locale": "EN-US", "deviceWidth": 1280,
        "deviceHeight": 720, "gameX": 0, "gameY": 0, "gameWidth": 1280,
        "gameHeight": 720, "playerId": "1", "balance": 100000, "sessionId": "1", "initialRoundToken": 0,
        "clearRecoveryData": true, "recoveryRetries": 3, "betIndex": 0, "bets": [20], "minBetLevel": 0,
        "maxBetLevel": 0, "persistentGameData": ""})",
                           packages, folders.Root().native()));
  if (created != R"({"r": true})") state.SkipWithError("There is no machine");
  machine.LumenHandleCall("setEnabled", "[true]");
  machine.LumenHandleCall("setTimerModifier", "[1]");
  machine.LumenHandleCall("setRandomNumbers", "[true,[0,0,0]]");  // wins on three lines
  machine.LumenHandleCall("spin", "");
  // The round goes on in real time during this sleep, without any frames. After it, the modifier 0
  // stops the round where it is.
  std::this_thread::sleep_for(time);
  machine.LumenHandleCall("setTimerModifier", "[0]");
  for (auto _ : state) Lumen::World::Step(.016);
  // The game is destroyed before the reset clears the state around it.
  machine.LumenHandleCall("destroyGame", "");
  ResetForTests();
}
BENCHMARK_CAPTURE(DrawMachine, TurningReels, std::chrono::milliseconds(700))->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DrawMachine, WinningLines, std::chrono::milliseconds(2000))->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veltro
