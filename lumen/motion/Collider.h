#pragma once

#include <cstdint>
#include <limits>

#include "lumen/scene/Listed.h"
#include "lumen/scene/Values.h"

namespace Lumen {

// A box on an object of the scene, turned and scaled with it.
class Collider : public Listed<Collider> {
 public:
  Vector2 Offset;  // of its middle
  Vector2 Size{1, 1};

  bool Contains(Vector3 point) const;
};

// Beside a camera: colliders that it sees get the pointer, in front of or behind the canvases.
class ColliderCaster : public Listed<ColliderCaster> {
 public:
  // Of several that hit something the highest counts; a canvas has its order.
  virtual std::int32_t Priority() const { return std::numeric_limits<std::int32_t>::min(); }

  // The nearest one at that point of the screen.
  Handle<Object> HitAt(Vector2 point) const;
};

}  // namespace Lumen
