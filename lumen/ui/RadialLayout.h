#pragma once

#include "lumen/scene/Component.h"

namespace Lumen {

// Places the active children on a circle around its object's pivot, clockwise and from the top, each turned
// with its place. Disabled, it leaves them where they are.
class RadialLayout : public Component {
 public:
  float Radius() const { return radius_; }  // to the children's pivots
  void SetRadius(float radius);

  void Arrange();

 protected:
  void WhenEnabled() override { Arrange(); }
  void WhenChildrenChanged() override;

 private:
  float radius_ = 0;
};

}  // namespace Lumen
