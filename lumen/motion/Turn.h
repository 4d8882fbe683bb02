#pragma once

#include "lumen/motion/Tween.h"

namespace Lumen {

class Transform;

// Turns an object about z; the tween's owner is the transform. The angle is run through literally, from the
// present one in 0..360 and through all full turns on the way.
Veltro::Ref<Tween> Turn(Transform& transform, float degrees, double seconds, Easing easing = Easing::Linear);

// To an angle in the world, by the shortest way.
Veltro::Ref<Tween> TurnInWorld(Transform& transform, float degrees, double seconds,
                               Easing easing = Easing::Linear);

}  // namespace Lumen
