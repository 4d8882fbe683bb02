#pragma once

#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Lumen {

// Cuts off what is drawn and hit from its object down, outside the object's rectangle. Nested ones intersect.
// A turned one cuts along the upright rectangle around it.
class ClipRect : public Component {
 public:
  // Whether the clips on the object and above it show that point of the screen.
  static bool Shows(const Object& object, Vector2 point);
};

}  // namespace Lumen
