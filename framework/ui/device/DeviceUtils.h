#pragma once

#include <cstdint>

namespace Veltro {

// The bands along the screen's edges that notch and rounded corners take, as shares of its width or height.
struct ScreenOffsets {
  float LeftOffset = 0;
  float RightOffset = 0;
  float TopOffset = 0;
  float BottomOffset = 0;
};

// In pixels.
struct ScreenSize {
  std::int32_t Width = 0;
  std::int32_t Height = 0;
};

class DeviceUtils {
 public:
  static constexpr float SixteenToTenRatio = 1.6f;

  static float AspectRatio();  // of the screen's width to its height
  static bool IsSixteenToTenDevice() { return AspectRatio() >= SixteenToTenRatio; }  // or wider
  static Veltro::ScreenOffsets ScreenOffsets();
};

// By the screen's size, held in landscape.
class IPhoneXResolutionChecker {
 public:
  static bool IsIPhoneXR();
  static bool IsIPhoneX();
  static bool IsIPhoneXSMax();
  static bool IsIPhoneXSeries() { return IsIPhoneXR() || IsIPhoneX() || IsIPhoneXSMax(); }
};

}  // namespace Veltro
