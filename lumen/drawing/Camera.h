#pragma once

#include <cstdint>

#include "lumen/scene/Listed.h"
#include "lumen/scene/Values.h"

namespace Lumen {

class Painter;

// Shows a part of the scene on a part of the screen. It looks along z, without perspective.
class Camera final : public Listed<Camera> {
 public:
  float HalfHeight = 5;               // of what it sees, in units
  std::uint32_t Layers = 0xffffffff;  // one bit for each rendering layer that it shows
  Color ClearColor = Black;
  float Depth = 0;            // lower ones are drawn first
  Rect Viewport{0, 0, 1, 1};  // in fractions of the screen

  Rect PixelRect() const;  // its part of the screen

  // Fractions of the viewport, from the bottom left; z is the distance.
  Vector3 WorldToViewport(Vector3 point) const;
  // From pixels of the screen and a distance.
  Vector3 ScreenToWorld(Vector3 point) const;

  void Draw(Painter& painter) const;

 private:
  void DrawMeshes(Painter& painter) const;
};

}  // namespace Lumen
