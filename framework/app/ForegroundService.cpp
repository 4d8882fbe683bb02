/*
 * Stops the pushes when the app is paused and starts them again when it resumes.
 */
#include "framework/app/ForegroundService.h"

#include "bridges/realtime/IFayeModel.h"

namespace Veltro {

void ForegroundService::Initialize() {
  enabled_ = true;
  ModelLocator().OnPause.Add(this, &ForegroundService::WhenPaused);
}

void ForegroundService::WhenPaused(bool paused) {
  // While disabled, neither a pause nor a resume touches the connection.
  if (!enabled_) return;
  const auto pushes = Get<IFayeModel>();
  paused ? pushes->StopFaye() : pushes->StartFaye();
}

}  // namespace Veltro
