/*
 * Fills half of a bar, flips it and reads pixels from the screen to see which half is painted. The
 * bar covers 10 to 40 on both axes, so its middle is 25.
 */
#include "framework/ui/widgets/UIFlips.h"

#include <gtest/gtest.h>

#include "lumen/device/Screen.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

TEST(UIFlipsTest, MirrorThePictureWithinItsRectangle) {
  Lumen::Screen::Open(40, 40, false);
  const auto canvas = Lumen::Object::Make("Canvas");
  canvas->Add<Lumen::Canvas>();
  const auto bar = Lumen::Object::Make("Bar", canvas);
  // Off the centre, so that mirroring about the pivot would throw the picture out of the bar.
  bar->Rectangle().SetPivot({0, 1});
  bar->Rectangle().SetOffsetMin({10, 10});
  const auto image = bar->Add<Lumen::Image>();
  image->SetKind(Lumen::ImageKind::Filled);
  image->SetFillAmount(.5f);

  const auto expect = [](bool left, bool right) {
    Lumen::World::Step(0.02);
    const auto shown = [picture = Lumen::Screen::Capture()](int x) {
      return picture->PixelAt(x, 25) == Lumen::White;
    };
    // Left of the bar, where nothing may appear after a flip either.
    EXPECT_FALSE(shown(5));
    EXPECT_EQ(shown(15), left);
    EXPECT_EQ(shown(35), right);
  };
  expect(true, false);
  const auto flip = bar->Add<UIFlipHorizontal>();
  expect(false, true);
  flip->Destroy();
  bar->Add<UIFlipVertical>();
  // A fill from the side looks the same upside down.
  expect(true, false);
  image->SetFillWay(Lumen::FillWay::Vertical);
  Lumen::World::Step(0.02);
  // Filled along the other axis, the flip shows: the painted half is the one above 25.
  EXPECT_EQ(Lumen::Screen::Capture()->PixelAt(25, 15), Lumen::Black);
  EXPECT_EQ(Lumen::Screen::Capture()->PixelAt(25, 35), Lumen::White);
}

}  // namespace
}  // namespace Veltro
