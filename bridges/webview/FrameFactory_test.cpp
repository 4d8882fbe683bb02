/*
 * Checks frames on a screen of 1000 by 500, where sides of different length would reveal swapped
 * axes. The cases cover corners, edges, the center, and values that name no place.
 */
#include "bridges/webview/FrameFactory.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

// TopRight with scales 0.5 and 0.25 leaves 500 by 375 free; its anchor of 1 and 0 gives x 500 and
// y 0.
TEST(WebViewFrameFactoryTest, KeepsToItsSideOfTheScreen) {
  const struct {
    Alignment Side;
    float ScaleX, ScaleY;
    Rect Frame;
  } cases[]{{Alignment::Center, .8f, .8f, {100, 50, 800, 400}},
            {Alignment::TopLeft, .5f, .5f, {0, 0, 500, 250}},
            {Alignment::TopRight, .5f, .25f, {500, 0, 500, 125}},
            {Alignment::CenterLeft, .5f, .5f, {0, 125, 500, 250}},
            {Alignment::BottomCenter, .5f, .5f, {250, 250, 500, 250}},
            {Alignment::BottomRight, .5f, .5f, {500, 250, 500, 250}},
            {Alignment::Unknown, .5f, .5f, {0, 0, 500, 250}},
            {static_cast<Alignment>(12), .5f, .5f, {0, 0, 500, 250}}};
  for (const auto& [side, scaleX, scaleY, wanted] : cases) {
    const auto frame = WebViewFrameFactory(1000, 500).Create(side, scaleX, scaleY);
    // The number of the alignment tells which case failed.
    EXPECT_FLOAT_EQ(frame->X, wanted.X) << static_cast<int>(side);
    EXPECT_FLOAT_EQ(frame->Y, wanted.Y) << static_cast<int>(side);
    EXPECT_FLOAT_EQ(frame->Width, wanted.Width) << static_cast<int>(side);
    EXPECT_FLOAT_EQ(frame->Height, wanted.Height) << static_cast<int>(side);
  }
}

}  // namespace
}  // namespace Veltro
