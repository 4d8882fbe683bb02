#include <benchmark/benchmark.h>

#include "base/ProcessState.h"
#include "games/engineclient/render/RenderStage.h"

namespace Veltro {
namespace {

// From the text of a message to the placed objects. All of its sprites move from message to message.
void PlaceSprites(benchmark::State& state) {
  {
    RenderStage stage;
    PackWriter pack;
    pack.AddTexture("coin", {.Width = 1, .Height = 1, .Pixels = std::string(4, '\xff')});
    stage.Load(pack);
    std::vector<std::string> messages;
    for (const float step : {0.f, .25f}) {
      TestMessage message;
      for (int i = 0; i < state.range(0); ++i) {
        const float place = static_cast<float>(i) + step;
        message.Sprite(static_cast<std::uint32_t>(i), "coin", {place, place, 64, 64});
      }
      messages.push_back(message.Text());
    }
    std::size_t next = 0;
    for (auto _ : state) stage.Draw(messages[++next % messages.size()]);
    if (stage.Objects->Sprite2dObjects.empty()) state.SkipWithError("The messages are too large");
  }
  ResetForTests();
}
BENCHMARK(PlaceSprites)->Arg(500)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Veltro
