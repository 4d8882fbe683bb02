/*
 * Notes where the listed objects rest when a press begins, and moves them between those places and
 * the shifted ones as the pointer leaves, returns or lets go.
 */
#include "framework/ui/effects/ButtonOffset.h"

#include <utility>

#include "base/Classes.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(ButtonOffset, (Lumen::Component),
         (Button, Offset, ObjectsToOffset, PointerDown, PointerUp, PointerEnter, PointerExit))

void ButtonOffset::PointerDown() {
  if (!Button->Interactable()) return;
  // A second press while held must not note shifted places as resting ones.
  if (!std::exchange(pressed_, true)) {
    places_.clear();
    for (const auto& object : ObjectsToOffset) {
      places_.push_back(object ? object->AnchoredPosition() : Lumen::Vector2());
    }
  }
  Place(Offset);
}

void ButtonOffset::PointerUp() {
  // This must come before the flag is cleared, since PointerExit does nothing without it.
  PointerExit();
  pressed_ = false;
}

void ButtonOffset::PointerEnter() {
  if (pressed_) Place(Offset);
}

void ButtonOffset::PointerExit() {
  if (pressed_) Place({});
}

void ButtonOffset::Place(Lumen::Vector2 offset) {
  for (std::size_t i = 0; i < places_.size(); ++i) {
    if (ObjectsToOffset[i]) ObjectsToOffset[i]->SetAnchoredPosition(places_[i] + offset);
  }
}

}  // namespace Veltro
