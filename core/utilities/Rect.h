#pragma once

namespace Veltro {

struct Rect {
  float X = 0;
  float Y = 0;
  float Width = 0;
  float Height = 0;
};
using IRect = const Rect;

}  // namespace Veltro
