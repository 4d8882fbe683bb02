#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "base/Ref.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/Values.h"

namespace Lumen {

// Quadrilaterals on one texture, or on none. Each has four vertices in a row: lower left, lower right, upper
// right, upper left.
struct Mesh2D {
  struct Vertex {
    Vector2 Position;
    Vector2 Spot;  // on the texture, in fractions from its lower left corner
    Lumen::Color Color;
  };

  std::vector<Vertex> Vertices;
  Veltro::Ref<Texture> Picture;
  // From this vertex on, what is drawn only makes lighter what lies below.
  std::size_t LightFrom = SIZE_MAX;

  void Clear() {  // it keeps its room
    Vertices.clear();
    Picture = nullptr;
    LightFrom = SIZE_MAX;
  }

  void Add(const Rect& area, const Rect& part, const Color& color) {
    const Vector2 min = area.Min();
    const Vector2 max = area.Max();
    const Vector2 from = part.Min();
    const Vector2 to = part.Max();
    Vertices.insert(Vertices.end(), {{min, from, color},
                                     {{max.X, min.Y}, {to.X, from.Y}, color},
                                     {max, to, color},
                                     {{min.X, max.Y}, {from.X, to.Y}, color}});
  }
};

// Where something flat lies: the way that a step along its own x and y leads, and its origin.
struct Placement {
  Vector2 X{1, 0};
  Vector2 Y{0, 1};
  Vector2 Origin;

  Vector2 operator*(Vector2 point) const { return Origin + X * point.X + Y * point.Y; }
  Placement operator*(const Placement& inner) const {
    return {X * inner.X.X + Y * inner.X.Y, X * inner.Y.X + Y * inner.Y.Y, *this * inner.Origin};
  }
};

}  // namespace Lumen
