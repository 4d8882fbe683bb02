/*
 * Tries two pictures on either side of the size limit, with a canvas twice as large as the screen
 * to keep their units apart.
 */
#include "framework/ui/widgets/RectTransformResize.h"

#include <gtest/gtest.h>

#include "framework/ui/device/CanvasRectTransfrom.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

TEST(RectTransformResizeTest, TheFrameFillsTheCanvasWhenThePictureIsTooLargeForItsShare) {
  Lumen::Screen::Open(1000, 500, false);
  const auto canvas = Lumen::Object::Make("Canvas");
  canvas->Rectangle().SetSize({2000, 1000});
  canvas->Add<CanvasRectTransfrom>()->_rectTranfrom = &canvas->Rectangle();
  const auto frame = Lumen::Object::Make("Frame", canvas);
  // With both anchors in one corner, the size delta is the frame's whole size.
  frame->Rectangle().SetAnchorMax({0, 0});
  const auto resize = frame->Add<RectTransformResize>();
  resize->percentage = 50;
  resize->RectTransfrom = &frame->Rectangle();

  resize->ReSizeFrame({499, 249});
  EXPECT_EQ(frame->Rectangle().SizeDelta(), Lumen::Vector2(1000, 500));
  // Half of the screen's height is 250, and a picture just as high no longer fits.
  resize->ReSizeFrame({499, 250});
  EXPECT_EQ(frame->Rectangle().SizeDelta(), Lumen::Vector2(2000, 1000));
}

}  // namespace
}  // namespace Veltro
