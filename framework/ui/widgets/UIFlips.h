#pragma once

#include "lumen/ui/MeshModifier.h"

namespace Veltro {

// Mirrors the graphic beside it, left to right.
class UIFlipHorizontal : public Lumen::MeshModifier {
 protected:
  void Modify(Lumen::Mesh2D& mesh, const Lumen::Rect& area) override;
};

// The same, top to bottom.
class UIFlipVertical : public Lumen::MeshModifier {
 protected:
  void Modify(Lumen::Mesh2D& mesh, const Lumen::Rect& area) override;
};

}  // namespace Veltro
