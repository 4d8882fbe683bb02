#pragma once

#include "lumen/scene/Component.h"

namespace Lumen {
class RectTransform;
class Texture;
}  // namespace Lumen

namespace Veltro {

// Sizes the frame of a picture: a share of the canvas, or all of it where the picture has more pixels than
// that share of the screen.
class RectTransformResize : public Lumen::Component {
 public:
  float percentage = 0;
  Lumen::Handle<Lumen::RectTransform> RectTransfrom;

  void ReSizeFrame(const Lumen::Texture& texture);
};

}  // namespace Veltro
