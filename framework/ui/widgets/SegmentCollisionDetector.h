#pragma once

#include "base/Event.h"
#include "lumen/motion/Collider.h"

namespace Veltro {

// Beside a collider: tells when another one enters it, as the pointer of a wheel does.
class SegmentCollisionDetector : public Lumen::Component, public Lumen::IOverlapHandler {
 public:
  Event<> CollisionDetected;

  void WhenOverlapped(Lumen::Collider&) override { CollisionDetected.Raise(); }
};

}  // namespace Veltro
