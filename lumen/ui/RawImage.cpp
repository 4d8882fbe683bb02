/*
 * Draws one rectangle over the object's area with the texture on it, and offers the texture's
 * width and height as preferred size.
 */
#include "lumen/ui/RawImage.h"

#include "base/Classes.h"
#include "lumen/drawing/Mesh2D.h"

namespace Lumen {

DESCRIBE(RawImage, (Graphic), (Texture, SetTexture))

void RawImage::SetTexture(Veltro::Ref<Lumen::Texture> texture) { Set(texture_, std::move(texture)); }

float RawImage::PreferredWidth() const { return texture_ ? static_cast<float>(texture_->Width()) : None; }
float RawImage::PreferredHeight(float) const {
  return texture_ ? static_cast<float>(texture_->Height()) : None;
}

void RawImage::Build(Mesh2D& mesh, const Place& place) {
  mesh.Picture = texture_;
  // The second rectangle spans the texture from 0 to 1 both ways.
  mesh.Add(place.Area, {0, 0, 1, 1}, Color());
}

}  // namespace Lumen
