/*
 * Decides whether the running device fits a condition set in a template: its platform, its screen
 * size or its aspect ratio. Each DoesMatch asks the engine anew and keeps nothing, and an
 * attribute left at its defaults matches no device.
 */
#include "framework/ui/device/DeviceFamilyAttributes.h"

#include "base/Classes.h"
#include "framework/ui/device/DeviceUtils.h"
#include "lumen/device/App.h"
#include "lumen/device/Facts.h"
#include "lumen/device/Screen.h"

namespace Veltro {

DESCRIBE(PlatformAttribute, (Lumen::Component), (Platform))
DESCRIBE(ScreenSizeAttribute, (Lumen::Component),
         (UseScreenWidthRange, ScreenWidthMin, ScreenWidthMax, UseExactScreenSize, ExactScreenWidth,
          ExactScreenHeight))
DESCRIBE(AspectRatioAttribute, (Lumen::Component), (AspectRatioRange))

bool PlatformAttribute::DoesMatch() const {
  const bool ios = Lumen::App::Platform() == Lumen::RuntimePlatform::IPhone;
  const bool android = Lumen::App::Platform() == Lumen::RuntimePlatform::Android;
  // Looks for the name anywhere in the model, with case: "iPad8,1" is an iPad.
  const auto isA = [](std::string_view name) {
    return Lumen::Facts::DeviceModel().find(name) != std::string::npos;
  };
  switch (Platform) {
    case DeviceFamilyPlatform::Unknown:
      return false;
    case DeviceFamilyPlatform::Ipad:
      return ios && isA("iPad");
    case DeviceFamilyPlatform::Iphone:
      // Any iOS device whose model lacks "iPad" counts as an iPhone.
      return ios && !isA("iPad");
    case DeviceFamilyPlatform::Ios:
      return ios;
    case DeviceFamilyPlatform::Android:
      // Amazon devices run as Android too, so they are left out here and a device fits just one of
      // the two.
      return android && !isA("Amazon");
    case DeviceFamilyPlatform::Amazon:
      return android && isA("Amazon");
    case DeviceFamilyPlatform::All:
      return ios || android;
  }
  // Reached for a number that is none of the enumerators.
  return false;
}

bool ScreenSizeAttribute::DoesMatch() const {
  const std::int32_t width = Lumen::Screen::Width();
  // With the range switched on, the exact size isn't looked at, even when the range fails.
  if (UseScreenWidthRange) return width >= ScreenWidthMin && width < ScreenWidthMax;
  return UseExactScreenSize && width == ExactScreenWidth && Lumen::Screen::Height() == ExactScreenHeight;
}

bool AspectRatioAttribute::DoesMatch() const {
  const float ratio = DeviceUtils::AspectRatio();
  // Neighbouring ranges can share a bound: 1.5 lies in 1.5 to 1.9, but not in 1 to 1.5.
  return ratio >= AspectRatioRange.X && ratio < AspectRatioRange.Y;
}

}  // namespace Veltro
