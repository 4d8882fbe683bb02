#pragma once

#include "lumen/assets/Asset.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/Values.h"

namespace Lumen {

// A named part of a texture.
class Sprite final : public Asset {
 public:
  // The whole texture, the pivot in the middle.
  static Veltro::Ref<Sprite> FromTexture(Veltro::Ref<Lumen::Texture> texture);

  Rect Part() const;  // of the texture, in fractions

  Veltro::Ref<Lumen::Texture> Texture;
  Rect Area;                // in pixels, from the texture's bottom left
  Vector2 Pivot{.5f, .5f};  // in fractions of the area
  Vector4 Border;           // left, bottom, right, top: what keeps its size when the rest is stretched
};

}  // namespace Lumen
