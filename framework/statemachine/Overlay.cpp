/*
 * Dims what lies behind a layer while an overlay is on it. The watcher hands its image to an
 * overlay, which switches it on at once and off when destroyed.
 */
#include "framework/statemachine/Overlay.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Image.h"

namespace Veltro {

DESCRIBE(Overlay, (Lumen::Component), ())
DESCRIBE(OverlayWatcher, (Lumen::Component), (Image))

void Overlay::SetImage(const Lumen::Handle<Lumen::Image>& image) {
  if (!image) return;
  image_ = image;
  image_->SetEnabled(true);
}

void Overlay::WhenDestroyed() {
  if (image_) image_->SetEnabled(false);
}

void OverlayWatcher::WhenChildrenChanged() {
  if (Owner().ChildCount() == 0) {
    Image->SetEnabled(false);
  } else if (const auto overlay = Owner().GetBelow<IOverlay>()) {
    // Lent anew at each change, so a remaining overlay switches on what a destroyed one switched
    // off.
    overlay->SetImage(Image);
  }
}

}  // namespace Veltro
