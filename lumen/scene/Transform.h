#pragma once

#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Lumen {

// Where a step along each of its own axes leads, and its origin.
struct Pose {
  Vector3 X{1, 0, 0};
  Vector3 Y{0, 1, 0};
  Vector3 Z{0, 0, 1};
  Vector3 Origin;
};

// Where an object is, and its place among its siblings; later siblings are drawn on top. Every object has
// one, a RectTransform.
class Transform : public Component {
 public:
  virtual Vector3 LocalPosition() const = 0;
  virtual void SetLocalPosition(Vector3 position) = 0;
  Quaternion LocalRotation() const { return rotation_; }
  void SetLocalRotation(Quaternion rotation) { rotation_ = rotation; }
  Vector3 LocalScale() const { return scale_; }
  void SetLocalScale(Vector3 scale) { scale_ = scale; }

  Vector3 Position() const;
  void SetPosition(Vector3 position);
  Quaternion Rotation() const;
  void SetRotation(Quaternion rotation);
  // Product of all scales up to the root.
  Vector3 Scale() const;
  Pose WorldPose() const;

  // Degrees about z, in [0, 360).
  float LocalAngle() const { return rotation_.AngleZ(); }
  void SetLocalAngle(float degrees) { SetLocalRotation(Quaternion::AboutZ(degrees)); }

  // Along its own axes.
  void Move(Vector3 way) { SetLocalPosition(LocalPosition() + rotation_ * way); }

  Vector3 ToWorld(Vector3 local) const;
  Vector3 ToLocal(Vector3 world) const;
  Vector3 FromParent(Vector3 point) const;  // the last step of ToLocal

  int SiblingIndex() const;
  void SetSiblingIndex(int index);  // held within the siblings
  void SetFirstSibling() { SetSiblingIndex(0); }
  void SetLastSibling();

 private:
  const Transform* Above() const;

  Quaternion rotation_;
  Vector3 scale_{1, 1, 1};
};

}  // namespace Lumen
