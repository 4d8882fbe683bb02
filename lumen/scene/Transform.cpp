/*
 * Converts points, rotations and scales between an object's own space and the world by walking up
 * its parents. Nothing in world terms is stored here: the getters compute it on each call, and the
 * setters turn it into a local value. The second half moves an object among its siblings, which
 * are the parent's children or, for a root, the Roots of the current Frames.
 */
#include "lumen/scene/Transform.h"

#include <algorithm>

#include "base/Classes.h"
#include "lumen/scene/Frames.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

DESCRIBE(Transform, (Component),
         (LocalPosition, SetLocalPosition, LocalScale, SetLocalScale, LocalAngle, SetLocalAngle))

const Transform* Transform::Above() const {
  const Object* parent = Owner().parent_;
  return parent ? parent->transform_ : nullptr;
}

Vector3 Transform::ToWorld(Vector3 local) const {
  // Each level scales, then turns, then shifts. With scale 2, a quarter turn about z and position
  // (5, 0), the point (1, 0) becomes (2, 0), then (0, 2), then (5, 2).
  for (const Transform* at = this; at; at = at->Above()) {
    const Vector3 position = at->LocalPosition();  // may first lay out, and so scale, a canvas
    local = position + at->rotation_ * (local * at->scale_);
  }
  return local;
}

Vector3 Transform::ToLocal(Vector3 world) const {
  const Transform* above = Above();
  // The outermost transform is undone first, hence the recursion before the own step.
  return FromParent(above ? above->ToLocal(world) : world);
}

Vector3 Transform::FromParent(Vector3 point) const {
  return rotation_.Inverse() * (point - LocalPosition()) / scale_;
}

Vector3 Transform::Position() const {
  const Transform* above = Above();
  return above ? above->ToWorld(LocalPosition()) : LocalPosition();
}

void Transform::SetPosition(Vector3 position) {
  const Transform* above = Above();
  SetLocalPosition(above ? above->ToLocal(position) : position);
}

Quaternion Transform::Rotation() const {
  const Transform* above = Above();
  return above ? above->Rotation() * rotation_ : rotation_;
}

void Transform::SetRotation(Quaternion rotation) {
  const Transform* above = Above();
  // Rotation() has the parent's part on the left, so its inverse must go on the left too.
  SetLocalRotation(above ? above->Rotation().Inverse() * rotation : rotation);
}

Vector3 Transform::Scale() const {
  const Transform* above = Above();
  return above ? above->Scale() * scale_ : scale_;
}

Pose Transform::WorldPose() const {
  Pose pose;
  for (const Transform* at = this; at; at = at->Above()) {
    const Vector3 position = at->LocalPosition();  // may first lay out, and so scale, a canvas
    for (Vector3* way : {&pose.X, &pose.Y, &pose.Z, &pose.Origin}) {
      *way = *way * at->scale_;
      if (at->rotation_ != Quaternion()) *way = at->rotation_ * *way;
    }
    // Only the origin is shifted; the axes are directions.
    pose.Origin = pose.Origin + position;
  }
  return pose;
}

int Transform::SiblingIndex() const {
  const auto& siblings = Owner().parent_ ? Owner().parent_->children_ : Frames::Current().Roots;
  const auto at = std::ranges::find(siblings, &Owner(), &std::shared_ptr<Object>::get);
  return static_cast<int>(at - siblings.begin());
}

void Transform::SetSiblingIndex(int index) {
  auto& siblings = Owner().parent_ ? Owner().parent_->children_ : Frames::Current().Roots;
  const auto from = siblings.begin() + SiblingIndex();
  // The siblings include the owner, so there is at least one and the upper bound is never
  // negative.
  const auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  if (from == to) return;
  // Those in between close up and keep their order: A of A B C D moved to 2 gives B C A D.
  if (from < to) std::rotate(from, from + 1, to + 1);
  if (to < from) std::rotate(to, from, from + 1);
  ++Frames::Current().TreeChanges;
  if (const auto parent = Owner().Parent()) {
    parent->Rectangle().ChildrenChanged();
    Object::TellChildrenChanged(parent);
  }
}

void Transform::SetLastSibling() { SetSiblingIndex(INT32_MAX); }

}  // namespace Lumen
