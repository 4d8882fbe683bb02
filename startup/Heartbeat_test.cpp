#include "debug/profiling/Vitalwatch.h"
#include "debug/profiling/views/RuntimeTestViews.h"
#include "lumen/assets/Resources.h"
#include "lumen/assets/Template.h"
#include "lumen/device/EngineLog.h"
#include "startup/LobbyTest.h"

namespace Veltro {
namespace {

// Keeps fifty thousand bytes more each frame, beside which what the lobby holds for a moment is little. Every
// ten seconds it lets go of something larger: leaks are seen by what the heap doesn't fall below.
class Leak : public Lumen::Component {
  struct Block {
    std::unique_ptr<Block> Before;
    std::array<char, 50'000 - sizeof(Before)> Rest;
  };

  void EachFrame() override {
    last_ = std::make_unique<Block>(std::move(last_));
    const bool isLarge = Clock::Current().Steady().Seconds() % 10 == 3;
    if (isLarge != static_cast<bool>(large_)) large_.reset(isLarge ? new char[200'000] : nullptr);
  }

  std::unique_ptr<Block> last_;
  std::unique_ptr<char[]> large_;
};

class HeartbeatTest : public OwnTime, public LobbyTest {
 protected:
  // Every 90 seconds somebody wins a jackpot, and for a moment a card says so. The first three bring
  // pictures, which stay. Connections come and go every ten seconds. So neither is there when a measurement
  // begins or ends.
  static constexpr int FirstBegin = 285;
  static constexpr int SecondBegin = 595;

  // A quarter of an hour passes, and their pictures would take a busy machine longer than a test may.
  HeartbeatTest() { Lumen::Screen::DrawOnlyCaptures(); }

  // Each step of the clock costs a thread for its timers, hence one a second. Connections take real time, or
  // they would give up.
  void PassUntil(int second) {
    const TimeSpan end = TimeSpan::FromSeconds(second);
    while (clock.Steady() < end) {
      clock.Advance(TimeSpan::FromSeconds(1));
      for (int frame = 0; frame < 2; ++frame) Lumen::World::Step(.5);
      log.clear();  // it would count as a leak
      const bool isNearEnd = end - clock.Steady() < TimeSpan::FromSeconds(4);
      std::this_thread::sleep_for(std::chrono::milliseconds(isNearEnd ? 500 : 5));
    }
  }

  // As the panel tells it.
  double MeasureLeak(int begin) {
    PassUntil(begin);
    const auto panel = Lumen::World::Find<AppHeartbeatTestView>();
    finger.Tap(&panel->_startTestButton->Owner());
    PassUntil(begin + PerformanceRuntimeTest::MemoryAndFpsTestInSeconds + 1);
    EXPECT_EQ(panel->_testTimeRemaining->Text(), "Complete!");
    return ParseReal(panel->_memoryLeakedPerSecondText->Text()).value();
  }
};

TEST_F(HeartbeatTest, TellsWhetherTheLobbyKeepsMemory) {
  // The console keeps so many lines and no more.
  for (int line = 0; line < 1000; ++line) Lumen::EngineLog::Information(std::string(100, '.'));
  Lumen::Instantiate(Lumen::Resources::Load<Lumen::Template>("Vitalwatch"));
  Lumen::World::Step(0.1);
  Lumen::World::Find<Vitalwatch>()->TogglePerformanceRuntimeTest();
  EXPECT_LE(MeasureLeak(FirstBegin), 200);

  Lumen::Object::Make("Leak")->Add<Leak>();
  const double leak = MeasureLeak(SecondBegin);
  EXPECT_GE(leak, 93'000);
  EXPECT_LE(leak, 101'000);
}

}  // namespace
}  // namespace Veltro
