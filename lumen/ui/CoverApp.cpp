/*
 * Sets up a persistent canvas whose scaler is matched once, to the screen's shape at the call.
 */
#include "lumen/ui/CoverApp.h"

#include "lumen/device/Screen.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasScaler.h"

namespace Lumen {

void CoverApp(const Handle<Object>& root, int order) {
  root->Persist();
  root->Add<Canvas>()->Order = order;
  const auto scaler = root->Add<CanvasScaler>();
  scaler->SetReferenceResolution({720, 720});
  // 1280 by 720 gives 1; 720 by 1280 or a square gives 0.
  scaler->SetMatch(Screen::Width() > Screen::Height() ? 1 : 0);
}

}  // namespace Lumen
