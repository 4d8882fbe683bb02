#pragma once

#include "base/Ref.h"
#include "lumen/drawing/Texture.h"
#include "lumen/ui/Graphic.h"

namespace Lumen {

// A texture, stretched to the object's rectangle. Without one it is a plain rectangle in its colour.
class RawImage : public Graphic {
 public:
  const Veltro::Ref<Lumen::Texture>& Texture() const { return texture_; }
  void SetTexture(Veltro::Ref<Lumen::Texture> texture);

  float PreferredWidth() const override;
  float PreferredHeight(float width) const override;

 protected:
  void Build(Mesh2D& mesh, const Place& place) override;

 private:
  Veltro::Ref<Lumen::Texture> texture_;
};

}  // namespace Lumen
