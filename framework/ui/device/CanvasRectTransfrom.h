#pragma once

#include "lumen/scene/Component.h"

namespace Lumen {
class RectTransform;
}

namespace Veltro {

// Tells whoever lies below how large the canvas is, in its own units.
class CanvasRectTransfrom : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::RectTransform> _rectTranfrom;

  float Width() const;
  float Height() const;
};

}  // namespace Veltro
