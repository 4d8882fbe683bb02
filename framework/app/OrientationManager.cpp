/*
 * Turns the screen in a routine that lasts several frames: it waits for the turn before, locks
 * rotation, sets the orientation, looks at it again a frame later and calls back. The guard object
 * holds the busy flag and the lock for the length of its scope, so both are released even if the
 * callback throws.
 */
#include "framework/app/OrientationManager.h"

namespace Veltro {

using Lumen::Screen;

namespace {

void Allow(bool portrait, bool landscape) {
  using enum Lumen::ScreenOrientation;
  Screen::SetAllowed(Portrait, portrait);
  Screen::SetAllowed(PortraitUpsideDown, portrait);
  Screen::SetAllowed(LandscapeLeft, landscape);
  Screen::SetAllowed(LandscapeRight, landscape);
}

}  // namespace

// However a turn ends, the next one can begin and the screen follows the device again.
class OrientationManager::Turn {
 public:
  explicit Turn(OrientationManager& manager) : manager_(manager) {
    manager_.operationInProgress_ = true;
    RemoveAutoRotation();
  }
  Turn(const Turn&) = delete;
  ~Turn() {
    SetAutoRotation(IsPortait(manager_.currentOrientation_));
    manager_.operationInProgress_ = false;
  }

 private:
  OrientationManager& manager_;
};

void OrientationManager::InitializeOrientations() {
  currentOrientation_ = lastOrientation_ = Screen::Orientation();
}

Lumen::Routine OrientationManager::ChangeOrientation(Orientation orientation, Listener<> callback,
                                                     bool saveLastOrientation) {
  if (!IsSupportedOrientation(orientation)) co_return;
  while (operationInProgress_) co_yield Lumen::NextFrame{};
  // Compared only after the wait, since the turn before may have changed currentOrientation_.
  if (!HasSameOrientation(orientation, currentOrientation_)) {
    const Turn turn(*this);
    // Has to be chosen before the next line overwrites lastOrientation_, which would lose the
    // orientation to come back to.
    currentOrientation_ = GetLastSavedOrientationIfCompatible(orientation);
    if (saveLastOrientation) lastOrientation_ = Screen::Orientation();
    co_yield Lumen::EndOfFrame{};
    Screen::SetOrientation(currentOrientation_);
    co_yield Lumen::EndOfFrame{};
    // A second attempt, for a screen that hasn't taken the orientation over by the end of the
    // following frame.
    if (Screen::Orientation() != currentOrientation_) Screen::SetOrientation(currentOrientation_);
    if (callback) callback();
  } else if (callback) {
    callback();
  }
}

bool OrientationManager::IsSupportedOrientation(Orientation orientation) const {
  return orientation == Orientation::Portrait || orientation == Orientation::LandscapeLeft;
}

bool OrientationManager::IsPortait(Orientation orientation) {
  return orientation == Orientation::Portrait || orientation == Orientation::PortraitUpsideDown;
}

OrientationManager::Orientation OrientationManager::GetLastSavedOrientationIfCompatible(
    Orientation orientation) const {
  // With LandscapeRight saved and the screen in Portrait, a request for LandscapeLeft gives
  // LandscapeRight. If the screen already lies in landscape, the request is taken as it is.
  const bool fits = HasSameOrientation(orientation, lastOrientation_) &&
                    !HasSameOrientation(orientation, Screen::Orientation());
  return fits ? lastOrientation_ : orientation;
}

void OrientationManager::RemoveAutoRotation() { Allow(false, false); }

void OrientationManager::SetAutoRotation(bool isPortrait) {
  Screen::SetOrientation(Orientation::Automatic);
  Allow(isPortrait, !isPortrait);
}

}  // namespace Veltro
