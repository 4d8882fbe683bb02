#pragma once

#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Veltro {

// Lets the border of a sliced image reach outside its rectangle, so that a frame encloses what it frames.
class ScalableImageAnchor : public Lumen::Component {
 public:
  Lumen::Vector2 InsetMin;  // less far at the lower left
  Lumen::Vector2 InsetMax;  // and at the upper right

  void Rescale(bool reset);

 private:
  bool rescaled_ = false;
  Lumen::Vector2 offsetMin_;  // without the border
  Lumen::Vector2 offsetMax_;
};

}  // namespace Veltro
