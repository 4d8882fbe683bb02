/*
 * StartLantern measures the lantern and fixes its path, and until then EachFrame does nothing.
 * Each frame then sways, climbs and, while the lantern is moving, checks its age and scales it up.
 */
#include "framework/ui/effects/LanternMovement.h"

#include <algorithm>
#include <cmath>

#include "base/Classes.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Random.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(LanternMovement, (Lumen::Component),
         (ScaleUpCurve, ScaleUpTime, HorizontalMovement, HorizontalSpeed, Tassle, RotationMaximum,
          TassleRotationMaximum, DecelerationSpeed))

void LanternMovement::StartLantern(const Lumen::Handle<Lumen::RectTransform>& endParent, float duration) {
  const Lumen::RectTransform& rectangle = Owner().Rectangle();
  const Lumen::Vector2 size = rectangle.Rect().Size();
  width_ = size.X;
  startX_ = rectangle.AnchoredPosition().X;
  // A random phase keeps lanterns that start together from swaying in step.
  pathOffset_ = Lumen::Random::Between(0.f, 10.f);
  startTime_ = Lumen::FrameTime::Now();
  moveTime_ = duration;
  climbingSpeed_ = duration > 0 ? (endParent->Rect().Height + size.Y / 2) / duration : 0;
  IsMoving = started_ = true;
}

void LanternMovement::EachFrame() {
  if (!started_) return;
  // This freezes the phase, so the lantern keeps its present tilt instead of snapping upright.
  if (IsPopping) wobblyFactor_ = 0;
  const auto seconds = static_cast<float>(Lumen::FrameTime::Delta());
  swayPhase_ += wobblyFactor_ * seconds;
  const float sway = std::sin(swayPhase_ * HorizontalSpeed + pathOffset_);
  Lumen::RectTransform& rectangle = Owner().Rectangle();
  rectangle.SetLocalAngle(sway * RotationMaximum);
  if (Tassle) Tassle->SetLocalAngle(sway * TassleRotationMaximum);
  rectangle.SetAnchoredPosition(
      {startX_ + sway * width_ * HorizontalMovement,
       rectangle.AnchoredPosition().Y + climbingSpeed_ * movementFactor_ * seconds});
  if (!IsMoving) {
    // Lowered after the move, so with .5 the last two frames run at full and half speed. The
    // return also spares a stopped lantern from being destroyed below.
    movementFactor_ = std::max(movementFactor_ - DecelerationSpeed, 0.f);
    return;
  }
  const auto passed = static_cast<float>(Lumen::FrameTime::Now() - startTime_);
  if (passed >= moveTime_) return Owner().Destroy();
  // A ScaleUpTime of 0 never gets in here, so the division is sound.
  if (passed < ScaleUpTime) {
    const float scale = ScaleUpCurve.At(passed / ScaleUpTime);
    rectangle.SetLocalScale({scale, scale, scale});
  }
}

}  // namespace Veltro
