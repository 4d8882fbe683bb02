/*
 * Works out the pixels per unit from screen and reference, and has rectangles laid out again when
 * either changes.
 */
#include "lumen/ui/CanvasScaler.h"

#include <algorithm>
#include <cmath>

#include "base/Classes.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

DESCRIBE(CanvasScaler, (Component),
         (ReferenceResolution, SetReferenceResolution, Match, SetMatch, WidestRatio))

void CanvasScaler::SetReferenceResolution(Vector2 resolution) {
  reference_ = resolution;
  Owner().Rectangle().Pend();
}

void CanvasScaler::SetMatch(float match) {
  match_ = std::clamp(match, 0.f, 1.f);
  Owner().Rectangle().Pend();
}

float CanvasScaler::ScaleFactor() const {
  if (reference_.X <= 0 || reference_.Y <= 0) return 1;
  const auto height = static_cast<float>(Screen::Height());
  const float width = std::min(static_cast<float>(Screen::Width()), height * WidestRatio);
  // On an upright screen the sides of the reference change places: 1280 by 720 on a screen of 720
  // by 1280 gives 1.
  const bool isUpright = height > width;
  const float byWidth = width / (isUpright ? reference_.Y : reference_.X);
  const float byHeight = height / (isUpright ? reference_.X : reference_.Y);
  // For 2560 by 720 pixels and a reference of 1280 by 720 the factors are 2 and 1; a match of 0.5
  // gives 1.41.
  return std::pow(byWidth, 1 - match_) * std::pow(byHeight, match_);
}

void CanvasScaler::WhenScreenChanged() {
  for (const auto& canvas : World::FindAll<Canvas>()) canvas->Owner().Rectangle().Pend();
}

}  // namespace Lumen
