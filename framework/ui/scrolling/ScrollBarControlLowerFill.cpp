/*
 * Passes each change of a scrollbar's value on to the vertical scale of an image.
 */
#include "framework/ui/scrolling/ScrollBarControlLowerFill.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Scrollbar.h"

namespace Veltro {

DESCRIBE(ScrollBarControlLowerFill, (Lumen::Component), (scrollbar, stretchedImaged))

void ScrollBarControlLowerFill::WhenStarted() {
  if (!stretchedImaged) stretchedImaged = Owner().Get<Lumen::Image>();
  // The scrollbar is used untested, so it must be set before the start.
  scrollbar->Changed.Add(this, &ScrollBarControlLowerFill::Stretch);
}

void ScrollBarControlLowerFill::Stretch(float value) {
  // The value is the scale itself: .25 gives a quarter of the full height, at unchanged width.
  stretchedImaged->Owner().Transform().SetLocalScale({1, value, 1});
}

}  // namespace Veltro
