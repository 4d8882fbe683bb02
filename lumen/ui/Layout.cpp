/*
 * Connects a layout with the rectangle of its object and gives derived layouts the means to read
 * and place children. While enabled it is entered in the rectangle, and Refresh drops what was
 * remembered before it asks for new measuring.
 */
#include "lumen/ui/Layout.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/ContentFitter.h"
#include "lumen/ui/LayoutElement.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

DESCRIBE(Layout, (Component), ())

void Layout::WhenEnabled() {
  Owner().Rectangle().layout_ = this;
  Refresh();
}

void Layout::WhenDisabled() {
  RectTransform& rectangle = Owner().Rectangle();
  // Another layout may have entered itself meanwhile, and that one has to stay.
  if (rectangle.layout_ == this) rectangle.layout_ = nullptr;
}

void Layout::Refresh() {
  // Also while it isn't running, so that nothing outdated is left when it is enabled again.
  Forget();
  if (!Running()) return;
  Owner().Rectangle().Pend();
  Owner().Rectangle().Remeasure();
}

bool Layout::Places(const RectTransform& child) {
  return child.Owner().ActiveInHierarchy() && !(child.element_ && child.element_->Ignored());
}

std::int32_t& Layout::Number(RectTransform& child) { return child.item_; }

Wish Layout::Wished(const RectTransform& child, Axis axis, float width) { return child.Wished(axis, width); }

float Layout::Own(const RectTransform& child, Axis axis, float width) {
  const ContentFitter* fitter = child.fitter_;
  if (fitter && (axis == Axis::Horizontal ? fitter->Width() : fitter->Height())) {
    return child.Wished(axis, width).Preferred;
  }
  return axis == Axis::Horizontal ? child.sizeDelta_.X : child.sizeDelta_.Y;
}

void Layout::Place(RectTransform& child, Vector2 distance, Vector2 size) {
  static constexpr Vector2 UpperLeft{0, 1};
  const bool resized = size != child.sizeDelta_ || child.anchorMin_ != child.anchorMax_;
  child.anchorMin_ = child.anchorMax_ = UpperLeft;
  child.sizeDelta_ = size;
  // With distance {10, 20}, size {100, 40} and the pivot in the middle this is {60, -40}: Y counts
  // upwards from the upper edge.
  child.anchoredPosition_ = {distance.X + size.X * child.pivot_.X,
                             size.Y * (child.pivot_.Y - 1) - distance.Y};
  if (resized) child.SizeChanged();
}

}  // namespace Lumen
