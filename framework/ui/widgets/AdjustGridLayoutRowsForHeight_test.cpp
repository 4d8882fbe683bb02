/*
 * Runs the component against three viewport heights and compares the rows that remain.
 */
#include "framework/ui/widgets/AdjustGridLayoutRowsForHeight.h"

#include <gtest/gtest.h>

#include "lumen/scene/World.h"
#include "lumen/ui/GridLayout.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

TEST(AdjustGridLayoutRowsForHeightTest, KeepsAsManyRowsAsFitAndOneAtLeast) {
  struct Case {
    float Height;
    int Rows;
  };
  // Three rows need 3 * 100 + 2 * 10 = 320, which just fits. At 300 two remain, which need 210. At
  // 50 not even one fits, but it stays.
  for (const auto& [height, rows] : {Case{320, 3}, Case{300, 2}, Case{50, 1}}) {
    const auto viewport = Lumen::Object::Make("Viewport");
    viewport->Rectangle().SetSize({500, height});
    const auto object = Lumen::Object::Make("Grid", viewport);
    const auto grid = object->Add<Lumen::GridLayout>();
    grid->SetRows(3);
    grid->SetCellSize({50, 100});
    grid->SetSpacing({20, 10});
    // Must be set before the step, in which WhenStarted reads it.
    object->Add<AdjustGridLayoutRowsForHeight>()->_viewport = &viewport->Rectangle();
    Lumen::World::Step(0.02);
    EXPECT_EQ(grid->Rows(), rows);
  }
}

}  // namespace
}  // namespace Veltro
