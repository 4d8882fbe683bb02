#pragma once

#include <optional>

#include "lumen/device/Input.h"

namespace Veltro {

// What a finger does, in the game's coordinates.
struct PavexTouch {
  std::int32_t Id = 0;
  float X = 0;
  float Y = 0;
  Lumen::TouchPhase Phase = Lumen::TouchPhase::Began;

  // What the first finger does in this frame, or else the mouse. A finger that rests tells nothing.
  // Web-hosted games count from the bottom of the screen, all others from its top.
  static std::optional<PavexTouch> OfThisFrame(bool isWebHosted);
};
using IPavexTouch = const PavexTouch;

}  // namespace Veltro
