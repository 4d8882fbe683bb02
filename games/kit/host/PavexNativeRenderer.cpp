/*
 * Looks up the Pavex model once at the start and has it draw after the camera has rendered;
 * without a model it merely logs a warning.
 */
#include "games/kit/host/PavexNativeRenderer.h"

#include "base/Classes.h"
#include "core/log/Log.h"
#include "games/kit/host/IPavexModel.h"

namespace Veltro {

DESCRIBE(PavexNativeRenderer, (ModelLocatorBehaviour), ())

void PavexNativeRenderer::WhenStarted() { pavexModel_ = Get<IPavexModel>(); }

void PavexNativeRenderer::WhenCameraRendered() {
  if (!pavexModel_) return Log::Warn(this, "PavexModel is null, cannot Render the Pavex Game");
  pavexModel_->RenderGame();
}

}  // namespace Veltro
