/*
 * Reduces finger and mouse input to at most one touch for a frame, in the coordinates that the
 * game expects.
 */
#include "games/kit/native/PavexTouch.h"

#include "lumen/device/Screen.h"

namespace Veltro {

using Lumen::TouchPhase;

std::optional<PavexTouch> PavexTouch::OfThisFrame(bool isWebHosted) {
  const auto finger = Lumen::Input::FirstFinger();
  const auto mouse = finger ? std::nullopt : Lumen::Input::MouseButton();
  if (!finger && !mouse) return {};
  if (finger && (finger->Phase == TouchPhase::Stationary || finger->Phase == TouchPhase::Canceled)) return {};

  const auto& [id, position, phase] = finger ? *finger : *mouse;
  // Input counts y from the bottom: on a screen 1080 high, 100 becomes 980 for a game that counts
  // from the top. The mouse gets the id 0.
  return PavexTouch{
      .Id = finger ? id : 0,
      .X = position.X,
      .Y = isWebHosted ? position.Y : static_cast<float>(Lumen::Screen::Height()) - position.Y,
      .Phase = phase == TouchPhase::Stationary ? TouchPhase::Moved : phase};  // a button that is held
}

}  // namespace Veltro
