/*
 * Computes the rectangle a game is drawn in. One strategy reads the screen at each call and scales
 * template lengths to the width left between side bars; the other works with the size it was
 * constructed with. Both take the bottom offset, a fraction of the screen height, off the canvas
 * height.
 */
#include "games/catalogue/CanvasStrategies.h"

#include <algorithm>

#include "core/log/Log.h"
#include "framework/ui/device/DeviceUtils.h"
#include "lumen/device/Screen.h"

namespace Veltro {

PavexCanvasStrategy::PavexCanvasStrategy(float templateAspectRatio, float acceptableAspectRatio,
                                         std::int32_t templateWidth, std::int32_t horizontalPadding,
                                         std::int32_t topOffset)
    : templateAspectRatio_(templateAspectRatio),
      acceptableAspectRatio_(acceptableAspectRatio),
      templateWidth_(templateWidth),
      horizontalPadding_(horizontalPadding),
      topOffset_(topOffset) {}

Lumen::Rect PavexCanvasStrategy::GetLandscapeCanvas() const {
  const auto width = static_cast<float>(Lumen::Screen::Width());
  const auto height = static_cast<float>(Lumen::Screen::Height());
  // The bar at each side that leaves the given ratio. On 2400 x 1080, 1.6 needs 336 and 16:9 needs
  // 240. The smaller one counts, so the wider ratio decides, and 0 keeps narrow screens free of
  // bars.
  const auto marginFor = [&](float ratio) { return static_cast<std::int32_t>((width - ratio * height) / 2); };
  const auto side = static_cast<float>(
      std::max(0, std::min(marginFor(templateAspectRatio_), marginFor(acceptableAspectRatio_))));
  const float usable = width - 2 * side;
  const float scale = usable / static_cast<float>(templateWidth_);
  // With bars of 240 and a template width of 1800, the scale is 1920 / 1800, so a padding of 60
  // becomes 64 and the canvas is 1792 wide from x = 304. A negative padding widens the canvas
  // instead.
  const float padding = scale * static_cast<float>(horizontalPadding_);
  const float top = scale * static_cast<float>(topOffset_);
  const float bottom = DeviceUtils::ScreenOffsets().BottomOffset * height;
  return {side + padding, top, usable - 2 * padding, height - top - bottom};
}

Lumen::Rect PavexCanvasStrategy::GetPortraitCanvas() const {
  Log::Warn(this, "Portrait support is not implemented; you'll get a zero size rect instead.");
  // PallowGameConfigurationModel takes an empty rect as the sign to use its base class's layout.
  return {};
}

HaldenCanvasStrategy::HaldenCanvasStrategy(float baseAspectRatio, std::int32_t screenWidth,
                                           std::int32_t screenHeight)
    : baseAspectRatio_(baseAspectRatio),
      screenWidth_(static_cast<float>(screenWidth)),
      screenHeight_(static_cast<float>(screenHeight)) {}

Lumen::Rect HaldenCanvasStrategy::GetLandscapeCanvas() const {
  const float bottom = DeviceUtils::ScreenOffsets().BottomOffset * screenHeight_;
  const float height = screenHeight_ - bottom;
  // Other devices use the full width whatever the base ratio; here the width follows from the
  // height left, and the rest is split between both sides.
  const float width = DeviceUtils::IsSixteenToTenDevice() ? height * baseAspectRatio_ : screenWidth_;
  return {(screenWidth_ - width) / 2, -bottom, width, height};
}

Lumen::Rect HaldenCanvasStrategy::GetPortraitCanvas() const {
  throw InvalidOperationException("A web-hosted game can't be played in portrait");
}

}  // namespace Veltro
