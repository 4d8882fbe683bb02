/*
 * Copies its sorting settings to the canvas at each enabling; without the override, the canvas
 * keeps its own order and layer.
 */
#include "framework/ui/device/CanvasRuntimeConfigurator.h"

#include "base/Classes.h"
#include "lumen/ui/Canvas.h"

namespace Veltro {

DESCRIBE(CanvasRuntimeConfigurator, (Lumen::Component),
         (_overrideSorting, _sortingOrder, _sortingLayerName, _canvas))

void CanvasRuntimeConfigurator::WhenEnabled() {
  _canvas->OverrideSorting = _overrideSorting;
  if (!_overrideSorting) return;
  _canvas->Order = _sortingOrder;
  _canvas->SortingLayer = _sortingLayerName;
}

}  // namespace Veltro
