#include "debug/engineclient/TLXPlayback.h"
#include "games/engineclient/host/TovianNativeFactory.h"
#include "games/engineclient/tools/DebugText.h"
#include "games/engineclient/tools/TLXRecorder.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

class RecordedGameTest : public MachineTest {
 protected:
  // The middle of the game, where nothing of the lobby lies.
  static std::vector<Lumen::Color> Look() {
    const auto screen = Lumen::Screen::Capture();
    std::vector<Lumen::Color> colors;
    for (int y = 200; y < 500; y += 5) {
      for (int x = 400; x < 880; x += 5) colors.push_back(screen->PixelAt(x, y));
    }
    return colors;
  }
};

// It was drawn by a page in a real browser. Now there is neither that nor a backend.
TEST_F(RecordedGameTest, LooksAsItDid) {
  TLXRecorder::SwitchOn();
  Play("Copper Canyon", "100");
  PressSpin();
  Lumen::StepUntil([] { return Shown() != 100'000; });
  Picture("Copper Canyon, recorded");
  DebugTextSpawner::Instance()->Owner().Destroy();
  const auto recorded = Look();
  TovianNativeFactory::Destroy();
  sandbox->BreakOff();

  Lumen::World::Load("Playback");
  Lumen::StepUntil([] { return Lumen::World::Find<TLXPlayback>().operator bool(); });
  const auto playback = Lumen::World::Find<TLXPlayback>();
  const auto wait = [&] {
    Lumen::StepUntil([&] { return playback->State() == TLXPlayback::PlaybackState::eIdle; });
  };
  Picture("Playback, recordings");
  playback->LoadGame(0);
  wait();
  playback->SetupFastSeek(playback->FrameCount);
  wait();
  Lumen::StepUntil([&] { return Look() == recorded; });  // large textures come later
  Picture("Playback, Copper Canyon");
}

}  // namespace
}  // namespace Veltro
