/*
 * Moves a button out of a panel into a much smaller object and checks its parent, its size and the
 * sorting of its canvas.
 */
#include "framework/ui/widgets/ChangeParentOfObject.h"

#include <gtest/gtest.h>

#include "lumen/scene/Object.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

TEST(ChangeParentOfObjectTest, TheObjectKeepsItsSizeAndGetsItsPlaceAmongTheCanvases) {
  const auto screen = Lumen::Object::Make("Screen");
  screen->Add<Lumen::Canvas>();
  const auto panel = Lumen::Object::Make("Panel", screen);
  panel->Rectangle().SetSize({600, 400});
  // Neither the header nor the button gets a size of its own; both fill the panel, so the button
  // measures 600 by 400. If it still stretched after the move, it would follow the 100 by 100 of
  // its new parent.
  const auto button = Lumen::Object::Make("Close", Lumen::Object::Make("Header", panel));
  const auto canvas = button->Add<Lumen::Canvas>();
  const auto front = Lumen::Object::Make("Front", screen);
  front->Rectangle().SetSize({100, 100});

  const auto change = panel->Add<ChangeParentOfObject>();
  change->_mainParentTransform = &panel->Rectangle();
  change->_objectName = "Header/Close";
  change->_newParentTransform = &front->Rectangle();
  change->_changeSortingLayer = true;
  change->_newSortingLayer = "Popups";
  change->_newSortingOrder = 7;
  change->ChangeParent();
  EXPECT_EQ(button->Parent(), front);
  EXPECT_EQ(button->Rectangle().Rect().Size(), Lumen::Vector2(600, 400));
  EXPECT_EQ(canvas->SortingLayer, "Popups");
  EXPECT_EQ(canvas->Order, 7);
}

}  // namespace
}  // namespace Veltro
