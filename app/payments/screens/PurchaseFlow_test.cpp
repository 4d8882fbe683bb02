/*
 * Plays one long purchase through a real state machine, with only the wallet and the assets
 * replaced. State makes a state and files its template with the provider, Way adds a transition to
 * the shared graph, and Start builds the canvas and the machine that runs them. From then on the
 * test taps buttons as a player would and settles the till's open promise, through Pay or a
 * failure. Which popup stands there next is decided by the triggers the presenters fire.
 */
#include "app/payments/screens/PaymentCompleteViews.h"
#include "app/payments/screens/PaymentOrientationSelector.h"
#include "app/payments/screens/PaymentProcessing.h"
#include "app/payments/screens/ShopScreen.h"
#include "app/payments/screens/TestPayments.h"
#include "app/payments/screens/UpsaleScreen.h"
#include "framework/statemachine/CanvasManager.h"
#include "framework/statemachine/IAssetsProvider.h"
#include "framework/statemachine/StateMachine.h"
#include "lumen/scene/Transform.h"

namespace Veltro {
namespace {

// One object plays the provider, the asset manager and its state assets, so the machine and the
// canvas share the same table of templates.
class Designs final : public Tracked,
                      public IAssetsProvider,
                      public IAssetManagerComponent,
                      public IStateAssets {
 public:
  std::map<std::string, Ref<Lumen::Template>> ByPath;

  Ref<Promise<Lumen::Handle<Lumen::Object>>> GetAssetInstanceAsync(
      const AssetReference& reference, const Lumen::Handle<Lumen::Object>& parent) override {
    // An unknown path throws here, so a state whose template was not filed by State fails the test
    // at once.
    const auto instance = Lumen::Instantiate(ByPath.at(reference.AssetPath), parent);
    // Way addresses the presenters of a popup by this object name, so without it their triggers
    // would match no transition.
    instance->SetName("Popup");
    // The promise is fulfilled already, so no frames have to be spent on loading.
    return PromiseFactory::CreateFulfilledPromise<Lumen::Handle<Lumen::Object>>(instance);
  }
  IStateAssets& StateAssets() override { return *this; }
  void CompleteReboot() override {}
  void ProcessBundlesBatch(const std::string&, Ref<IBundlesLoadTokenReader>&,
                           Ref<IBundlesDownloadTokenReader>&) override {}
};

// The screens, led from one to the next by a state machine.
class PurchaseFlowTest : public PaymentScreenTest {
 protected:
  // A null design gives a state without an asset, as for the lobby and the selector.
  Ref<StateInfo> State(StateLayers layer, const Ref<Lumen::Template>& design) {
    const auto state = MakeRef<StateInfo>();
    state->StateConfiguration = MakeRef<StateConfigurationInfo>();
    state->StateConfiguration->Layer = layer;
    if (design) {
      // The number of templates filed so far serves as the path. The shop gets "0", processing "1"
      // and complete "2". Nothing is removed from the map, so no path comes twice.
      const std::string path = std::to_string(designs->ByPath.size());
      designs->ByPath[path] = design;
      state->StateConfiguration->AssetReferences = {{"", "", path}};
    }
    return state;
  }
  // Adds the transition taken when the presenter of this type fires the trigger in the given
  // state.
  template <class Presenter>
  void Way(const Ref<StateInfo>& from, const std::string& trigger, const Ref<StateInfo>& to) {
    // A state with scripts has no popup of its own and is addressed by the canvas object "Alert".
    // Its Scripts must therefore be filled in before the first Way that leaves it.
    const std::string object = from->StateConfiguration->Scripts.empty() ? "Popup" : "Alert";
    graph->Transitions.push_back(
        TransitionInfo::Create(from, {{object, TypeName(typeid(Presenter))}, trigger, ""}, to));
  }
  void Start(const Ref<StateInfo>& state) const {
    {
      Lumen::Making making;
      Lumen::Object& canvas = making.Add("Canvas");
      const auto manager = canvas.Add<CanvasManager>();
      // The shop, the wheel and the alerts use different layers, so one can lie over another
      // instead of replacing it.
      manager->Screen = &making.Add("Screen", &canvas);
      manager->Popup = &making.Add("Popup", &canvas);
      manager->Message = &making.Add("Message", &canvas);
      manager->Alert = &making.Add("Alert", &canvas);
      manager->SetAssetsProvider(designs);
      const auto machine = making.Add("Machine").Add<StateMachine>();
      machine->CanvasManager = manager;
      machine->AssetManagerComponent = designs.Get();
      machine->StateMachineInfo = graph;
      machine->InitialStateInfo = state;
    }
    // Gives the machine its first frame, so that the initial state can be tapped right after
    // Start.
    Lumen::World::Step(.1);
  }

  // Looks the view up anew at each call, because popups come and go between taps. The view must be
  // in the world at that moment.
  template <class View>
  static Lumen::Handle<Lumen::Object> On() {
    return &Lumen::World::Find<View>()->Owner();
  }
  // What has been bought is credited.
  void Pay(const Text& multiplierId, double coins) const {
    // The processing popup needs a frame to call Purchase, and only that call makes the promise
    // dispatched below.
    Lumen::World::Step(.1);
    const auto payment = MakeRef<DataContracts::PaymentTransaction>();
    payment->MultiplierId = multiplierId;
    payment->Amount = coins;
    till->Payment->Dispatch(payment);
  }

  const Ref<Designs> designs = MakeRef<Designs>();
  const Ref<StateMachineInfo> graph = MakeRef<StateMachineInfo>();
};

TEST_F(PurchaseFlowTest, CoinsThenATurnOfTheWheelThenBackToTheShop) {
  const auto lobby = State(StateLayers::Screen, nullptr);
  const auto shop = State(StateLayers::Popup, ShopDesign());
  const auto selector = State(StateLayers::Alert, nullptr);
  selector->StateConfiguration->Scripts = {"PaymentOrientationSelector"};
  const auto processing =
      State(StateLayers::Alert, ProcessingDesign("Regular.PaymentProcessingRegularProperties"));
  const auto complete = State(StateLayers::Alert, CompleteDesign("Regular.PaymentCompleteRegularProperties"));
  const auto wheel = State(StateLayers::Message, WheelDesign());
  const auto turning =
      State(StateLayers::Alert, ProcessingDesign("Upsale.PaymentProcessingUpsaleProperties"));
  const auto won = State(StateLayers::Alert, CompleteDesign("Upsale.PaymentCompleteUpsaleProperties"));
  Way<Norvik::ShopPresenter>(shop, "PurchaseProduct", selector);
  Way<Norvik::ShopPresenter>(shop, "Closed", lobby);
  // The selector is passed twice in one purchase: with a product it leads to processing, and after
  // the payment, with a transaction, to the complete popup.
  Way<PaymentOrientationSelector>(selector, "LandscapeWithStoreProduct", processing);
  Way<PaymentOrientationSelector>(selector, "LandscapeWithPaymentTransaction", complete);
  Way<PaymentProcessingRegularPresenter>(processing, "Success", selector);
  Way<PaymentCompleteRegularPresenter>(complete, "CompletedWithUpsale", wheel);
  Way<UpsalePresenter>(wheel, "PurchaseUpsale", turning);
  Way<UpsalePresenter>(wheel, "Completed", won);
  Way<PaymentProcessingUpsalePresenter>(turning, "Success", wheel);
  // A payment that fails leads to the same wheel as one that succeeds, so the player can spin
  // again.
  Way<PaymentProcessingUpsalePresenter>(turning, "Cancelled", wheel);
  Way<PaymentCompleteUpsalePresenter>(won, "Completed", shop);

  const auto coins = TestProduct::Make("coins_small", 1.99f, 100'000);
  coins->Upsale = TestProduct::Make("wheel_small", .99f, 50'000);
  till->Products = {coins};
  // The pairs are id and factor. Id 2 multiplies by 5, which makes 250,000 of the wheel's 50,000
  // coins.
  till->SetMultipliers({{1, 2}, {2, 5}});
  Start(shop);

  Tap(On<ShopView>()->Find("Container")->Children().at(0), "Button");
  Pay({}, 100'000);
  EXPECT_EQ(till->Bought, "coins_small");
  EXPECT_EQ(TextOf(On<PaymentCompleteRegularView>(), "CoinsPurchasedAmount"), "100,000 bought");
  Tap(On<PaymentCompleteRegularView>(), "Button");

  Tap(On<UpsaleView>(), "SpinButton");
  // Without this frame the failure would go to the promise of the coins, which is settled already.
  Lumen::World::Step(.1);
  till->Payment->ReportFail(MakeFailure<Exception>("The player has changed her mind"));
  Tap(On<UpsaleView>(), "SpinButton");
  Pay("2", 250'000);
  EXPECT_EQ(till->Bought, "wheel_small");
  // 60 steps of .25 are 15 seconds, time for the wheel to stop and the amount to count up.
  for (int i = 0; i < 60; ++i) Lumen::World::Step(.25);
  EXPECT_EQ(TextOf(On<UpsaleView>(), "PostPurchase/FinalCoinsValue"), "250,000");
  // The button that started the wheel now collects the win.
  Tap(On<UpsaleView>(), "SpinButton");
  Tap(On<PaymentCompleteUpsaleView>(), "Button");

  EXPECT_FALSE(Lumen::World::Find<UpsaleView>());
  const auto application = models->Get<IApplicationModel>();
  // The shop has lain below all the while, so restarts are still held back. They are allowed again
  // once closing has disposed of its presenter.
  EXPECT_FALSE(application->IsRestartEnabled());
  Tap(On<ShopView>(), "CloseButton");
  EXPECT_FALSE(Lumen::World::Find<ShopView>());
  EXPECT_TRUE(application->IsRestartEnabled());
}

}  // namespace
}  // namespace Veltro
