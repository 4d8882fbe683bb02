#pragma once

#include "lumen/ui/MeshModifier.h"

namespace Lumen {

// What the graphic beside it draws, once more behind it, shifted and in one colour.
class Shadow : public MeshModifier {
 public:
  Lumen::Color Color{0, 0, 0, .5f};
  Vector2 Distance{2, -2};

 protected:
  void Modify(Mesh2D& mesh, const Rect& area) override;
};

}  // namespace Lumen
