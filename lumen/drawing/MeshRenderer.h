#pragma once

#include <vector>

#include "lumen/drawing/Mesh2D.h"
#include "lumen/scene/Listed.h"

namespace Lumen {

// Draws flat meshes where its object lies, for each camera that shows the object's layer. What is farther
// away is drawn first, and of what is equally far the renderer that was enabled first.
class MeshRenderer final : public Listed<MeshRenderer> {
 public:
  std::vector<Mesh2D> Meshes;  // each above those before. One whose picture is destroyed isn't drawn.
  Color Tint;                  // multiplies the colours of all of them
  Rect Clip{0, 0, 1, 1};       // nothing shows outside, in fractions of the camera's viewport
};

}  // namespace Lumen
