#include "lumen/ui/ClipRect.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

DESCRIBE(ClipRect, (Component), ())

bool ClipRect::Shows(const Object& object, Vector2 point) {
  for (auto clip = object.GetAbove<ClipRect>(); clip;) {
    const RectTransform& rectangle = clip->Owner().Rectangle();
    if (clip->Running() && !rectangle.Rect().Contains(rectangle.ToLocal(point).Flat())) return false;
    const auto above = clip->Owner().Parent();
    clip = above ? above->GetAbove<ClipRect>() : nullptr;
  }
  return true;
}

}  // namespace Lumen
