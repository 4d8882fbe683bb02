/*
 * Turns the attitude sensor's reading into a shift of the rectangle's anchors. Angles are wrapped,
 * inverted and scaled, then the shifted pair is held inside the allowed area and applied.
 */
#include "framework/ui/effects/ParallaxImageMovement.h"

#include "base/Classes.h"
#include "lumen/device/Input.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(ParallaxImageMovement, (Lumen::Component),
         (XSensitivity, YSensitivity, MinPosition, MaxPosition, InvertX, InvertY, LandscapeMode))

namespace {

// 350 becomes -10, so that a small tilt to either side is a small number.
float Wrap(float angle) { return angle > 180 ? angle - 360 : angle; }

// Keeps the distance of the two.
void Hold(float& min, float& max, float lowest, float highest) {
  // Taken before either end changes: .9 to 1.9 under a limit of 1.2 becomes .2 to 1.2.
  const float size = max - min;
  if (min < lowest) {
    min = lowest;
    max = lowest + size;
  } else if (max > highest) {
    min = highest - size;
    max = highest;
  }
}

}  // namespace

void ParallaxImageMovement::WhenStarted() {
  // Every update adds to these starting anchors, not to the current ones, so shifts do not pile
  // up.
  min_ = Owner().Rectangle().AnchorMin();
  max_ = Owner().Rectangle().AnchorMax();
  Lumen::Input::SetSensesTilt(true);
}

void ParallaxImageMovement::EachFrame() {
  if (!Lumen::Input::SensesTilt()) return;
  const Lumen::Quaternion held = Lumen::Input::Attitude();
  // As a quaternion and its negative are the same rotation, this reverses the X and Y parts of the
  // turn and keeps Z.
  const Lumen::Vector3 angles = Lumen::Quaternion{held.X, held.Y, -held.Z, -held.W}.Angles();
  TestUpdatePosition(LandscapeMode ? Lumen::Vector2{angles.Y, angles.X} : angles.Flat());
}

void ParallaxImageMovement::ResetPosition() { ResetPosition(min_, max_); }

void ParallaxImageMovement::ResetPosition(Lumen::Vector2 min, Lumen::Vector2 max) {
  Owner().Rectangle().SetAnchorMin(min);
  Owner().Rectangle().SetAnchorMax(max);
}

Lumen::Vector3 ParallaxImageMovement::ConvertRotation(Lumen::Vector3 rotation) const {
  return {Wrap(rotation.X) * (InvertX ? -1.f : 1.f), Wrap(rotation.Y) * (InvertY ? -1.f : 1.f),
          Wrap(rotation.Z)};
}

void ParallaxImageMovement::TestUpdatePosition(Lumen::Vector2 rotation) {
  const Lumen::Vector2 way = ConvertRotation(rotation).Flat() * Lumen::Vector2{XSensitivity, YSensitivity};
  Lumen::Vector2 min = min_ + way;
  Lumen::Vector2 max = max_ + way;
  Hold(min.X, max.X, MinPosition.X, MaxPosition.X);
  Hold(min.Y, max.Y, MinPosition.Y, MaxPosition.Y);
  ResetPosition(min, max);
}

}  // namespace Veltro
