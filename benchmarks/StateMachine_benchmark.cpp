/*
 * Times one change of screen in a state machine that goes back and forth between two states.
 * LoadedScreens stands in for the asset loading and instantiates a prepared template at once, so
 * no disk or network time is in the result. Firing a tile's trigger makes the machine leave one
 * screen and show the other, and an untimed step then clears the old one away. State, asset and
 * transition find each other by name, so the names must agree.
 */
#include "framework/statemachine/StateMachine.h"

#include <benchmark/benchmark.h>

#include "base/ProcessState.h"
#include "core/promises/PromiseFactory.h"
#include "framework/statemachine/BasePresenter.h"
#include "framework/statemachine/CanvasManager.h"
#include "framework/statemachine/IAssetsProvider.h"
#include "lumen/assets/Template.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

constexpr int Components = 200;  // of each screen

class Tile : public BasePresenter {
 public:
  // The transitions below name this member as text, so renaming it means changing them too.
  Trigger<> Next;
};
DESCRIBE(Tile, (BasePresenter), (Next))

class LoadedScreens : public Tracked,
                      public IAssetsProvider,
                      public IAssetManagerComponent,
                      public IStateAssets {
 public:
  Ref<Promise<Lumen::Handle<Lumen::Object>>> GetAssetInstanceAsync(
      const AssetReference& reference, const Lumen::Handle<Lumen::Object>& parent) override {
    const auto instance = Lumen::Instantiate(screen_, parent);
    // Both states share one template, so the path is what tells the instances apart. The
    // transitions expect the objects to be called Here and There.
    instance->SetName(reference.AssetPath);
    // Already fulfilled, so whoever waits for the screen can go on without another frame.
    return PromiseFactory::CreateFulfilledPromise(instance);
  }
  IStateAssets& StateAssets() override { return *this; }
  void CompleteReboot() override {}
  void ProcessBundlesBatch(const std::string&, Ref<IBundlesLoadTokenReader>&,
                           Ref<IBundlesDownloadTokenReader>&) override {}

 private:
  // One root with Components - 1 children, each with a Tile. For 3 components that is a tile with
  // two child tiles, and for 200 it is 199 children.
  static KeptJson Tree() {
    const std::string tile = R"("components": [{"class": "Tile"}])";
    std::string tree = "{" + tile + R"(, "children": [)";
    for (int i = 1; i < Components; ++i) tree += (i > 1 ? ",{" : "{") + tile + "}";
    return KeptJson::Parse(tree + "]}");
  }

  Ref<Lumen::Template> screen_ = MakeRef<Lumen::Template>("Screen", Tree());
};

Ref<StateInfo> ScreenState(const std::string& name) {
  const auto state = MakeRef<StateInfo>();
  state->SetName(name);
  state->StateConfiguration = MakeRef<StateConfigurationInfo>();
  // The state's name doubles as the path of its asset, which becomes the name of the instance.
  state->StateConfiguration->AssetReferences = {{"", "", name}};
  return state;
}

void ChangeScreens(benchmark::State& state) {
  Lumen::EngineLog::SetPlainLines(false);
  const auto here = ScreenState("Here");
  const auto there = ScreenState("There");
  const auto graph = MakeRef<StateMachineInfo>();
  // The two transitions form a ring, so the machine never runs out of moves, however many
  // iterations there are.
  graph->Transitions = {TransitionInfo::Create(here, {{"Here", "Tile"}, "Next", "System.Void"}, there),
                        TransitionInfo::Create(there, {{"There", "Tile"}, "Next", "System.Void"}, here)};
  {
    const auto screens = MakeRef<LoadedScreens>();
    Lumen::Handle<StateMachine> machine;
    {
      // Everything is wired up while this is in scope. The first step comes only after the block,
      // when machine and manager have all their fields.
      Lumen::Making making;
      Lumen::Object& canvas = making.Add("Canvas");
      const auto manager = canvas.Add<CanvasManager>();
      manager->Screen = &making.Add("Screen", &canvas);
      manager->SetAssetsProvider(screens);
      machine = making.Add("Machine").Add<StateMachine>();
      machine->CanvasManager = manager;
      machine->AssetManagerComponent = screens.Get();
      machine->StateMachineInfo = graph;
      machine->InitialStateInfo = here;
    }
    Lumen::World::Step(0.01);
    for (auto _ : state) {
      // One tile's trigger is enough to change the screen. The step below has to come before the
      // next Find, or that could come upon a tile of the screen just left.
      Lumen::World::Find<Tile>()->Next.Fire();
      state.PauseTiming();
      Lumen::World::Step(0.01);  // frees the old screen
      state.ResumeTiming();
    }
  }
  ResetForTests();
}
BENCHMARK(ChangeScreens)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Veltro
