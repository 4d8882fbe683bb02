/*
 * Puts one item at a time before a router and checks where OnStartState sends it. The router's
 * triggers show which road was taken, and the end location model in the same scene shows whether a
 * destination was kept. TestLiveOpsItem supplies target, state and destination from plain fields,
 * so a case is set up without a campaign. Listeners are added before SetPayload and OnStartState,
 * because the expectations are read right after that call.
 */
#include <gmock/gmock.h>

#include <map>

#include "app/liveops/LiveOpsEndLocationModel.h"
#include "app/liveops/PlwLiveOpsTargetRouterPresenter.h"
#include "app/liveops/TestLiveOpsItem.h"
#include "app/liveops/models/CrmFactories.h"
#include "contracts/registry/Registry.h"
#include "contracts/store/Product.h"
#include "framework/mvp/ModelLocator.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

class RouterModels final : public ModelLocator {
  void CreateModels() override { AddModel<LiveOpsEndLocationModel>(); }
};

// Pays for an advert, so that two roads serve it.
struct AdvertAndCoins : LiveOpsCoinsTargetAction, LiveOpsDisplayAdTargetAction {
  // Both bases are built, so the object answers to the coins road and to the advert road alike.
  AdvertAndCoins() : LiveOpsCoinsTargetAction(500), LiveOpsDisplayAdTargetAction("Lobby") {}
};

TEST(LiveOpsTargetRouterPresenterTest, TheFirstRoadCountsIfThePlayerHasDoneWhatItAsksFor) {
  using enum LiveOpsItemState;
  struct Case {
    Ref<ILiveOpsTargetAction> target;
    LiveOpsItemState state;
    std::string road;
  };
  // A road needs both its kind of target and its state. Coins count when the item is Clicked, but
  // the same target ends on "closed" when the item is Closed, while the target without an action
  // takes its road even then. A target without a road and a null target also end on "closed". The
  // double target must take the advert road, which is subscribed before the coins.
  for (const auto& [target, state, road] : std::vector<Case>{
           {MakeRef<LiveOpsCoinsTargetAction>(500), Clicked, "coins"},
           {MakeRef<LiveOpsCoinsTargetAction>(500), Closed, "closed"},
           {MakeRef<LiveOpsNoneTargetAction>(), Closed, "none"},
           {MakeRef<LiveOpsAppSettingsTargetAction>(), Clicked, "closed"},
           {MakeRef<LiveOpsGameUiTargetAction>(CrmUiElementType::Missions, ""), Clicked, "game UI"},
           {Ref<LiveOpsCoinsTargetAction>(MakeRef<AdvertAndCoins>()), Clicked, "advert"},
           {nullptr, Clicked, "closed"},
       }) {
    // Each case gets its own scene and models, so an end location kept by one case can't satisfy
    // the next.
    const auto scene = Lumen::Object::Make("Models");
    const auto models = scene->Add<RouterModels>();
    const auto item = MakeRef<TestLiveOpsItem>();
    item->Target = target;
    item->CurrentState = state;
    item->Destination = MakeRef<LiveOpsCategoryEndLocation>(GameCategory::Jackpots);

    const auto router = scene->Add<PlwLiveOpsTargetRouterPresenter>();
    std::string taken;
    const auto leads = [&](auto& trigger, const char* name) {
      // The name is copied because the parameter is gone once leads returns, while the other
      // captures live until the end of the case. Names are appended, so a router that fired two
      // triggers would give "coinsclosed" and fail.
      trigger.Add([&, name](const Ref<ILiveOpsItem>& handedOver) {
        EXPECT_EQ(handedOver, item);
        taken += name;
      });
    };
    leads(router->CoinsTrigger, "coins");
    leads(router->NoneTrigger, "none");
    leads(router->ClosedTrigger, "closed");
    leads(router->GameUITrigger, "game UI");
    leads(router->DisplayAdTrigger, "advert");
    router->SetPayload(item);
    router->OnStartState();
    EXPECT_EQ(taken, road);

    const auto next = models->Get<ILiveOpsEndLocationModel>()->EndLocation();
    EXPECT_EQ(static_cast<bool>(next), road != "closed") << road;
    // Whatever the model holds must be another object than the item's own destination. On the
    // closed road this compares null with the destination, so it holds there too.
    EXPECT_NE(next, item->Destination) << road;
    scene->Destroy();
  }
}

TEST(LiveOpsTargetRouterPresenterTest, SomeTargetsOfCampaignsAreOverWithTheClick) {
  // Keyed by the dynamic type of the created target. Names that lead to the same record share an
  // entry, and the last of them stays.
  std::map<std::type_index, Ref<ICrmTarget>> examples;
  for (const char* type :
       {"blank",     "game",           "game_category",   "multiple",         "url",
        "coin_shop", "product",        "product_catalog", "facebook_connect", "user_provided_detail",
        "coins",     "loyalty_points", "allocated_item",  "collectables_box", "liveops_collectible",
        "game_ui",   "display_ad",     "app_settings",    "idfa_permission",  "quodri"}) {
    const auto example = CrmTargetFactory::Create(
        *KeptJson::Parse(Format(R"({"type":"{0}","points":50,"item_info":{} })", type)));
    examples[typeid(*example)] = example;
  }
  std::vector<Text> closed;
  for (const CrmTargetKind& kind : CrmTargetKinds()) {
    // Works both ways: an offered kind without an example fails, and so does an example for a kind
    // that isn't offered. After it, the lookup below finds an existing entry and adds none.
    ASSERT_EQ(kind.IsOffered, examples.contains(kind.Record)) << kind.Record.name();
    if (!kind.IsOffered) continue;
    const auto example = examples[kind.Record];
    const auto item = MakeRef<TestLiveOpsItem>();
    item->Target = kind.Action(*example, {});
    item->CurrentState = LiveOpsItemState::Clicked;
    const auto router = Lumen::Object::Make("Router")->Add<PlwLiveOpsTargetRouterPresenter>();
    // The captured example belongs to this turn of the loop, which is enough because the trigger
    // fires within OnStartState below.
    router->ClosedTrigger.Add([&](const auto&) { closed.push_back(example->RawType); });
    router->SetPayload(item);
    router->OnStartState();
  }
  // The order follows CrmTargetKinds and doesn't matter here. A kind that gains or loses a road
  // changes this list.
  EXPECT_THAT(closed, testing::UnorderedElementsAre("collectables_box", "liveops_collectible", "app_settings",
                                                    "idfa_permission", "quodri"));
}

TEST(LiveOpsTargetRouterPresenterTest, OnlyAChosenProductWaitsForTheShop) {
  const auto scene = Lumen::Object::Make("Models");
  const auto models = scene->Add<RouterModels>();
  // The destination starts without a product. The item keeps this same object, so setting Product
  // later also changes what the router sees.
  const auto shop = MakeRef<LiveOpsProductEndLocation>(nullptr, nullptr, "offer");
  const auto item = MakeRef<TestLiveOpsItem>();
  item->Target = MakeRef<LiveOpsShopTargetAction>();
  item->CurrentState = LiveOpsItemState::Clicked;
  item->Destination = shop;
  const auto router = scene->Add<PlwLiveOpsTargetRouterPresenter>();
  router->SetPayload(item);
  router->OnStartState();
  EXPECT_FALSE(models->Get<ILiveOpsEndLocationModel>()->HasEndLocation());
  shop->Product = MakeRef<IProduct>();
  // The same router runs again with the same payload. Only the product has changed, so it alone
  // accounts for the end location that is there now.
  router->OnStartState();
  EXPECT_TRUE(models->Get<ILiveOpsEndLocationModel>()->HasEndLocation());
}

}  // namespace
}  // namespace Veltro
