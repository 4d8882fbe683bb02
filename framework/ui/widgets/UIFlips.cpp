/*
 * Flips a mesh by mirroring its vertex positions about the centre of the area, with one helper for
 * both axes.
 */
#include "framework/ui/widgets/UIFlips.h"

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(UIFlipHorizontal, (Lumen::MeshModifier), ())
DESCRIBE(UIFlipVertical, (Lumen::MeshModifier), ())

namespace {

void Mirror(Lumen::Mesh2D& mesh, const Lumen::Rect& area, float Lumen::Vector2::*axis) {
  // With the centre at 25 this is 50, so 10 goes to 40 and 40 to 10.
  const float both = 2 * area.Center().*axis;
  for (auto& vertex : mesh.Vertices) vertex.Position.*axis = both - vertex.Position.*axis;
}

}  // namespace

void UIFlipHorizontal::Modify(Lumen::Mesh2D& mesh, const Lumen::Rect& area) {
  Mirror(mesh, area, &Lumen::Vector2::X);
}

void UIFlipVertical::Modify(Lumen::Mesh2D& mesh, const Lumen::Rect& area) {
  Mirror(mesh, area, &Lumen::Vector2::Y);
}

}  // namespace Veltro
