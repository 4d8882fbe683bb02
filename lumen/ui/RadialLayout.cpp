/*
 * Spreads the active children evenly over a full circle, and works out all places anew when the
 * component is enabled, its radius is set or the children change.
 */
#include "lumen/ui/RadialLayout.h"

#include <vector>

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

DESCRIBE(RadialLayout, (Component), (Radius, SetRadius))

void RadialLayout::SetRadius(float radius) {
  radius_ = radius;
  if (Running()) Arrange();
}

void RadialLayout::WhenChildrenChanged() {
  if (Running()) Arrange();
}

void RadialLayout::Arrange() {
  std::vector<Handle<Object>> children = Owner().Children();
  std::erase_if(children, [](const auto& child) { return !child->Active(); });
  const Vector2 middle = Owner().Rectangle().Pivot();
  for (std::size_t i = 0; i < children.size(); ++i) {
    RectTransform& child = children[i]->Rectangle();
    // Four children get turns of 0, -90, -180 and -270 degrees, so the second lies to the right.
    const Quaternion turn =
        Quaternion::AboutZ(-360 * static_cast<float>(i) / static_cast<float>(children.size()));
    // With both anchors on the pivot, the anchored position is an offset from it.
    child.SetAnchorMin(middle);
    child.SetAnchorMax(middle);
    child.SetAnchoredPosition((turn * Vector3{0, radius_}).Flat());
    child.SetLocalRotation(turn);
  }
}

}  // namespace Lumen
