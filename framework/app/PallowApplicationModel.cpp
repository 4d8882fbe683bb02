#include "framework/app/PallowApplicationModel.h"

#include "core/log/Log.h"
#include "lumen/device/Screen.h"

namespace Veltro {
namespace {

void ApplyDefaultOrientation() {
  using Lumen::Screen;
  using enum Lumen::ScreenOrientation;
  Screen::SetAllowed(LandscapeLeft, true);
  Screen::SetAllowed(LandscapeRight, true);
  Screen::SetAllowed(Portrait, false);
  Screen::SetAllowed(PortraitUpsideDown, false);
  Screen::SetOrientation(Automatic);
}

}  // namespace

void PallowApplicationModel::ConfigureApplication() {
  ApplicationModel::ConfigureApplication();
  ApplyDefaultOrientation();
}

void PallowApplicationModel::Reset() {
  backgroundMusicEnabled_.Set(false);
  ApplicationModel::Reset();
}

void PallowApplicationModel::RestartApplication() {
  if (IsRestartEnabled()) {
    Log::Info(this, "RestartApplication");
    ApplyDefaultOrientation();
  }
  ApplicationModel::RestartApplication();
}

}  // namespace Veltro
