/*
 * Finds out which boxes overlap and which box lies under a point of the screen. In each fixed step
 * a Body compares the collider beside it with all running ones, remembers those it touches, and
 * tells the handlers on both sides about the new ones. Overlaps works on corners in the world,
 * Contains in the box's own space, so both follow turning and scaling.
 */
#include "lumen/motion/Collider.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "base/Classes.h"
#include "lumen/drawing/Camera.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Transform.h"

namespace Lumen {

DESCRIBE(Collider, (Component), (Offset, Size))
DESCRIBE(Body, (Component), ())
DESCRIBE(ColliderCaster, (Component), ())

namespace {

using Corners = std::array<Vector2, 4>;

// The corners go around the box, so 1 and 3 are the neighbours of 0; AreParted takes its two sides
// from that. A box of size 2 at (5, 0) reaches from (4, -1) to (6, 1).
Corners CornersOf(const Collider& collider) {
  Corners corners{Vector2{-.5f, -.5f}, {.5f, -.5f}, {.5f, .5f}, {-.5f, .5f}};
  for (Vector2& corner : corners) {
    corner = collider.Owner().Transform().ToWorld(collider.Offset + collider.Size * corner).Flat();
  }
  return corners;
}

// Whether a line along one of the first box's sides runs between the two.
bool AreParted(const Corners& a, const Corners& b) {
  return std::ranges::any_of(std::array{a[1] - a[0], a[3] - a[0]}, [&](Vector2 side) {
    const auto along = [side](Vector2 corner) { return corner.X * side.X + corner.Y * side.Y; };
    const auto [low, high] = std::ranges::minmax(a, {}, along);
    const auto [otherLow, otherHigh] = std::ranges::minmax(b, {}, along);
    // Equality counts as parted, so boxes that merely touch don't overlap. A side without length
    // puts everything at 0, so such a box overlaps nothing.
    return along(high) <= along(otherLow) || along(otherHigh) <= along(low);
  });
}

// Any of them may destroy both.
void Tell(const Handle<Collider>& listening, const Handle<Collider>& entering) {
  if (!listening) return;
  for (const auto& handler : listening->Owner().GetAll<IOverlapHandler>()) {
    if (!handler || !entering) continue;
    Frames::Guard(nullptr, [&] { handler->WhenOverlapped(*entering); });
  }
}

}  // namespace

// A point on the edge counts as inside, unlike in Overlaps.
bool Collider::Contains(Vector3 point) const {
  const Vector2 within = Owner().Transform().ToLocal(point).Flat() - Offset;
  return std::abs(within.X) <= Size.X / 2 && std::abs(within.Y) <= Size.Y / 2;
}

bool Collider::Overlaps(const Collider& other) const {
  const Corners mine = CornersOf(*this);
  const Corners others = CornersOf(other);
  // Each call tries the sides of its first box alone, so turned boxes need both.
  return !AreParted(mine, others) && !AreParted(others, mine);
}

void Body::EachFixedStep() {
  const auto own = Owner().Get<Collider>();
  if (!own || !own->Running()) return;
  std::vector<Handle<Collider>> touched;
  std::vector<Handle<Collider>> entering;
  for (const auto& other : Collider::AllRunning()) {
    if (other == own || !own->Overlaps(*other)) continue;
    touched.push_back(other);
    const auto body = other->Owner().Get<Body>();
    // When both have a running body, the one with the lower id reports. Of 3 and 7, the body of 7
    // leaves it to 3 but still remembers the contact.
    const bool othersWork = body && body->Running() && other->Owner().Id() < Owner().Id();
    if (!othersWork && std::ranges::find(touched_, other) == touched_.end()) entering.push_back(other);
  }
  // Stored before any handler runs, since a handler may disable or destroy this body. The loop
  // below uses locals alone.
  touched_ = std::move(touched);
  for (const auto& other : entering) {
    Tell(own, other);
    Tell(other, own);
  }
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
    // What lies before the place in Z is left out. Of two at the same distance the later one in
    // the list wins.
    if (away < 0 || (nearest && away > distance)) continue;
    nearest = &object;
    distance = away;
  }
  return nearest;
}

}  // namespace Lumen
