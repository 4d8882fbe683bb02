/*
 * Checks that one of three tabs is shown at a time, and how the different overloads refuse a wrong
 * choice. The fixture builds the tabs, and Shown reads their active states in order.
 */
#include "framework/ui/widgets/ActiveViewSelector.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <stdexcept>

#include "lumen/scene/World.h"
#include "lumen/ui/Image.h"

namespace Veltro {
namespace {

class ActiveViewSelectorTest : public testing::Test {
 protected:
  ActiveViewSelectorTest() {
    // The selector is added before its tabs but reads the list of children in WhenCreated. That
    // call has to wait until the making ends with this constructor, or the list would be empty.
    Lumen::Making making;
    Lumen::Object& owner = making.Add("Tabs");
    selector = owner.Add<ActiveViewSelector>();
    for (auto& tab : tabs) tab = &making.Add("Tab", &owner);
    tabs[2]->Add<Lumen::Image>();
  }

  std::vector<bool> Shown() const {
    std::vector<bool> shown;
    for (const auto& tab : tabs) shown.push_back(tab->Active());
    return shown;
  }

  Lumen::Handle<ActiveViewSelector> selector;
  std::array<Lumen::Handle<Lumen::Object>, 3> tabs;
};

using testing::ElementsAre;

TEST_F(ActiveViewSelectorTest, ShowsOneChildAndRefusesWhatIsNone) {
  Lumen::World::Step(0.02);
  EXPECT_THAT(Shown(), ElementsAre(true, false, false));

  EXPECT_EQ(selector->SelectViewGameObject(3), nullptr);
  EXPECT_EQ(selector->SelectViewGameObject(-1), nullptr);
  EXPECT_THROW(selector->SelectViewGameObject(&selector->Owner()), std::out_of_range);
  // The typed overload looks the index up with a range check before it selects, so it throws where
  // the plain one returns null.
  EXPECT_THROW(selector->SelectViewGameObject<Lumen::Image>(3), std::out_of_range);
  EXPECT_THAT(Shown(), ElementsAre(true, false, false));

  EXPECT_EQ(selector->SelectViewGameObject<Lumen::Image>(tabs[2]), tabs[2]->Get<Lumen::Image>());
  EXPECT_THAT(Shown(), ElementsAre(false, false, true));
  // Tab 1 has no image. It is selected first and only then asked for the component, so the
  // exception leaves it shown.
  EXPECT_THROW(selector->SelectViewGameObject<Lumen::Image>(1), NullReferenceException);
  EXPECT_EQ(selector->CurrentActiveGameObject(), tabs[1]);
  EXPECT_THAT(Shown(), ElementsAre(false, true, false));
}

TEST_F(ActiveViewSelectorTest, AViewMayChooseBeforeTheFirstFrame) {
  // No step has run yet, so WhenStarted comes later and must repeat this choice rather than show
  // the first tab.
  selector->SelectViewGameObject(1);
  Lumen::World::Step(0.02);
  EXPECT_THAT(Shown(), ElementsAre(false, true, false));
}

}  // namespace
}  // namespace Veltro
