/*
 * Compares the picture with the screen in pixels, but sizes the frame in units of the canvas above
 * it.
 */
#include "framework/ui/widgets/RectTransformResize.h"

#include "base/Classes.h"
#include "framework/ui/device/CanvasRectTransfrom.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(RectTransformResize, (Lumen::Component), (percentage, RectTransfrom))

void RectTransformResize::ReSizeFrame(const Lumen::Texture& texture) {
  const auto canvas = Owner().GetAbove<CanvasRectTransfrom>();
  // The picture must be smaller: at 50 percent of a screen 1000 wide, 499 fits and 500 doesn't.
  // Both directions must fit to get the share.
  const auto exceeds = [this](int screen, int picture) { return percentage * screen / 100 > picture; };
  const bool fits =
      exceeds(Lumen::Screen::Width(), texture.Width()) && exceeds(Lumen::Screen::Height(), texture.Height());
  RectTransfrom->SetSizeDelta(Lumen::Vector2{canvas->Width(), canvas->Height()} *
                              (fits ? percentage / 100 : 1));
}

}  // namespace Veltro
