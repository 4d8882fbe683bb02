#pragma once

#include "lumen/drawing/Material.h"
#include "lumen/drawing/Mesh2D.h"

namespace Lumen {

// Changes a mesh as the material's effect says. The area is that of the graphic.
void ApplyEffect(const Material& material, Mesh2D& mesh, const Rect& area);

// Draws all of it once more behind itself, shifted and in one colour.
void AddBehind(Mesh2D& mesh, const std::vector<Vector2>& shifts, const Color& color);

}  // namespace Lumen
