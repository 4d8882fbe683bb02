/*
 * Reads the engine's current screen and turns it into an aspect ratio, edge bands as fractions,
 * and exact matches against three resolutions.
 */
#include "framework/ui/device/DeviceUtils.h"

#include "lumen/device/Screen.h"

namespace Veltro {
namespace {

// Both sides must match exactly, so 828 by 1792, the upright hold, does not count as 1792 by 828.
bool ScreenIs(int width, int height) {
  return Lumen::Screen::Width() == width && Lumen::Screen::Height() == height;
}

}  // namespace

float DeviceUtils::AspectRatio() {
  return static_cast<float>(Lumen::Screen::Width()) / static_cast<float>(Lumen::Screen::Height());
}

ScreenOffsets DeviceUtils::ScreenOffsets() {
  const auto width = static_cast<float>(Lumen::Screen::Width());
  const auto height = static_cast<float>(Lumen::Screen::Height());
  const Lumen::Rect safe = Lumen::Screen::SafeArea();
  // Y runs upwards, so safe.Y is the bottom band.
  return {safe.X / width, 1 - safe.Max().X / width, 1 - safe.Max().Y / height, safe.Y / height};
}

bool IPhoneXResolutionChecker::IsIPhoneXR() { return ScreenIs(1792, 828); }
bool IPhoneXResolutionChecker::IsIPhoneX() { return ScreenIs(2436, 1125); }
bool IPhoneXResolutionChecker::IsIPhoneXSMax() { return ScreenIs(2688, 1242); }

}  // namespace Veltro
