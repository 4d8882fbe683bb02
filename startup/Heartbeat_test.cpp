#include "debug/profiling/Vitalwatch.h"
#include "debug/profiling/views/RuntimeTestViews.h"
#include "lumen/assets/Resources.h"
#include "lumen/assets/Template.h"
#include "startup/LobbyTest.h"

namespace Veltro {
namespace {

// Keeps a thousand bytes more each frame. Every ten seconds it lets go of something larger: leaks are seen by
// what the heap doesn't fall below.
class Leak : public Lumen::Component {
  struct Block {
    std::unique_ptr<Block> Before;
    std::array<char, 1000 - sizeof(Before)> Rest;
  };

  void EachFrame() override {
    last_ = std::make_unique<Block>(std::move(last_));
    const bool isLarge = Clock::Current().Steady().Seconds() % 10 == 3;
    if (isLarge != static_cast<bool>(large_)) large_.reset(isLarge ? new char[20'000] : nullptr);
  }

  std::unique_ptr<Block> last_;
  std::unique_ptr<char[]> large_;
};

class HeartbeatTest : public OwnTime, public LobbyTest {
 protected:
  // Every 90 seconds somebody wins a jackpot, and for a moment a card says so. The first three bring
  // pictures, which stay. Connections come and go every ten seconds. So neither is there when the measuring
  // begins and ends.
  static constexpr int Begin = 285;

  // Connections take real time, or they would give up.
  void PassUntil(int second, double frame) {
    const TimeSpan end = TimeSpan::FromSeconds(second);
    while (clock.Steady() < end) {
      clock.Advance(TimeSpan::FromSeconds(frame));
      Lumen::World::Step(frame);
      log.clear();  // it would count as a leak
      if (clock.Steady().Milliseconds() != 0) continue;
      const bool isNearEnd = end - clock.Steady() < TimeSpan::FromSeconds(4);
      std::this_thread::sleep_for(std::chrono::milliseconds(isNearEnd ? 200 : 30));
    }
  }

  // As the panel tells it.
  std::optional<double> MeasureLeak() {
    Lumen::Instantiate(Lumen::Resources::Load<Lumen::Template>("Vitalwatch"));
    Lumen::World::Step(0.1);
    Lumen::World::Find<Vitalwatch>()->TogglePerformanceRuntimeTest();
    PassUntil(Begin, .5);
    const auto panel = Lumen::World::Find<AppHeartbeatTestView>();
    finger.Tap(&panel->_startTestButton->Owner());
    PassUntil(Begin + PerformanceRuntimeTest::MemoryAndFpsTestInSeconds + 1, .1);
    EXPECT_EQ(panel->_testTimeRemaining->Text(), "Complete!");
    return ParseReal(panel->_memoryLeakedPerSecondText->Text());
  }
};

TEST_F(HeartbeatTest, TheLobbyKeepsNoMemory) { EXPECT_LE(MeasureLeak().value(), 200); }

TEST_F(HeartbeatTest, WhatKeepsMemoryIsFound) {
  Lumen::Object::Make("Leak")->Add<Leak>();
  const double leak = MeasureLeak().value();
  EXPECT_GE(leak, 9'300);
  EXPECT_LE(leak, 10'100);
}

}  // namespace
}  // namespace Veltro
