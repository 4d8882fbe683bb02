#pragma once

#include "lumen/motion/Curve.h"
#include "lumen/scene/Component.h"

namespace Lumen {
class RectTransform;
}

namespace Veltro {

// Floats a lantern up through a rectangle, swaying, until it has left that at the top.
class LanternMovement : public Lumen::Component {
 public:
  Lumen::Curve ScaleUpCurve;  // its size while it comes into being
  float ScaleUpTime = 0;
  float HorizontalMovement = 0;  // how far it sways, as a share of its width
  float HorizontalSpeed = 0;
  Lumen::Handle<Lumen::RectTransform> Tassle;
  float RotationMaximum = 0;  // degrees
  float TassleRotationMaximum = 0;
  float DecelerationSpeed = .5f;  // what it loses a frame, once it no longer moves

  bool IsMoving = false;
  bool IsPopping = false;  // no longer sways

  void StartLantern(const Lumen::Handle<Lumen::RectTransform>& endParent, float duration);

 protected:
  void EachFrame() override;

 private:
  float movementFactor_ = 1;
  float wobblyFactor_ = 1;
  float width_ = 0;
  float startX_ = 0;
  float pathOffset_ = 0;
  double startTime_ = 0;
  float moveTime_ = 0;
  float climbingSpeed_ = 0;
  float swayPhase_ = 0;
  bool started_ = false;
};

}  // namespace Veltro
