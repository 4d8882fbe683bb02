#include "lumen/ui/CanvasGroup.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"

namespace Lumen {

DESCRIBE(CanvasGroup, (Component), (Alpha, Interactable, BlocksHits))

namespace {

bool AllAllow(const Object& object, bool CanvasGroup::*what) {
  for (auto group = object.GetAbove<CanvasGroup>(); group;) {
    if (group->Running() && !((*group).*what)) return false;
    const auto above = group->Owner().Parent();
    group = above ? above->GetAbove<CanvasGroup>() : nullptr;
  }
  return true;
}

}  // namespace

bool CanvasGroup::InteractableAt(const Object& object) {
  return AllAllow(object, &CanvasGroup::Interactable);
}
bool CanvasGroup::BlocksHitsAt(const Object& object) { return AllAllow(object, &CanvasGroup::BlocksHits); }

}  // namespace Lumen
