/*
 * Rewrites a mesh's vertices, four to a quad, for the effect of its material. A shine appends the
 * parts of the quads that lie under a slanted band, and LightFrom marks where these begin. A
 * font's effect tints the vertices and puts shifted copies in front of them in the list, where
 * they are painted first and so lie behind.
 */
#include "lumen/drawing/Effects.h"

#include <algorithm>
#include <cmath>

namespace Lumen {
namespace {

using Vertex = Mesh2D::Vertex;

Color ToColor(Vector4 value) { return {value.X, value.Y, value.Z, value.W}; }

Vertex Between(const Vertex& a, const Vertex& b, float part) {
  return {Blend(a.Position, b.Position, part), Blend(a.Spot, b.Spot, part), Blend(a.Color, b.Color, part)};
}

// A slanted band. Each point has its place across it: 0 in the middle, -1 and 1 on the edges.
class Band {
 public:
  Band(const Rect& area, float position, Vector4 placement) : area_(area) {
    const float scale = placement.X > 0 ? placement.X : 1;
    // With a scale of 1 and no shift the middle runs from -.15 at position 0 to 1.5 at position 1,
    // while the places on the area span 0 to 1.35, so at both ends the band just misses it.
    halfWidth_ = .15f / scale;
    // It comes from beyond one corner and goes beyond the opposite one.
    middle_ = -halfWidth_ + position * (1 + Slant + 2 * halfWidth_) + placement.Z;
  }

  float PlaceOf(const Vertex& vertex) const {
    const Vector2 share = (vertex.Position - area_.Min()) / area_.Size();
    // At position .5 the middle is .675, which is also the sum for the area's centre: .5 + .5 *
    // .35.
    return (share.X + share.Y * Slant - middle_) / halfWidth_;
  }

 private:
  static constexpr float Slant = .35f;

  Rect area_;
  float halfWidth_;
  float middle_;
};

// What lies between two places across the band.
std::vector<Vertex> Cut(const std::vector<Vertex>& shape, const Band& band, float from, float to) {
  std::vector<Vertex> left = shape;
  // Two cuts, one after the other: the first keeps places from "from" upwards, the second, with
  // the signs turned, those up to "to". A shape that lies wholly outside ends up empty.
  for (const auto& [side, limit] : {std::pair{1.f, from}, {-1.f, -to}}) {
    std::vector<Vertex> kept;
    for (std::size_t i = 0; i < left.size(); ++i) {
      const Vertex& a = left[i];
      const Vertex& b = left[(i + 1) % left.size()];
      const float inA = side * band.PlaceOf(a) - limit;
      const float inB = side * band.PlaceOf(b) - limit;
      if (inA >= 0) kept.push_back(a);
      // A corner exactly on the limit is kept above and makes no crossing, so it isn't added
      // twice. With .2 inside and -.6 outside the new point lies a quarter of the way along.
      if ((inA > 0 && inB < 0) || (inA < 0 && inB > 0)) kept.push_back(Between(a, b, inA / (inA - inB)));
    }
    left = std::move(kept);
  }
  return left;
}

// The picture once more, as light, where the band lies on it.
void AddShine(Mesh2D& mesh, const Band& band) {
  // A copy, as the mesh's own list grows in the loop.
  const std::vector<Vertex> picture = mesh.Vertices;
  mesh.LightFrom = picture.size();
  for (std::size_t i = 0; i + 4 <= picture.size(); i += 4) {
    const std::vector<Vertex> quad(picture.begin() + static_cast<std::ptrdiff_t>(i),
                                   picture.begin() + static_cast<std::ptrdiff_t>(i + 4));
    // Cut along the middle, where the light is strongest. A piece across the whole band would have
    // corners only at its dark edges, and blending between them would show nothing.
    for (const auto& [from, to] : {std::pair{-1.f, 0.f}, {0.f, 1.f}}) {
      std::vector<Vertex> part = Cut(quad, band, from, to);
      for (Vertex& vertex : part) vertex.Color.A *= 1 - std::min(std::abs(band.PlaceOf(vertex)), 1.f);
      // A fan of quads around the first corner. Five corners give 0, 1, 2, 3 and 0, 3, 4, 4: the
      // last is repeated where one is lacking.
      for (std::size_t corner = 1; corner + 1 < part.size(); corner += 2) {
        const Vertex& last = part[std::min(corner + 2, part.size() - 1)];
        mesh.Vertices.insert(mesh.Vertices.end(), {part[0], part[corner], part[corner + 1], last});
      }
    }
  }
}

void ApplyFont(Mesh2D& mesh, const Material& material) {
  if (material.Has("_FaceColor")) {
    const Color face = ToColor(material.Vector("_FaceColor"));
    for (Vertex& vertex : mesh.Vertices) vertex.Color = vertex.Color * face;
  }
  const float width = material.Real("_OutlineWidth");
  if (width <= 0) return;
  // Brings the diagonal copies as far out as the straight ones: a width of 2 gives about 1.41 each
  // way.
  const float aslant = width * std::sqrt(.5f);
  AddBehind(mesh,
            {{width, 0},
             {-width, 0},
             {0, width},
             {0, -width},
             {aslant, aslant},
             {aslant, -aslant},
             {-aslant, aslant},
             {-aslant, -aslant}},
            ToColor(material.Vector("_OutlineColor")));
}

}  // namespace

void ApplyEffect(const Material& material, Mesh2D& mesh, const Rect& area) {
  const float position = material.Real("_ShinePos");
  switch (material.Effect) {
    case Effect::Plain:
      return;
    case Effect::Shine:
      // The area must have a size, since the band divides by it.
      if (position > 0 && position < 1 && area.Width > 0 && area.Height > 0)
        AddShine(mesh, Band(area, position, material.Vector("_ShineTex")));
      return;
    case Effect::Font:
      return ApplyFont(mesh, material);
  }
}

void AddBehind(Mesh2D& mesh, const std::vector<Vector2>& shifts, const Color& color) {
  const std::vector<Vertex> front = std::move(mesh.Vertices);
  mesh.Vertices.clear();
  mesh.Vertices.reserve(front.size() * (shifts.size() + 1));
  // All copies for one shift come before those for the next, and the front follows last, so it
  // covers them. Alpha is multiplied, so that the copies fade with what they lie behind.
  for (const Vector2 shift : shifts) {
    for (const Vertex& vertex : front) {
      mesh.Vertices.push_back(
          {vertex.Position + shift, vertex.Spot, color.WithAlpha(color.A * vertex.Color.A)});
    }
  }
  mesh.Vertices.insert(mesh.Vertices.end(), front.begin(), front.end());
}

}  // namespace Lumen
