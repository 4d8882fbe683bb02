/*
 * Gives an object its own wishes for the layout around it. It is entered in the object's rectangle
 * while enabled, and changes are reported only then.
 */
#include "lumen/ui/LayoutElement.h"

#include <utility>

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

DESCRIBE(LayoutElement, (Component),
         (Ignored, SetIgnored, MinimumWidth, SetMinimumWidth, MinimumHeight, SetMinimumHeight, PreferredWidth,
          SetPreferredWidth, PreferredHeight, SetPreferredHeight, FlexibleWidth, SetFlexibleWidth,
          FlexibleHeight, SetFlexibleHeight))

void LayoutElement::WhenEnabled() {
  Owner().Rectangle().element_ = this;
  Changed();
}

void LayoutElement::WhenDisabled() {
  RectTransform& rectangle = Owner().Rectangle();
  // Leaves alone another element that has taken its place.
  if (rectangle.element_ == this) rectangle.element_ = nullptr;
  Changed();
}

void LayoutElement::SetIgnored(bool ignored) {
  if (std::exchange(ignored_, ignored) != ignored && Running()) Changed();
}

void LayoutElement::Set(float& value, float to) {
  // A new number changes only what this object wishes for, so its siblings needn't be counted
  // anew.
  if (std::exchange(value, to) != to && Running()) Owner().Rectangle().Remeasure();
}

void LayoutElement::Changed() {
  Owner().Rectangle().Remeasure();
  // Whether it is ignored decides which children the parent's layout places, so the parent has to
  // hear of it too. A root has none to tell.
  if (const auto parent = Owner().Parent()) parent->Rectangle().ChildrenChanged();
}

}  // namespace Lumen
