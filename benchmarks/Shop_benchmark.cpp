/*
 * Times the filling of the shop's list with rows and the frame that follows. The shop and the row
 * design are loaded once, and each iteration instantiates its rows from the design, steps the
 * world and then clears the list off the clock. The run without rows shows what the frame costs by
 * itself, to be subtracted from the runs with 6 and 60.
 */
#include <benchmark/benchmark.h>

#include "app/payments/screens/ShopScreen.h"
#include "base/Format.h"
#include "base/ProcessState.h"
#include "benchmarks/Stage.h"
#include "framework/statemachine/PrefabObject.h"
#include "framework/ui/text/GroupedText.h"
#include "framework/ui/widgets/ImageVariants.h"
#include "framework/ui/widgets/Swaps.h"
#include "lumen/assets/Template.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Label.h"

namespace Veltro {
namespace {

// As the shop's view does it. Every tenth product has a ribbon.
void AddRow(const Ref<Lumen::Template>& design, const Lumen::Handle<Lumen::Object>& list,
            std::int32_t index) {
  const auto row = PrefabObject::Instantiate<Prefabs::Popups::ShopItemProperties>(design, list);
  row->Background->OverrideDefault(index % 2 == 0);
  row->CoinIcon->SetCurrentVariant(index);
  // Row 0 shows 100,000 coins and row 59 shows 6,000,000. The product is computed in 32 bits,
  // which hold it up to row 21,473.
  row->Coins->SetText(GroupedText(100'000 * (index + 1)));
  row->ButtonText->SetText(Format("${0}.99", index));
  row->BlueParticles->Destroy();
  // Of 6 rows only row 3 gets the ribbon, of 60 rows six do: 3, 13 and so on up to 53.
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
    const Stage stage;
    const auto shop = Stage::Load<Lumen::Template>("Prefabs/Popup_Shop.prefab");
    const auto list = Lumen::Instantiate(shop, stage.Canvas)->Find("Stage/Panel/Rows/Container");
    const auto design = Stage::Load<Lumen::Template>("Prefabs/Shop_Row.prefab");
    for (auto _ : state) {
      for (std::int32_t i = 0; i < state.range(0); ++i) AddRow(design, list, i);
      Lumen::World::Step(.02);
      // Clearing away is not part of opening a shop. The second step comes after the rows are
      // destroyed, so the next iteration doesn't have to deal with them.
      state.PauseTiming();
      for (const auto& row : list->Children()) row->Destroy();
      Lumen::World::Step(.02);
      state.ResumeTiming();
    }
    Lumen::Screen::Close();
  }
  // Comes after the block, when the stage and the handles into the scene are gone.
  ResetForTests();
}
BENCHMARK(OpenShop)->Arg(0)->Arg(6)->Arg(60)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veltro
