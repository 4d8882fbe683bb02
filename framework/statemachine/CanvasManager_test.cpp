/*
 * Tests the canvas with a provider that delivers when the test says so, which lets a test look at
 * the time between order and arrival. Instances carry a property holder, so that the real
 * behaviour factory equips them with an actor and a view. The actors write their farewells into a
 * shared diary, and the log shows which failures were caught.
 */
#include "framework/statemachine/CanvasManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Classes.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/IAssetsProvider.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Shared by all actors, so it shows the order across objects. The fixture clears it before each
// test.
std::vector<std::string> diary;

class Actor : public PresenterBehaviour {
 public:
  void OnExitState() override {
    // Written before the throw, so the diary shows the attempt as well. The name is that of the
    // object, which is why a script on a layer appears as "Layer".
    diary.push_back(Name() + " exits");
    if (Name() == "Clumsy") throw Exception("Stumbled");
  }
  void Dispose() override { diary.push_back(Name() + " is disposed of"); }
};
class Singer : public Actor {};
class StageProperties : public PrefabBehaviour {};
// Ties the holder to both behaviours: an object with StageProperties gets an Actor and a
// StageView.
class StageView : public ViewBehaviour<Actor, StageProperties> {};

DESCRIBE(Actor, (PresenterBehaviour), ())
DESCRIBE(Singer, (Actor), ())
DESCRIBE(StageProperties, (PrefabBehaviour), ())
DESCRIBE(StageView, (StageView::Base), ())

// Makes instances when the test says so.
class Workshop : public IAssetsProvider {
 public:
  using Instance = Lumen::Handle<Lumen::Object>;

  Ref<Promise<Instance>> GetAssetInstanceAsync(const AssetReference& reference,
                                               const Instance& parent) override {
    // The promise stays open until Deliver, or the test itself, dispatches it.
    orders.push_back({reference.AssetPath, parent, MakeRef<Promise<Instance>>()});
    return orders.back().promise;
  }

  Instance Deliver() {
    // Oldest order first. It is copied and taken off the list before the dispatch, since erasing
    // would invalidate a reference and a listener may place new orders.
    const Order order = orders.front();
    orders.erase(orders.begin());
    const Instance instance = Lumen::Object::Make(order.name, order.parent);
    // Must be there before the dispatch, in which the canvas looks for holders to equip.
    instance->Add<StageProperties>();
    order.promise->Dispatch(instance);
    // May be empty by now, if the canvas has destroyed the instance during the dispatch.
    return instance;
  }

  struct Order {
    std::string name;
    Instance parent;
    Ref<Promise<Instance>> promise;
  };
  std::vector<Order> orders;
};

class CanvasManagerTest : public testing::Test, public Tracked {
 protected:
  // Leaves Initialize to the tests, so that they can first change the objects from which the
  // layers are made.
  CanvasManagerTest() {
    diary.clear();
    for (auto* object : {&canvas->Screen, &canvas->Popup, &canvas->Message, &canvas->Alert}) {
      *object = Lumen::Object::Make("Layer", &canvas->Owner());
    }
    canvas->SetAssetsProvider(workshop);
  }

  Lumen::Handle<Lumen::Object> Create(StateLayers layer, const std::string& name) {
    canvas->CreateAssetInstance(static_cast<int>(layer), {"", "", name});
    return workshop->Deliver();
  }

  static std::vector<std::string> Names(const std::vector<Lumen::Handle<Lumen::Object>>& objects) {
    std::vector<std::string> names;
    for (const auto& object : objects) names.push_back(object->Name());
    return names;
  }

  Lumen::Handle<CanvasManager> canvas = Lumen::Object::Make("Canvas")->Add<CanvasManager>();
  Ref<Workshop> workshop = MakeRef<Workshop>();
  Lumen::TestLog log;
};

TEST_F(CanvasManagerTest, ATemplateIsEquippedAndRegisteredBeforeOthersHearOfIt) {
  canvas->Initialize();
  const AssetReference hall{"", "", "Hall"};
  bool heard = false;
  // Attached to the promise that CreateAssetInstance returns, so it runs after the instance has
  // been registered.
  canvas->CreateAssetInstance(1, hall)->Then([&](const Lumen::Handle<Lumen::Object>& instance) {
    heard = true;
    EXPECT_TRUE(instance->Get<StageView>()->Presenter());
    EXPECT_EQ(canvas->GetAssetInstance(1, hall), instance);
  });
  EXPECT_FALSE(canvas->HasInstance(1, hall));
  const auto instance = workshop->Deliver();
  EXPECT_TRUE(heard);
  EXPECT_EQ(instance->Parent(), canvas->Popup);
  EXPECT_FALSE(canvas->HasInstance(0, hall));
  // The path is the same but the second part differs, which makes it another reference.
  EXPECT_FALSE(canvas->HasInstance(1, {"", "large", "Hall"}));

  canvas->RemoveInstanceFromAllLayers(instance);
  // Removed from the layer but not destroyed.
  EXPECT_TRUE(instance);
  EXPECT_THROW(canvas->GetAssetInstance(1, hall), KeyNotFoundException);
}

TEST_F(CanvasManagerTest, LayersAreListedInOrderAndStackedAsTheStateWants) {
  canvas->Initialize();
  for (const char* name : {"Sky", "Sea", "Beach"}) Create(StateLayers::Screen, name);
  // The shark is made before the ice cream, yet listed after it: layers come first, and the order
  // of adding counts only within one.
  Create(StateLayers::Alert, "Shark");
  Create(StateLayers::Popup, "Ice cream");
  EXPECT_THAT(Names(canvas->GetInstancesByLayer(0)), ElementsAre("Sky", "Sea", "Beach"));
  EXPECT_THAT(Names(canvas->GetInstancesByLayerIncludingAbove(0)),
              ElementsAre("Sky", "Sea", "Beach", "Ice cream", "Shark"));
  EXPECT_THAT(canvas->GetAssetsByLayerIncludingAbove(1),
              ElementsAre(AssetReference{"", "", "Ice cream"}, AssetReference{"", "", "Shark"}));

  // From Sky, Sea, Beach, first Beach goes to the top, then Sky. Sea isn't named and ends up
  // lowest.
  canvas->SortInstancesOnLayer(0, {{"", "", "Beach"}, {"", "", "Sky"}});
  EXPECT_THAT(Names(canvas->Screen->Children()), ElementsAre("Sea", "Beach", "Sky"));
  // The shark exists, but on another layer, and the search stays within the given one.
  EXPECT_THROW(canvas->SortInstancesOnLayer(0, {{"", "", "Shark"}}), KeyNotFoundException);
}

TEST_F(CanvasManagerTest, AnObjectThatIsLeftOutIsNoLayer) {
  canvas->Popup = nullptr;
  // Even with an object of its own, Overlay makes no layer. That leaves Screen as 0, Message as 1
  // and Alert as 2, so 3 is the first number too many.
  canvas->Overlay = canvas->Screen;
  canvas->Initialize();
  canvas->CreateAssetInstance(1, {"", "", "News"});
  EXPECT_EQ(workshop->Deliver()->Parent(), canvas->Message);
  for (const int missing : {-1, 3, 4}) {
    EXPECT_THROW(canvas->HasInstance(missing, {}), ArgumentException);
    EXPECT_THROW(canvas->CreateAssetInstance(missing, {}), ArgumentException);
    EXPECT_THROW(canvas->CreateScripts(missing, {}), ArgumentException);
    // Lists that include the layers above are empty for such a number and don't throw.
    EXPECT_THAT(canvas->GetInstancesByLayerIncludingAbove(missing), IsEmpty());
  }
}

TEST_F(CanvasManagerTest, WhatCannotBeEquippedIsLoggedAndTakenOffTheScreen) {
  canvas->Initialize();
  const auto first = Create(StateLayers::Screen, "Hall");
  // The second Hall is delivered and equipped, then refused as a duplicate and destroyed, so its
  // handle is empty.
  EXPECT_FALSE(Create(StateLayers::Screen, "Hall"));
  EXPECT_THAT(canvas->GetInstancesByLayer(0), ElementsAre(first));
  EXPECT_THAT(log, ElementsAre(HasSubstr("Hall is on this layer already")));

  canvas->CreateAssetInstance(0, {"", "", "Nowhere"});
  // A provider that finds nothing delivers none. Equipping that fails, which adds the second entry
  // to the log.
  workshop->orders.front().promise->Dispatch(nullptr);
  EXPECT_FALSE(canvas->HasInstance(0, {"", "", "Nowhere"}));
  EXPECT_EQ(log.size(), 2u);
}

TEST_F(CanvasManagerTest, ScriptsOfThisLayerAndThoseAboveStayWhenTheNextStateNamesThem) {
  canvas->Initialize();
  // Lies below the layer that changes, so it must appear in none of the groups.
  const Lumen::Handle<IStateComponent> below = canvas->Screen->Add<Singer>();
  const Lumen::Handle<IStateComponent> actor = canvas->Popup->Add<Actor>();
  const Lumen::Handle<IStateComponent> singer = canvas->Alert->Add<Singer>();

  // The actor isn't wanted and goes to Destroy. The singer on Alert uses up the first "Singer" and
  // stays. StageView and the second "Singer" are left over and are added to Popup, the layer asked
  // for, so they are in both Initialize and Enter.
  const auto scripts = canvas->CreateScripts(1, {"Singer", "StageView", "Singer"});
  EXPECT_THAT(scripts.Exit, ElementsAre(actor, singer));
  EXPECT_THAT(scripts.Destroy, ElementsAre(actor));
  const Lumen::Handle<IStateComponent> view = canvas->Popup->Get<StageView>();
  const Lumen::Handle<IStateComponent> second = canvas->Popup->Get<Singer>();
  EXPECT_THAT(scripts.Initialize, ElementsAre(view, second));
  EXPECT_THAT(scripts.Enter, ElementsAre(singer, view, second));
  // Being listed for destruction hasn't destroyed the actor yet.
  EXPECT_TRUE(below && actor);

  EXPECT_THROW(canvas->CreateScripts(1, {"Dancer"}), KeyNotFoundException);
}

TEST_F(CanvasManagerTest, AResetTakesLeaveOfEverythingEvenIfSomebodyStumbles) {
  canvas->Initialize();
  const auto clumsy = Create(StateLayers::Screen, "Clumsy");
  const auto careful = Create(StateLayers::Popup, "Careful");
  // Inactive instances must get their farewells, too.
  careful->SetActive(false);
  const auto script = canvas->Screen->Add<Singer>();
  // Ordered before the reset and delivered after it.
  canvas->CreateAssetInstance(0, {"", "", "Late"});

  canvas->Reset();
  // Instances exit by layer, then the scripts. The singer on Screen exits but isn't disposed of,
  // because scripts outlive a reset. Clumsy's exception stops nobody after it.
  EXPECT_THAT(diary, ElementsAre("Clumsy exits", "Careful exits", "Layer exits", "Clumsy is disposed of",
                                 "Careful is disposed of"));
  EXPECT_THAT(log, ElementsAre(HasSubstr("Stumbled")));
  EXPECT_FALSE(clumsy || careful);
  EXPECT_TRUE(script);

  // The order was placed at a count of 0 resets and arrives at 1, so the canvas destroys the
  // instance and doesn't register it.
  workshop->Deliver();
  EXPECT_THAT(canvas->GetInstancesByLayerIncludingAbove(0), IsEmpty());
}

}  // namespace
}  // namespace Veltro
