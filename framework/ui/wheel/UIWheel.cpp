/*
 * Turns a container of segments through a swing back, a stretch at full speed and a slowing down
 * that ends at an angle computed before the start. Prepare ends what still turns, undoes the last
 * landing and computes that angle; Run starts the sequence, and its completion calls Land, which
 * marks the winner and raises OnWheelLanded. Meanwhile detectors on the segments call
 * FlickPointer, which swings the pointer in the manner that TurnTo set for the present phase.
 */
#include "framework/ui/wheel/UIWheel.h"

#include "base/Classes.h"
#include "framework/ui/widgets/SegmentCollisionDetector.h"
#include "lumen/motion/Animator.h"
#include "lumen/motion/Collider.h"
#include "lumen/motion/Sequence.h"
#include "lumen/motion/Turn.h"
#include "lumen/ui/RadialLayout.h"

namespace Veltro {

DESCRIBE(UIWheel, (Lumen::Component),
         (ContainerSegments, Pointer, PointerCollider, IdleSpinLoopsPerSecond, BackBoostSpinAngle,
          FastBackBoostSpinAngle, SpinDuration, SpinLoopsPerSecond, FastSpinDuration))

using Lumen::Easing;
using Lumen::Sequence;
using Lumen::Tween;

namespace {

constexpr double BackBoostSeconds = .7;
constexpr double SlowingSecondsPerSegment = .35;
constexpr float IdleSpinTime = 10'000'000;  // seconds: it never ends in practice

std::vector<Lumen::Handle<SegmentCollisionDetector>> DetectorsBelow(const Lumen::Transform& container) {
  return container.Owner().GetAllBelow<SegmentCollisionDetector>(Lumen::Object::Search::All);
}

void Highlight(const Lumen::Object& segment, bool on) {
  if (const auto highlight = segment.Get<Lumen::Animator>()) highlight->SetEnabled(on);
}

}  // namespace

// How the pointer gives way to a segment and swings back: angles in the world, and seconds.
struct UIWheel::Flick {
  float Away;
  double AwaySeconds;
  float Back;
  double BackSeconds;
};
// Away and Back have opposite signs, as the pointer swings past its rest; for a wheel that turns
// backward the two are mirrored.
constexpr UIWheel::Flick UIWheel::Backward{-40, .3, 15, .2};
constexpr UIWheel::Flick UIWheel::Forward{40, .3, -15, .2};
constexpr UIWheel::Flick UIWheel::Slowing{40, .25, -15, .25};

void UIWheel::Spin(std::int32_t landingSegment) {
  Prepare(landingSegment);
  Run(Sequence::Make(this)
          ->Add([this] {
            // The default of -30 is subtracted, so from angle 0 the wheel goes to 30, against the
            // negative angles of the main spin.
            const float boosted = ContainerSegments->LocalAngle() - BackBoostSpinAngle;
            return TurnTo(boosted, BackBoostSeconds, Easing::CubicOut, Backward);
          })
          ->Call([this] { OnConstantSpeedStarted.Raise(); })
          ->Add([this] {
            // With the defaults 4 * -360 * 4 = -5760 degrees, which is 16 turns.
            return TurnTo(SpinLoopsPerSecond * -360 * SpinDuration, SpinDuration, Easing::Linear, Forward);
          })
          ->Call([this] { OnSlowingDownStarted.Raise(); })
          ->Add([this] { return TurnTo(endRotation_, slowingSeconds_, Easing::QuarticOut, Slowing); }));
}

void UIWheel::SkipSpin(std::int32_t landingSegment) {
  Prepare(landingSegment);
  Run(Sequence::Make(this)->Add(
      [this] { return TurnTo(endRotation_, FastSpinDuration, Easing::Linear, Backward); }));
}

void UIWheel::Prepare(std::int32_t landingSegment) {
  if (spin_) spin_->Stop();
  StopIdleSpin();
  if (winner_) {
    // Must come before landingSegment_ changes and the children are read: the last winner was
    // moved to the end and returns to its old index, or the new list would be out of order.
    winner_->Transform().SetSiblingIndex(landingSegment_);
    Highlight(*winner_, false);
  }
  winner_ = nullptr;
  landingSegment_ = landingSegment;
  segments_ = ContainerSegments->Owner().Children();
  CalculateLandingAngle();
  ArmPointer();
}

void UIWheel::Run(Ref<Sequence> spin) {
  spin_ = std::move(spin);
  spin_->Completed.Add(this, &UIWheel::Land);
  spin_->Start();
}

Ref<Tween> UIWheel::TurnTo(float degrees, double seconds, Easing easing, const Flick& flick) {
  flick_ = &flick;
  return Lumen::Turn(*ContainerSegments, degrees, seconds, easing);
}

void UIWheel::CalculateLandingAngle() {
  const auto count = static_cast<std::int32_t>(segments_.size());
  // There is nothing to divide by; the earlier angle and time stay.
  if (count == 0) return;
  // Segment 3 of 8 gives 3 * 360 / 8 - 720 = -585 degrees, which looks the same as 135, and the
  // slowing takes 8 * .35 = 2.8 seconds.
  endRotation_ = static_cast<float>(landingSegment_ * 360 / count - 720);
  slowingSeconds_ = count * SlowingSecondsPerSegment;
}

Ref<Tween> UIWheel::SlowDownImmediatelyTween() {
  return Lumen::Turn(*ContainerSegments, endRotation_, FastSpinDuration);
}

void UIWheel::Land() {
  DisarmPointer();
  // It would move the segments along when their order changes.
  layout_ = ContainerSegments->Owner().Get<Lumen::RadialLayout>();
  if (layout_) layout_->SetEnabled(false);

  const auto landed = static_cast<std::size_t>(landingSegment_);
  // A negative index becomes a huge one in the cast and fails here too; then there is no winner,
  // but the landing is still announced.
  if (landed < segments_.size() && segments_[landed]) {
    winner_ = segments_[landed];
    winner_->Transform().SetLastSibling();
    Highlight(*winner_, true);
  }
  OnWheelLanded.Raise();
}

void UIWheel::StopSpin() {
  if (spin_) spin_->Stop();
  ContainerSegments->SetLocalAngle(0);
}

void UIWheel::StartIdleSpin() {
  ArmPointer();
  // The default of .1 loops gives 36 degrees a second.
  TurnTo(IdleSpinLoopsPerSecond * -360 * IdleSpinTime, IdleSpinTime, Easing::Linear, Forward)->Start();
}

void UIWheel::StopIdleSpin() { Tween::StopAll(ContainerSegments.Get()); }

void UIWheel::Reset() {
  StopSpin();
  StopIdleSpin();
  DisarmPointer();
}

void UIWheel::Empty() {
  for (const auto& segment : ContainerSegments->Owner().Children()) segment->Destroy();
  // The segments built next need the layout that the landing switched off.
  if (layout_) layout_->SetEnabled(true);
}

void UIWheel::ArmPointer() {
  DisarmPointer();  // who listens twice hears every hit twice
  // Without a collider nobody listens, so OnWheelPointerHit isn't raised either.
  if (!PointerCollider) return;
  for (const auto& detector : DetectorsBelow(*ContainerSegments)) {
    detector->CollisionDetected.Add(this, &UIWheel::FlickPointer);
  }
  if (!PointerCollider->Get<Lumen::Body>()) PointerCollider->Add<Lumen::Body>();
}

void UIWheel::DisarmPointer() {
  for (const auto& detector : DetectorsBelow(*ContainerSegments)) {
    detector->CollisionDetected.Remove(this, &UIWheel::FlickPointer);
  }
}

void UIWheel::FlickPointer() {
  if (Pointer) {
    const auto turn = [pointer = Pointer](float degrees, double seconds) {
      return [pointer, degrees, seconds] { return Lumen::TurnInWorld(*pointer, degrees, seconds); };
    };
    // A new hit cuts off the swing of the one before.
    Tween::StopAll(Pointer.Get());
    // The numbers of the flick are read now, so a new phase doesn't change a swing under way.
    // Forward goes to 40, then -15, then 0, in .55 seconds.
    Sequence::Make(Pointer.Get())
        ->Add(turn(flick_->Away, flick_->AwaySeconds))
        ->Add(turn(flick_->Back, flick_->BackSeconds))
        ->Add(turn(0, .05))
        ->Start();
  }
  OnWheelPointerHit.Raise();
}

}  // namespace Veltro
