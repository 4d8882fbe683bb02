#include "lumen/motion/Collider.h"

#include <cmath>

#include "base/Classes.h"
#include "lumen/drawing/Camera.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Transform.h"

namespace Lumen {

DESCRIBE(Collider, (Component), (Offset, Size))
DESCRIBE(ColliderCaster, (Component), ())

bool Collider::Contains(Vector3 point) const {
  const Vector2 within = Owner().Transform().ToLocal(point).Flat() - Offset;
  return std::abs(within.X) <= Size.X / 2 && std::abs(within.Y) <= Size.Y / 2;
}

Handle<Object> ColliderCaster::HitAt(Vector2 point) const {
  const auto camera = Owner().Get<Camera>();
  if (!camera || !camera->Running() || !camera->PixelRect().Contains(point)) return nullptr;
  const Vector3 place = camera->ScreenToWorld(point);
  Handle<Object> nearest;
  float distance = 0;
  for (const auto& collider : Collider::AllRunning()) {
    Object& object = collider->Owner();
    if (!(camera->Layers >> object.Layer() & 1) || !collider->Contains(place)) continue;
    const float away = object.Transform().Position().Z - place.Z;
    if (away < 0 || (nearest && away > distance)) continue;
    nearest = &object;
    distance = away;
  }
  return nearest;
}

}  // namespace Lumen
