#include <benchmark/benchmark.h>

#include "base/ProcessState.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "games/assets/Libraries.h"
#include "lumen/assets/Bundle.h"
#include "lumen/assets/Template.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasScaler.h"

namespace Veltro {
namespace {

using Lumen::Bundle;

template <class T>
Ref<T> Load(const std::string& path) {
  return dynamic_pointer_cast<T>(Bundle::Find("Assets/AppAssets/" + path, typeid(T)));
}

// A frame of what lies over a running game, without drawing: nothing, or a counting jackpot bar and three
// cards.
void OverTheGame(benchmark::State& state) {
  {
    const auto main = Bundle::Open("build/release/packaged/EmbeddedBundles/main");
    const auto embedded = Bundle::Open("build/release/packaged/EmbeddedBundles/embedded");
    const auto canvas = Lumen::Object::Make("Canvas");
    canvas->Add<Lumen::Canvas>();
    canvas->Add<Lumen::CanvasScaler>()->SetReferenceResolution({1920, 1080});
    if (state.range(0)) {
      Lumen::Instantiate(Load<Types::Jackpot>("InGame/InGameJackpots.asset")->MultiTier, canvas);
      for (int i = 0; i < 3; ++i)
        Lumen::Instantiate(Load<Lumen::Template>("Prefabs/Card_Win.prefab"), canvas);
      for (const auto& number : canvas->GetAllBelow<TextMeshValueTicker>()) {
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
