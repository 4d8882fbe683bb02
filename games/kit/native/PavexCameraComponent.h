#pragma once

#include "lumen/drawing/Camera.h"

namespace Veltro {

// Names the camera over which the kit's games are drawn.
class PavexCameraComponent : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Camera> Camera;
};

}  // namespace Veltro
