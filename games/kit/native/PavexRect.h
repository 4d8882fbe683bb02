#pragma once

#include "base/Format.h"

namespace Veltro {

// A part of the screen, as the kit is told it.
struct PavexRect {
  float X = 0;
  float Y = 0;
  float Width = 0;
  float Height = 0;
};
using IPavexRect = const PavexRect;

inline std::string ToText(const PavexRect& rect) {
  return Format("X:{0}, Y:{1}, Width:{2}, Height:{3}", rect.X, rect.Y, rect.Width, rect.Height);
}

}  // namespace Veltro
