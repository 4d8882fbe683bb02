#include <benchmark/benchmark.h>

#include <thread>

#include "sandbox/kit/TestHost.h"

namespace {

// A machine of which time stands still after so many seconds of a round. Numbers begin with a win on three
// lines.
void DrawFrame(benchmark::State& state, std::chrono::milliseconds time) {
  TestHost host("benchmark");
  host.Start("harbour_lights");
  host.Call("setTimerModifier", "[1]");
  host.Call("setRandomNumbers", "[true,[0,0,0]]");
  host.Call("spin");
  std::this_thread::sleep_for(time);
  host.Call("setTimerModifier", "[0]");
  for (auto frame : state) host.Render();
  host.Call("setTimerModifier", "[50]");
}

BENCHMARK_CAPTURE(DrawFrame, TurningReels, std::chrono::milliseconds(700))->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DrawFrame, WinningLines, std::chrono::milliseconds(2000))->Unit(benchmark::kMillisecond);

}  // namespace
