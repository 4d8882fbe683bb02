#include <benchmark/benchmark.h>

#include "base/ProcessState.h"
#include "benchmarks/Stage.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "games/assets/Libraries.h"
#include "lumen/assets/Template.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

// A frame of what lies over a running game, without drawing: nothing, or a counting jackpot bar and three
// cards.
void OverTheGame(benchmark::State& state) {
  {
    const Stage stage;
    if (state.range(0)) {
      Lumen::Instantiate(Stage::Load<Types::Jackpot>("InGame/InGameJackpots.asset")->MultiTier, stage.Canvas);
      for (int i = 0; i < 3; ++i)
        Lumen::Instantiate(Stage::Load<Lumen::Template>("Prefabs/Card_Win.prefab"), stage.Canvas);
      for (const auto& number : stage.Canvas->GetAllBelow<TextMeshValueTicker>()) {
        number->Tween(0, 1'000'000'000'000, 1'000'000);
      }
    }
    for (auto _ : state) Lumen::World::Step(.0001);  // the cards stay
  }
  ResetForTests();
}
BENCHMARK(OverTheGame)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veltro
