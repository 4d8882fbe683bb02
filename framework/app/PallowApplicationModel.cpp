/*
 * Keeps the app in landscape, when it is configured and again before a restart if restarting is
 * enabled. A reset switches the music off before the base class resets the rest.
 */
#include "framework/app/PallowApplicationModel.h"

#include "core/log/Log.h"
#include "framework/app/OrientationManager.h"

namespace Veltro {

void PallowApplicationModel::ConfigureApplication() {
  ApplicationModel::ConfigureApplication();
  OrientationManager::SetAutoRotation(false);
}

void PallowApplicationModel::Reset() {
  backgroundMusicEnabled_.Set(false);
  ApplicationModel::Reset();
}

void PallowApplicationModel::RestartApplication() {
  if (IsRestartEnabled()) {
    Log::Info(this, "RestartApplication");
    OrientationManager::SetAutoRotation(false);
  }
  ApplicationModel::RestartApplication();
}

}  // namespace Veltro
