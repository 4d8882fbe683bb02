/*
 * Finds an object by its path, optionally gives it new anchors, and tweens it from where it then
 * is to the target.
 */
#include "framework/ui/effects/LerpObjectToPosition.h"

#include "base/Classes.h"
#include "lumen/motion/Tween.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(LerpObjectToPosition, (Lumen::Component),
         (MainParent, ObjectName, ChangeAnchors, MinAnchors, MaxAnchors, LerpTime, TargetPosition, BeginLerp))

void LerpObjectToPosition::BeginLerp() {
  Lumen::RectTransform& moved = MainParent->Owner().Find(ObjectName)->Rectangle();
  if (ChangeAnchors) {  // without a jump
    const Lumen::Vector2 before = (moved.AnchorMin() + moved.AnchorMax()) / 2;
    moved.SetAnchorMin(MinAnchors);
    moved.SetAnchorMax(MaxAnchors);
    const Lumen::Vector2 room = moved.Owner().Parent()->Rectangle().Rect().Size();
    // Moving the anchors' centre from .5 to 0 in a parent 100 wide adds 50, which cancels the
    // shift.
    moved.SetAnchoredPosition(moved.AnchoredPosition() + (before - (MinAnchors + MaxAnchors) / 2) * room);
  }
  // An earlier tween would go on pulling towards its own target.
  Lumen::Tween::StopAll(this);
  // The object may be gone before the tween ends.
  const auto place = [object = Lumen::Handle(&moved)](Lumen::Vector2 position) {
    if (object) object->SetAnchoredPosition(position);
  };
  Lumen::Tween::Make(this, moved.AnchoredPosition(), TargetPosition, LerpTime, place)->Start();
}

}  // namespace Veltro
