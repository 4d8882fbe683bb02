/*
 * Combines the groups on an object and above it, where a single no decides. Interactable has a
 * setter because its change must be counted; Alpha is read anew at each drawing.
 */
#include "lumen/ui/CanvasGroup.h"

#include "base/Classes.h"
#include "lumen/scene/Frames.h"

namespace Lumen {

DESCRIBE(CanvasGroup, (Component), (Alpha, Interactable, SetInteractable, BlocksHits))

void CanvasGroup::SetInteractable(bool interactable) {
  interactable_ = interactable;
  ++Frames::Current().TreeChanges;  // the controls below look anew
}

bool CanvasGroup::InteractableAt(const Object& object) {
  return object.AllAbove<CanvasGroup>([](const CanvasGroup& group) { return group.interactable_; });
}
bool CanvasGroup::BlocksHitsAt(const Object& object) {
  return object.AllAbove<CanvasGroup>([](const CanvasGroup& group) { return group.BlocksHits; });
}

}  // namespace Lumen
