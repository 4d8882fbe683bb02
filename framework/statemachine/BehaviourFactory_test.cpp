/*
 * Checks which presenter and view the factory picks for a property holder and what it then adds to
 * the objects. The small class families below are entered in the class registry, from which the
 * factory's constructor learns them. The tests then compare the components found on the objects,
 * or the definitions that the factory returns, with the expected ones.
 */
#include "framework/statemachine/BehaviourFactory.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Classes.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/scene/Transform.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// No view names BarnProperties. Since holders are looked up by their exact class, a barn gets
// nothing, although it derives from a holder that has a view.
class HouseProperties : public PrefabBehaviour {};
class BarnProperties : public HouseProperties {};
class TreeProperties : public PrefabBehaviour {};

class HousePresenter : public PresenterBehaviour {};
class VillaPresenter : public HousePresenter {};
class CastlePresenter : public VillaPresenter {};

// Three views compete for HouseProperties. By name, ColdHouseView comes first, then its base
// HouseView replaces it, and the unrelated VillaView doesn't. The presenter is overwritten by each
// view in turn, so VillaPresenter remains.
class HouseView : public ViewBehaviour<HousePresenter, HouseProperties> {};
class ColdHouseView : public HouseView {};  // the first by name
class VillaView : public ViewBehaviour<VillaPresenter, HouseProperties> {};

// A view without a presenter: its holder is to get a view alone.
class TreeView : public ViewBehaviour<> {
 public:
  using PrefabType = TreeProperties;
};

DESCRIBE(HouseProperties, (PrefabBehaviour), ())
DESCRIBE(BarnProperties, (HouseProperties), ())
DESCRIBE(TreeProperties, (PrefabBehaviour), ())
DESCRIBE(HousePresenter, (PresenterBehaviour), ())
DESCRIBE(VillaPresenter, (HousePresenter), ())
DESCRIBE(CastlePresenter, (VillaPresenter), ())
DESCRIBE(HouseView, (HouseView::Base), ())
DESCRIBE(ColdHouseView, (HouseView), ())
DESCRIBE(VillaView, (VillaView::Base), ())
DESCRIBE(TreeView, (ViewBehaviour<>), ())

// What is on the objects now, in the order of adding.
std::vector<std::string> ClassesBelow(const Lumen::Handle<Lumen::Object>& object) {
  std::vector<std::string> names;
  for (const auto& component : object->GetAllBelow<Lumen::Component>(Lumen::Object::Search::All)) {
    // The transform belongs to the object itself and would only clutter the expected lists.
    if (component != &component->Owner().Transform()) names.push_back(TypeName(typeid(*component)));
  }
  return names;
}

TEST(BehaviourFactoryTest, EveryHolderGetsThePresenterAndTheViewOfItsOwnClass) {
  const auto village = Lumen::Object::Make("Village");
  village->Add<HouseProperties>();
  village->Add<BarnProperties>();
  const auto garden = Lumen::Object::Make("Garden", village);
  garden->Add<TreeProperties>();
  // An inactive object must be equipped as well, which is why the factory searches with
  // Search::All.
  garden->SetActive(false);

  BehaviourFactory factory;
  factory.AddBehaviours(village);
  EXPECT_THAT(ClassesBelow(village), ElementsAre("HouseProperties", "BarnProperties", "VillaPresenter",
                                                 "HouseView", "TreeProperties", "TreeView"));
}

TEST(BehaviourFactoryTest, ATemplateMayBringAPresenterOfItsOwn) {
  const auto house = Lumen::Object::Make("House");
  house->Add<HouseProperties>();
  // CastlePresenter derives from the chosen VillaPresenter, so the factory counts the place as
  // taken and adds just the view.
  house->Add<CastlePresenter>();
  BehaviourFactory().AddBehaviours(house);
  EXPECT_THAT(ClassesBelow(house), ElementsAre("HouseProperties", "CastlePresenter", "HouseView"));
}

TEST(BehaviourFactoryTest, ItCanForgetAndLearnAnew) {
  BehaviourFactory factory;
  factory.Dispose();
  EXPECT_EQ(factory.TryGetViewDefinition(typeid(HouseProperties)), nullptr);
  factory.Initialize();
  // A second pass over the same classes must change nothing: HouseView isn't displaced by
  // ColdHouseView, which derives from it, and the last presenter is the same again.
  factory.Initialize();
  EXPECT_EQ(factory.TryGetViewDefinition(typeid(HouseProperties)), Classes::Find("HouseView"));
  EXPECT_EQ(factory.TryGetPresenterDefinition(typeid(HouseProperties)), Classes::Find("VillaPresenter"));
  EXPECT_EQ(factory.TryGetPresenterDefinition(typeid(TreeProperties)), nullptr);
}

}  // namespace
}  // namespace Veltro
