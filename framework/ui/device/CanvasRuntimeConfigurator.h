#pragma once

#include <string>

#include "lumen/scene/Component.h"

namespace Lumen {
class Canvas;
}

namespace Veltro {

// Gives a canvas its place among the others whenever it is enabled.
class CanvasRuntimeConfigurator : public Lumen::Component {
 public:
  bool _overrideSorting = false;  // the two below count only then
  std::int32_t _sortingOrder = 0;
  std::string _sortingLayerName;
  Lumen::Handle<Lumen::Canvas> _canvas;

 protected:
  void WhenEnabled() override;
};

}  // namespace Veltro
