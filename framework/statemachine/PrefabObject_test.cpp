/*
 * Makes rows from a small template and reads in a diary what their presenters were told, and in
 * which order. All presenters write to the same diary, so it is cleared before each part.
 */
#include "framework/statemachine/PrefabObject.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Classes.h"
#include "framework/mvp/ViewBehaviour.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> rowDiary;

class RowProperties : public PrefabBehaviour {};
class RowPresenter : public PresenterBehaviour {
 public:
  void Initialize() override { rowDiary.push_back(Name() + " initialised"); }
  void OnEnterState() override { rowDiary.push_back(Name() + " entered"); }
};
// Ties the two together: an object with RowProperties gets this view and a RowPresenter.
class RowView : public ViewBehaviour<RowPresenter, RowProperties> {};

DESCRIBE(RowProperties, (PrefabBehaviour), ())
DESCRIBE(RowPresenter, (PresenterBehaviour), ())
DESCRIBE(RowView, (RowView::Base), ())

TEST(PrefabObjectTest, RowsComeWithTheirPresentersAndViews) {
  rowDiary.clear();
  // The template names just the properties; views and presenters come with instantiation. Icon is
  // inactive and must be told all the same.
  const auto row = MakeRef<Lumen::Template>("Row.prefab", KeptJson::Parse(R"({"name": "Row",
    "components": [{"class": "RowProperties"}],
    "children": [{"name": "Icon", "active": false, "components": [{"class": "RowProperties"}]}]})"));
  const auto list = Lumen::Object::Make("List");

  const auto view = PrefabObject::Instantiate<RowView>(row, list);
  EXPECT_EQ(view->Owner().Parent(), list);
  EXPECT_TRUE(view->Presenter());
  // Row and icon are both initialised before either is entered.
  EXPECT_THAT(rowDiary, ElementsAre("Row(clone) initialised", "Icon initialised", "Row(clone) entered",
                                    "Icon entered"));

  rowDiary.clear();
  // With both flags off the view is there too, but its presenter has been told nothing.
  EXPECT_TRUE(PrefabObject::Instantiate(row, list, false, false, false)->Get<RowView>());
  EXPECT_THAT(rowDiary, IsEmpty());
}

}  // namespace
}  // namespace Veltro
