/*
 * Builds tweens that turn a transform about z, one through its local angle and one through its
 * world rotation; callers start them.
 */
#include "lumen/motion/Turn.h"

#include <cmath>

#include "lumen/scene/Transform.h"

namespace Lumen {

Veltro::Ref<Tween> Turn(Transform& transform, float degrees, double seconds, Easing easing) {
  return Tween::Make(&transform, transform.LocalAngle(), degrees, seconds, &Transform::SetLocalAngle, easing);
}

Veltro::Ref<Tween> TurnInWorld(Transform& transform, float degrees, double seconds, Easing easing) {
  const float from = transform.Rotation().AngleZ();
  // From 350 to 10 the remainder of -340 is 20, so it runs on to 370.
  const float way = std::remainder(degrees - from, 360.f);
  const auto show = [&transform](float angle) { transform.SetRotation(Quaternion::AboutZ(angle)); };
  return Tween::Make(&transform, from, from + way, seconds, show, easing);
}

}  // namespace Lumen
