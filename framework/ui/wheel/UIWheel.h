#pragma once

#include <vector>

#include "base/Event.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Transform.h"

namespace Lumen {
class RadialLayout;
class Sequence;
class Tween;
enum class Easing : std::int32_t;
}  // namespace Lumen

namespace Veltro {

// A wheel of prizes. It swings back, turns fast and slows down until the segment that was chosen beforehand
// lies under the pointer.
class UIWheel : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Transform> ContainerSegments;  // turns; its children are the segments, clockwise
  Lumen::Handle<Lumen::Transform> Pointer;
  Lumen::Handle<Lumen::Object> PointerCollider;  // without it the pointer rests
  float IdleSpinLoopsPerSecond = .1f;
  float BackBoostSpinAngle = -30;      // degrees; the wheel swings the other way
  float FastBackBoostSpinAngle = -15;  // nothing uses it, but templates store it
  float SpinDuration = 4;              // seconds at full speed
  float SpinLoopsPerSecond = 4;
  float FastSpinDuration = 0;

  Event<> OnWheelPointerHit;  // a segment passes the pointer
  Event<> OnConstantSpeedStarted;
  Event<> OnSlowingDownStarted;
  Event<> OnWheelLanded;

  void Spin(std::int32_t landingSegment);
  // Goes straight to the segment, within the fast duration.
  void SkipSpin(std::int32_t landingSegment);
  void StopSpin();  // back at angle 0

  void StartIdleSpin();
  void StopIdleSpin();

  void Reset();
  // Removes the segments, so that others can be built.
  void Empty();

  // Where the present spin ends, and how long it slows down.
  void CalculateLandingAngle();
  // A turn to that place that nobody has started yet.
  Ref<Lumen::Tween> SlowDownImmediatelyTween();

 private:
  struct Flick;
  static const Flick Backward;
  static const Flick Forward;
  static const Flick Slowing;

  void Prepare(std::int32_t landingSegment);
  void Run(Ref<Lumen::Sequence> spin);
  Ref<Lumen::Tween> TurnTo(float degrees, double seconds, Lumen::Easing easing, const Flick& flick);
  void Land();

  void ArmPointer();
  void DisarmPointer();
  void FlickPointer();

  std::vector<Lumen::Handle<Lumen::Object>> segments_;  // as they were when the spin began
  std::int32_t landingSegment_ = 0;
  float endRotation_ = 0;
  double slowingSeconds_ = 0;
  Ref<Lumen::Sequence> spin_;
  const Flick* flick_ = &Forward;
  Lumen::Handle<Lumen::Object> winner_;        // that landing has moved in front of the others
  Lumen::Handle<Lumen::RadialLayout> layout_;  // that landing has switched off
};

}  // namespace Veltro
