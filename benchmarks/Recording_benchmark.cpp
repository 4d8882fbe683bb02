#include <benchmark/benchmark.h>

#include <chrono>
#include <thread>

#include "base/ProcessState.h"
#include "games/engineclient/render/RenderStage.h"
#include "games/engineclient/tools/TLXRecorder.h"

namespace Veltro {
namespace {

// What recording adds to the drawing of a message, on the main thread.
void DrawSprites(benchmark::State& state) {
  {
    RenderStage stage;
    PackWriter pack;
    pack.AddTexture("coin", {.Width = 1, .Height = 1, .Pixels = std::string(4, '\xff')});
    stage.Load(pack);
    if (state.range(0)) {
      CallbackInterface::Instance()->Recording = true;
      CallbackInterface::Instance()->Preload("", "coins", [] {});
    }
    std::vector<std::string> messages;
    for (const float step : {0.f, .25f}) {
      TestMessage message;
      for (int i = 0; i < 500; ++i) {
        const float place = static_cast<float>(i) + step;
        message.Sprite(static_cast<std::uint32_t>(i), "coin", {place, place, 64, 64});
      }
      messages.push_back(message.Text());
    }
    auto draw = [&, next = 0]() mutable { stage.Draw(messages[++next % 2]); };
    // A page takes four seconds for as many, so the recorder's thread keeps up with it.
    const auto rest = [] { std::this_thread::sleep_for(std::chrono::seconds(2)); };
    for (int file = 0; file < 2; ++file, rest()) {
      for (int i = 0; i < TLXRecorder::MessagesPerFile; ++i) draw();
    }
    int drawn = 0;
    for (auto _ : state) {
      draw();
      if (++drawn % TLXRecorder::MessagesPerFile != 0) continue;
      state.PauseTiming();
      rest();
      state.ResumeTiming();
    }
    CallbackInterface::Instance()->Finish();
  }
  ResetForTests();
}
BENCHMARK(DrawSprites)->ArgName("recorded")->Arg(0)->Arg(1)->Iterations(1200)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Veltro
