#include <benchmark/benchmark.h>

#include "base/ProcessState.h"
#include "lumen/assets/Bundle.h"
#include "lumen/assets/Template.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasScaler.h"
#include "lumen/ui/ClipRect.h"
#include "lumen/ui/ContentFitter.h"
#include "lumen/ui/GridLayout.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/ScrollView.h"

namespace Lumen {
namespace {

constexpr int Tiles = 500;

// Game tiles in two rows, as the lobby shows them.
Handle<ScrollView> MakeLobby() {
  const auto canvas = Object::Make("Canvas");
  canvas->Add<Canvas>();
  canvas->Add<CanvasScaler>()->SetReferenceResolution({1920, 1080});
  const auto view = Object::Make("Scroller", canvas);
  view->Add<ClipRect>();
  const auto content = Object::Make("Content", view);
  content->Rectangle().SetAnchorMax({0, 1});
  content->Rectangle().SetPivot({0, .5f});
  content->Add<ContentFitter>()->SetHeight(false);
  const auto grid = content->Add<GridLayout>();
  grid->SetRows(2);
  grid->SetCellSize({420, 500});
  grid->SetSpacing({20, 20});
  const auto tile = dynamic_pointer_cast<Template>(
      Bundle::Find("Assets/AppAssets/Drafts/GameTile.prefab", typeid(Template)));
  for (int i = 0; i < Tiles; ++i) Instantiate(tile, content);
  const auto scroll = view->Add<ScrollView>();
  scroll->Content = &content->Rectangle();
  scroll->Vertical = false;
  return scroll;
}

// A frame while the player scrolls. The argument tells whether it is drawn.
void ScrollLobby(benchmark::State& state) {
  const auto bundle = Bundle::Open("build/release/packaged/EmbeddedBundles/main");
  const auto embedded = Bundle::Open("build/release/packaged/EmbeddedBundles/embedded");
  if (state.range(0)) Screen::Open(1280, 720, false);
  const auto lobby = MakeLobby();
  World::Step(.016);
  float position = 0;
  for (auto _ : state) {
    position += .0005f;
    lobby->SetHorizontalPosition(position - static_cast<float>(static_cast<int>(position)));
    World::Step(.016);
  }
  Veltro::ResetForTests();
}
BENCHMARK(ScrollLobby)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Lumen
