/*
 * Moves the offsets of a rectangle outwards by the sprite's border less the insets, and keeps the
 * old offsets to restore them.
 */
#include "framework/ui/widgets/ScalableImageAnchor.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(ScalableImageAnchor, (Lumen::Component), (InsetMin, InsetMax, Rescale))

void ScalableImageAnchor::Rescale(bool reset) {
  Lumen::RectTransform& rectangle = Owner().Rectangle();
  // Going back to the kept offsets first stops a repeated call from adding the border twice.
  if (rescaled_) {
    rectangle.SetOffsetMin(offsetMin_);
    rectangle.SetOffsetMax(offsetMax_);
  } else {
    offsetMin_ = rectangle.OffsetMin();
    offsetMax_ = rectangle.OffsetMax();
  }
  rescaled_ = !reset;
  if (reset) return;
  const Lumen::Vector4 border = Owner().Get<Lumen::Image>()->Sprite()->Border;
  rectangle.SetOffsetMin(offsetMin_ - Lumen::Vector2{border.X, border.Y} + InsetMin);
  rectangle.SetOffsetMax(offsetMax_ + Lumen::Vector2{border.Z, border.W} - InsetMax);
}

}  // namespace Veltro
