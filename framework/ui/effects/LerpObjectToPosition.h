#pragma once

#include <string>

#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Lumen {
class RectTransform;
}

namespace Veltro {

// Moves an object below a parent to another place.
class LerpObjectToPosition : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::RectTransform> MainParent;
  std::string ObjectName;  // a path below it
  bool ChangeAnchors = false;
  Lumen::Vector2 MinAnchors;
  Lumen::Vector2 MaxAnchors;
  float LerpTime = 0;
  Lumen::Vector2 TargetPosition;

  void BeginLerp();
};

}  // namespace Veltro
