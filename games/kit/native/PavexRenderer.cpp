/*
 * Passes a render function and its event number to the screen's painter and then discards the
 * painter's state; without a painter it does nothing.
 */
#include "games/kit/native/PavexRenderer.h"

#include "lumen/device/Screen.h"
#include "lumen/drawing/Painter.h"

namespace Veltro {

void PavexRenderer::Render(PavexRenderFunction function, std::int32_t event) {
  Lumen::Painter* painter = Lumen::Screen::Painter();
  if (!painter) return;
  painter->NativeEvent(function, event);
  painter->DiscardState();
}

}  // namespace Veltro
