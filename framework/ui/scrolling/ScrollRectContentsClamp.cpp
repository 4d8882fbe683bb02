/*
 * Compares the widths of content and viewport after each update and chooses the scroll view's
 * movement by them.
 */
#include "framework/ui/scrolling/ScrollRectContentsClamp.h"

#include "base/Classes.h"
#include "lumen/ui/ScrollView.h"

namespace Veltro {

DESCRIBE(ScrollRectContentsClamp, (Lumen::Component), (ScrollRect, Viewport, Contents))

void ScrollRectContentsClamp::AfterUpdates() {
  if (!ScrollRect) return;
  // A missing part counts as 0 wide. Equal widths, so also two missing parts, give Clamped.
  const auto width = [](const auto& part) { return part ? part->Rect().Width : 0; };
  ScrollRect->Movement =
      width(Viewport) < width(Contents) ? Lumen::ScrollMovement::Elastic : Lumen::ScrollMovement::Clamped;
}

}  // namespace Veltro
