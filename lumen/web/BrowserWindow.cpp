/*
 * Passes pictures between two threads by swapping them under a lock. A picture that nobody has
 * taken gives way to the next, and its memory goes back to the giver.
 */
#include "lumen/web/BrowserWindow.h"

#include <utility>

namespace Lumen {

void BrowserWindow::Put(Picture& picture) {
  const std::scoped_lock lock(mutex_);
  std::swap(latest_, picture);
  isNew_ = true;
}

void BrowserWindow::Take(Veltro::Ref<Texture>& texture) {
  const std::scoped_lock lock(mutex_);
  if (!std::exchange(isNew_, false)) return;
  if (!texture) texture = Veltro::MakeRef<Texture>(latest_.Width, latest_.Height);
  texture->Exchange(latest_.Pixels, latest_.Width, latest_.Height);
}

}  // namespace Lumen
