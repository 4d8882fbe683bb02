#include <benchmark/benchmark.h>

#include <chrono>
#include <thread>

#include "lumen/drawing/Painter.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

// The whole app at a web-hosted game, whose page runs in the real browser.
class Canyon final : public MachineTest {
 public:
  Canyon() {
    Play("Copper Canyon", "100", 1);
    Lumen::Screen::Painter()->Blind = false;
  }

  // They turn until there is an answer.
  void TurnReels() {
    sandbox->Network().Hold("/gs/spin");
    PressSpin();
    Lumen::StepUntil([] { return Shown() != 100'000; });
  }

 private:
  void TestBody() override {}
};

// A frame of the app while the machine rests, or while its reels turn. The page lives in real time, so there
// are sixty a second.
void PlayInCanyon(benchmark::State& state) {
  {
    Canyon canyon;
    if (state.range(0)) canyon.TurnReels();
    using Time = std::chrono::steady_clock;
    constexpr std::chrono::milliseconds Frame(16);
    Time::time_point next = Time::now();
    for (auto _ : state) {
      std::this_thread::sleep_until(next += Frame);
      const auto begin = Time::now();
      Lumen::World::Step(.016);
      state.SetIterationTime(std::chrono::duration<double>(Time::now() - begin).count());
    }
  }
  ResetForTests();
}
BENCHMARK(PlayInCanyon)->Arg(0)->Arg(1)->UseManualTime()->Iterations(600)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veltro
