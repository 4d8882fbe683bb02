#pragma once

#include "lumen/motion/Collider.h"

namespace Veltro {

// Lets designers say whether the scene's objects lie in front of the screens. They do, unless told otherwise.
class KvnPhysics2DRaycaster : public Lumen::ColliderCaster {
 public:
  std::int32_t PriorityOrder = std::numeric_limits<std::int32_t>::max();

  std::int32_t Priority() const override { return PriorityOrder; }
};

}  // namespace Veltro
