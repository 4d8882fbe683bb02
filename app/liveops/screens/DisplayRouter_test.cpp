/*
 * The tests send items through the app's router and read where they went. Each trigger gets a
 * handler that writes the name of its road into the item's Diary, after whatever the router itself
 * did to the item. One string therefore shows the road, the steps before it and their order. Most
 * cases run a whole round through Route, while the last one adds its own roads and publishes
 * directly.
 */
#include "app/liveops/screens/DisplayRouter.h"

#include "app/liveops/screens/TestDisplays.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

class DisplayRouterTest : public testing::Test {
 protected:
  DisplayRouterTest() {
    Lead(router->AllocatedItemTrigger, "games");
    Lead(router->CoinsTrigger, "coins");
    Lead(router->MultipleChoiceTrigger, "choice");
    Lead(router->CatalogTrigger, "catalogue");
    Lead(router->FormTrigger, "form");
    Lead(router->ImageTrigger, "image");
    Lead(router->InterstitialTrigger, "advert");
    Lead(router->NoneTrigger, "none");
  }

  // The name is captured by value because the handler runs long after Lead has returned. The cast
  // expects a TestDisplayItem, which is what these tests publish.
  void Lead(Trigger<Ref<ILiveOpsItem>>& trigger, std::string road) {
    trigger.Add([road](const Ref<ILiveOpsItem>& item) {
      dynamic_pointer_cast<TestDisplayItem>(item)->Diary += "to " + road;
    });
  }
  std::string Route(const Ref<ILiveOpsDisplayAction>& action) {
    const auto item = MakeRef<TestDisplayItem>(action);
    router->SetPayload(item);
    router->OnStartState();
    // Dispose empties the roads, so the next call on the same router builds them again from
    // nothing.
    router->Dispose();
    return item->Diary;
  }

  const Lumen::Handle<PlwLiveOpsDisplayRouterPresenter> router =
      Lumen::Object::Make("Router")->Add<PlwLiveOpsDisplayRouterPresenter>();
};

TEST_F(DisplayRouterTest, AnItemLeavesTheQueueAndThenGoesToTheScreenOfItsKind) {
  const auto image = TestPicture();
  // The gifts carry the same picture as the plain image further down and must still reach their
  // own roads.
  EXPECT_EQ(Route(MakeRef<LiveOpsAllocatedItemDisplayAction>(image, true, true, EmptyList())),
            "triggered to games");
  EXPECT_EQ(Route(MakeRef<LiveOpsCoinsDisplayAction>(image, true, true, 500)), "triggered to coins");
  EXPECT_EQ(Route(MakeRef<LiveOpsMultipleChoiceDisplayAction>(image, true, true)), "triggered to choice");
  EXPECT_EQ(Route(MakeRef<LiveOpsCatalogDisplayAction>(image, true, true, EmptyList())),
            "triggered to catalogue");
  EXPECT_EQ(Route(MakeRef<LiveOpsFormDisplayAction>(image, true, true, 0, FormType::Email, "email")),
            "triggered to form");
  EXPECT_EQ(Route(MakeRef<LiveOpsImageDisplayAction>(image, true, true)), "triggered to image");
  EXPECT_EQ(Route(MakeRef<LiveOpsInterstitialDisplayAction>()), "triggered to advert");
  // This action has a road of its own, so the item is not closed on the way, unlike those in the
  // next test.
  EXPECT_EQ(Route(MakeRef<LiveOpsNoneDisplayAction>()), "triggered to none");
}

TEST_F(DisplayRouterTest, WhatNoScreenCanShowIsClosed) {
  // A web view has no road and a null action fits none. Both are closed before NoneTrigger fires,
  // so "closed" stands before "to none".
  EXPECT_EQ(Route(MakeRef<LiveOpsWebViewDisplayAction>("u", 1.f, nullptr)), "triggered closed to none");
  EXPECT_EQ(Route(nullptr), "triggered closed to none");
}

TEST_F(DisplayRouterTest, ASecondRoadForTheSameKindCountsInTheFirstOnesPlace) {
  router->Subscribe<ILiveOpsCatalogDisplayAction>(router->CatalogTrigger);
  router->Subscribe<ILiveOpsImageDisplayAction>(router->ImageTrigger);
  // This takes over the first road, which now leads to the form. Had it been added at the end, the
  // first one would still be found and the diary would say "to catalogue".
  router->Subscribe<ILiveOpsCatalogDisplayAction>(router->FormTrigger);
  const auto item =
      MakeRef<TestDisplayItem>(MakeRef<LiveOpsCatalogDisplayAction>(nullptr, true, true, EmptyList()));
  // Publish is called without OnStartState, so the router holds just the roads added above and the
  // diary has no "triggered".
  router->Publish(item);
  EXPECT_EQ(item->Diary, "to form");
}

}  // namespace
}  // namespace Veltro
