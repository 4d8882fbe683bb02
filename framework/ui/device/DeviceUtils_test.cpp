/*
 * Opens screens of chosen sizes and checks the bands, the wide-screen test and the resolution
 * matches against them.
 */
#include "framework/ui/device/DeviceUtils.h"

#include <gtest/gtest.h>

#include "lumen/device/Screen.h"

namespace Veltro {
namespace {

TEST(DeviceUtilsTest, TellsWhatANotchTakes) {
  Lumen::Screen::Open(2436, 1125, false);
  // The area ends at 132 + 2172 = 2304 across and 63 + 1062 = 1125 up, leaving 132 pixels right
  // and none above.
  Lumen::Screen::SetSafeArea({132, 63, 2172, 1062});
  const ScreenOffsets offsets = DeviceUtils::ScreenOffsets();
  EXPECT_FLOAT_EQ(offsets.LeftOffset, 132 / 2436.f);
  EXPECT_NEAR(offsets.RightOffset, 132 / 2436.f, 1e-6);
  EXPECT_EQ(offsets.TopOffset, 0);
  EXPECT_FLOAT_EQ(offsets.BottomOffset, 63 / 1125.f);
  EXPECT_TRUE(IPhoneXResolutionChecker::IsIPhoneXSeries());
}

TEST(DeviceUtilsTest, KnowsWideScreens) {
  const struct {
    int Width, Height;
    // 1600 by 1000 sits exactly on the limit of 1.6.
    bool Wide;
  } screens[] = {{2400, 1080, true}, {1600, 1000, true}, {2048, 1536, false}};
  for (const auto& screen : screens) {
    Lumen::Screen::Open(screen.Width, screen.Height, false);
    EXPECT_EQ(DeviceUtils::IsSixteenToTenDevice(), screen.Wide) << screen.Width;
    EXPECT_FALSE(IPhoneXResolutionChecker::IsIPhoneXSeries());
  }
}

}  // namespace
}  // namespace Veltro
