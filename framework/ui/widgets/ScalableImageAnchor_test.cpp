/*
 * Rescales a frame twice and resets it, with a different number for each side so that a mix-up
 * would show.
 */
#include "framework/ui/widgets/ScalableImageAnchor.h"

#include <gtest/gtest.h>

#include "lumen/scene/Object.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

TEST(ScalableImageAnchorTest, TheBorderReachesOutsideOnceAndComesBack) {
  const auto frame = Lumen::Object::Make("Frame");
  Lumen::RectTransform& rectangle = frame->Rectangle();
  const auto sprite = MakeRef<Lumen::Sprite>();
  sprite->Border = {10, 20, 30, 40};
  frame->Add<Lumen::Image>()->SetSprite(sprite);
  const auto anchor = frame->Add<ScalableImageAnchor>();
  anchor->InsetMin = {1, 2};
  anchor->InsetMax = {3, 4};
  rectangle.SetOffsetMin({100, 100});

  // The second round must give the same offsets as the first.
  for (int i = 0; i < 2; ++i) {
    anchor->Rescale(false);
    // From 100: 100 - 10 + 1 = 91 and 100 - 20 + 2 = 82.
    EXPECT_EQ(rectangle.OffsetMin(), Lumen::Vector2(91, 82));
    // From 0: 30 - 3 = 27 and 40 - 4 = 36.
    EXPECT_EQ(rectangle.OffsetMax(), Lumen::Vector2(27, 36));
  }
  anchor->Rescale(true);
  EXPECT_EQ(rectangle.OffsetMin(), Lumen::Vector2(100, 100));
  EXPECT_EQ(rectangle.OffsetMax(), Lumen::Vector2(0, 0));
}

}  // namespace
}  // namespace Veltro
