/*
 * Checks height and containers of a row together after its start and after each switch.
 */
#include "framework/ui/widgets/LayoutElementHeightToggle.h"

#include <gtest/gtest.h>

#include "lumen/scene/World.h"
#include "lumen/ui/LayoutElement.h"

namespace Veltro {
namespace {

TEST(LayoutElementHeightToggleTest, ASelectedRowIsHigherAndShowsItsDetails) {
  const auto row = Lumen::Object::Make("Row");
  const auto element = row->Add<Lumen::LayoutElement>();
  const auto toggle = row->Add<LayoutElementHeightToggle>();
  toggle->_selectedHeight = 300;
  toggle->_unselectedHeight = 80;
  toggle->_selectedContainer = Lumen::Object::Make("Details", row);
  toggle->_unselectedContainer = Lumen::Object::Make("Summary", row);
  // Reads the toggle's handles at each call, so one check serves both states.
  const auto expect = [&](bool selected) {
    EXPECT_EQ(element->PreferredHeight(), selected ? 300 : 80);
    EXPECT_EQ(toggle->_selectedContainer->Active(), selected);
    EXPECT_EQ(toggle->_unselectedContainer->Active(), !selected);
  };
  // Lets the component start, which applies the unselected default before anyone has called a
  // setter.
  Lumen::World::Step(0.02);
  expect(false);
  toggle->SetSelected();
  expect(true);
  toggle->SetUnselected();
  expect(false);
}

}  // namespace
}  // namespace Veltro
