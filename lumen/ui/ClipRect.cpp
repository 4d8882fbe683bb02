/*
 * Tests a screen point against the clips over an object, each in its own rectangle's local space,
 * so turned rectangles are tested exactly.
 */
#include "lumen/ui/ClipRect.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

DESCRIBE(ClipRect, (Component), ())

bool ClipRect::Shows(const Object& object, Vector2 point) {
  return object.AllAbove<ClipRect>([point](const ClipRect& clip) {
    const RectTransform& rectangle = clip.Owner().Rectangle();
    return rectangle.Rect().Contains(rectangle.ToLocal(point).Flat());
  });
}

}  // namespace Lumen
