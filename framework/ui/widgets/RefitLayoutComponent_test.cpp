/*
 * Changes the height after asking for a refit, to show that the later height counts.
 */
#include "framework/ui/widgets/RefitLayoutComponent.h"

#include <gtest/gtest.h>

#include "lumen/scene/World.h"
#include "lumen/ui/LayoutElement.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

TEST(RefitLayoutComponentTest, TheElementGetsTheHeightOfTheNextFrame) {
  const auto text = Lumen::Object::Make("Text");
  const auto row = Lumen::Object::Make("Row")->Add<Lumen::LayoutElement>();
  const auto refit = text->Add<RefitLayoutComponent>();
  refit->LayoutElement = row;
  const auto heightAfter = [&](float height) {
    refit->Refit();
    text->Rectangle().SetSize({100, height});
    Lumen::World::Step(0.02);
    return row->MinimumHeight();
  };
  EXPECT_EQ(heightAfter(70), 70);
  // While it is disabled, a refit does nothing and the row keeps 70.
  refit->SetEnabled(false);
  EXPECT_EQ(heightAfter(90), 70);
  // Enabling asks for a refit by itself, which picks up the 90 from before.
  refit->SetEnabled(true);
  Lumen::World::Step(0.02);
  EXPECT_EQ(row->MinimumHeight(), 90);
}

}  // namespace
}  // namespace Veltro
