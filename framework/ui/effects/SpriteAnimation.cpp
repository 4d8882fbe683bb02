/*
 * Shows a list of sprites one after another on the image of its own object. Show sets a sprite
 * together with the time when the next is due, and EachFrame waits for that time.
 */
#include "framework/ui/effects/SpriteAnimation.h"

#include "base/Classes.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Image.h"

namespace Veltro {

DESCRIBE(SpriteAnimation, (Lumen::Component), (Sprites, FramesPerSecond, Looping))

void SpriteAnimation::WhenStarted() {
  image_ = Owner().Get<Lumen::Image>();
  if (!Sprites.empty()) Show(0);
}

void SpriteAnimation::EachFrame() {
  if (Sprites.empty() || FramesPerSecond <= 0 || Lumen::FrameTime::Now() < nextFrameTime_) return;
  if (index_ + 1 < Sprites.size()) {
    Show(index_ + 1);
  } else if (Looping) {
    Show(0);
  } else {
    // Reached only when the last sprite has had its full time.
    Owner().SetActive(false);
  }
}

void SpriteAnimation::Show(std::size_t index) {
  index_ = index;
  image_->SetSprite(Sprites[index]);
  // Counts from now, so a slow frame delays the rest instead of skipping sprites. At 10 frames a
  // second each stays for .1 seconds.
  nextFrameTime_ = Lumen::FrameTime::Now() + (FramesPerSecond > 0 ? 1 / double{FramesPerSecond} : 0);
}

}  // namespace Veltro
