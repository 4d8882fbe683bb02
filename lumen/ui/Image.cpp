/*
 * Draws a sprite, or a plain rectangle, into the mesh that Graphic keeps. Build() first settles a
 * Cut, the pair of target rectangle and texture part, then shrinks both alike for a straight fill,
 * and at last adds one quad, nine slices or a swept sector. A new sprite goes through Set(), since
 * the preferred size comes from it; the kind and the ways of filling only need the mesh built
 * again.
 */
#include "lumen/ui/Image.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "base/Classes.h"
#include "lumen/drawing/Mesh2D.h"

namespace Lumen {

DESCRIBE(Image, (Graphic),
         (Sprite, SetSprite, OverrideSprite, SetOverrideSprite, Kind, SetKind, FillWay, SetFillWay,
          FillAmount, SetFillAmount, KeepAspect, SetKeepAspect))

namespace {

// A picture's part of the texture, in fractions, and where it is to be drawn.
struct Cut {
  Rect Area;
  Rect Part;
};

// The edges of three strips, of which the outer two keep their width. Where there is no room for both, they
// share it.
std::array<float, 4> Strips(float from, float length, float first, float last, float scale) {
  const float both = (first + last) * scale;
  // With a length of 30 and edges of 10 and 30, the scale becomes .75 and the strips end at 7.5,
  // 7.5 and 30: the middle one vanishes and the outer two never overlap.
  if (both > length && both > 0) scale *= length / both;
  return {from, from + first * scale, from + length - last * scale, from + length};
}

void AddSlices(Mesh2D& mesh, const Cut& cut, const Sprite& sprite, const Color& color) {
  const Vector4 border = sprite.Border;
  // Turns the border's units into texture fractions: where 64 units cover .25 of the texture, a
  // border of 16 takes .0625.
  const Vector2 fraction = cut.Part.Size() / sprite.Area.Size();
  const auto x = Strips(cut.Area.X, cut.Area.Width, border.X, border.Z, 1);
  const auto y = Strips(cut.Area.Y, cut.Area.Height, border.Y, border.W, 1);
  const auto u = Strips(cut.Part.X, cut.Part.Width, border.X, border.Z, fraction.X);
  const auto v = Strips(cut.Part.Y, cut.Part.Height, border.Y, border.W, fraction.Y);
  for (std::size_t row = 0; row < 3; ++row) {
    for (std::size_t column = 0; column < 3; ++column) {
      const Rect area{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
      const Rect part{u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]};
      // Strips without any extent, such as the side of a border that is 0, add no quad.
      if (area.Width > 0 && area.Height > 0) mesh.Add(area, part, color);
    }
  }
}

// The sector that a clock's hand has swept.
void AddSector(Mesh2D& mesh, const Cut& cut, float amount, const Color& color) {
  // Maps a way from the centre to the same relative spot in the rectangle and in the texture, so
  // the picture stays in place while the sector grows.
  const auto at = [&](Vector2 way) {  // each part of the way is in -1..1
    const Vector2 fraction = (way + Vector2{1, 1}) / 2;
    return Mesh2D::Vertex{cut.Area.Min() + cut.Area.Size() * fraction,
                          cut.Part.Min() + cut.Part.Size() * fraction, color};
  };
  const auto edge = [&](float turn) {
    const float angle = turn * 2 * std::numbers::pi_v<float>;
    const Vector2 way{std::sin(angle), std::cos(angle)};
    // Dividing by the larger part pushes the point from the circle out to the rectangle's edge: an
    // eighth of a turn gives (.71, .71), which becomes the corner (1, 1).
    return at(way / std::max(std::abs(way.X), std::abs(way.Y)));
  };
  float from = 0;
  // An amount of .2 gives the pieces 0 to .125 and .125 to .2, then stops, as the next would be
  // empty.
  for (const float corner : {.125f, .375f, .625f, .875f, 1.f}) {  // between them the edge is straight
    const float to = std::min(corner, amount);
    if (to <= from) break;
    // The end point is repeated so that each piece has four vertices, though it is a triangle.
    mesh.Vertices.insert(mesh.Vertices.end(), {at({}), edge(from), edge(to), edge(to)});
    from = to;
  }
}

}  // namespace

void Image::SetSprite(Veltro::Ref<Lumen::Sprite> sprite) { Set(sprite_, std::move(sprite)); }
void Image::SetOverrideSprite(Veltro::Ref<Lumen::Sprite> sprite) { Set(override_, std::move(sprite)); }

void Image::SetKind(ImageKind kind) {
  kind_ = kind;
  Rebuild();
}

void Image::SetFillWay(Lumen::FillWay way) {
  fillWay_ = way;
  Rebuild();
}

void Image::SetFillAmount(float amount) {
  if (std::exchange(fillAmount_, std::clamp(amount, 0.f, 1.f)) != fillAmount_) Rebuild();
}

void Image::SetKeepAspect(bool keep) {
  keepAspect_ = keep;
  Rebuild();
}

float Image::PreferredWidth() const { return Shown() ? Shown()->Area.Width : None; }
float Image::PreferredHeight(float) const { return Shown() ? Shown()->Area.Height : None; }

void Image::Build(Mesh2D& mesh, const Place& place) {
  Cut cut{place.Area, {}};
  const Lumen::Sprite* sprite = Shown();
  if (sprite && sprite->Texture) {
    mesh.Picture = sprite->Texture;
    const Vector2 size = sprite->Area.Size();
    cut.Part = sprite->Part();
    if (keepAspect_ && size.X > 0 && size.Y > 0) {  // shrinks towards the pivot
      // The smaller ratio fits both sides. A sprite of 50 x 50 in 200 x 100 gets a scale of 2 and
      // becomes 100 x 100; a left edge at -100 moves to -50, which leaves the pivot where it was.
      const float scale = std::min(cut.Area.Width / size.X, cut.Area.Height / size.Y);
      const Vector2 shrunk = size * scale / cut.Area.Size();
      cut.Area = {cut.Area.X * shrunk.X, cut.Area.Y * shrunk.Y, size.X * scale, size.Y * scale};
    }
  }
  if (kind_ == ImageKind::Filled) {
    if (fillWay_ == Lumen::FillWay::Round) return AddSector(mesh, cut, fillAmount_, Color());
    // Rectangle and texture part lose the same share of the same side, so the picture is cut off
    // rather than squeezed.
    float Rect::*length = fillWay_ == Lumen::FillWay::Horizontal ? &Rect::Width : &Rect::Height;
    cut.Area.*length *= fillAmount_;
    cut.Part.*length *= fillAmount_;
  }
  // Without a picture or a border there is nothing to keep unstretched, and one quad is enough.
  if (kind_ == ImageKind::Sliced && mesh.Picture && sprite->Border != Vector4()) {
    AddSlices(mesh, cut, *sprite, Color());
  } else {
    mesh.Add(cut.Area, cut.Part, Color());
  }
}

}  // namespace Lumen
