#pragma once

#include "lumen/device/Input.h"

namespace Veltro {

// What a finger does, in the game's coordinates.
struct PavexTouch {
  std::int32_t Id = 0;
  float X = 0;
  float Y = 0;
  Lumen::TouchPhase Phase = Lumen::TouchPhase::Began;
};
using IPavexTouch = const PavexTouch;

}  // namespace Veltro
