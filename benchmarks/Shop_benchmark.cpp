#include <benchmark/benchmark.h>

#include "app/holders/Popups.h"
#include "base/Format.h"
#include "base/ProcessState.h"
#include "framework/statemachine/PrefabObject.h"
#include "framework/ui/text/GroupedText.h"
#include "framework/ui/widgets/ImageVariants.h"
#include "framework/ui/widgets/Swaps.h"
#include "lumen/assets/Bundle.h"
#include "lumen/assets/Template.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasScaler.h"
#include "lumen/ui/Label.h"

namespace Veltro {
namespace {

Ref<Lumen::Template> ShopDesign(const std::string& name) {
  return dynamic_pointer_cast<Lumen::Template>(
      Lumen::Bundle::Find("Assets/AppAssets/Prefabs/" + name + ".prefab", typeid(Lumen::Template)));
}

// As the shop's view does it. Every tenth product has a ribbon.
void AddRow(const Ref<Lumen::Template>& design, const Lumen::Handle<Lumen::Object>& list,
            std::int32_t index) {
  const auto row = PrefabObject::Instantiate<Prefabs::Popups::ShopItemProperties>(design, list);
  row->Background->OverrideDefault(index % 2 == 0);
  row->CoinIcon->SetCurrentVariant(index);
  row->Coins->SetText(GroupedText(100'000 * (index + 1)));
  row->ButtonText->SetText(Format("${0}.99", index));
  row->BlueParticles->Destroy();
  if (index % 10 == 3) {
    row->Label->SetCurrentVariant("BestValue");
    row->GoldParticles->SetActive(true);
  } else {
    row->Label->Destroy();
    row->GoldParticles->Destroy();
  }
}

// The first frame with so many products, at 1280x720 and without a graphics chip.
void OpenShop(benchmark::State& state) {
  {
    Lumen::Screen::Open(1280, 720, false);
    const auto main = Lumen::Bundle::Open("build/release/packaged/EmbeddedBundles/main");
    const auto embedded = Lumen::Bundle::Open("build/release/packaged/EmbeddedBundles/embedded");
    const auto canvas = Lumen::Object::Make("Canvas");
    canvas->Add<Lumen::Canvas>();
    canvas->Add<Lumen::CanvasScaler>()->SetReferenceResolution({1920, 1080});
    const auto list =
        Lumen::Instantiate(ShopDesign("Popup_Shop"), canvas)->Find("Stage/Panel/Rows/Container");
    const auto design = ShopDesign("Shop_Row");
    for (auto _ : state) {
      for (std::int32_t i = 0; i < state.range(0); ++i) AddRow(design, list, i);
      Lumen::World::Step(.02);
      state.PauseTiming();
      for (const auto& row : list->Children()) row->Destroy();
      Lumen::World::Step(.02);
      state.ResumeTiming();
    }
    Lumen::Screen::Close();
  }
  ResetForTests();
}
BENCHMARK(OpenShop)->Arg(0)->Arg(6)->Arg(60)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veltro
