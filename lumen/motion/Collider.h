#pragma once

#include <cstdint>
#include <limits>
#include <vector>

#include "lumen/scene/Listed.h"
#include "lumen/scene/Values.h"

namespace Lumen {

// A box on an object of the scene, turned and scaled with it.
class Collider : public Listed<Collider> {
 public:
  Vector2 Offset;  // of its middle
  Vector2 Size{1, 1};

  bool Contains(Vector3 point) const;
  bool Overlaps(const Collider& other) const;
};

// A component beside a collider hears when another one begins to overlap it.
class IOverlapHandler {
 public:
  virtual ~IOverlapHandler() = default;
  virtual void WhenOverlapped(Collider& other) = 0;
};

// Beside a collider that code moves: each fixed step it is compared with all the others.
class Body : public Component {
 protected:
  void EachFixedStep() override;
  void WhenDisabled() override { touched_.clear(); }

 private:
  std::vector<Handle<Collider>> touched_;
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
