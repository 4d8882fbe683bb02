#pragma once

#include "lumen/scene/Component.h"

namespace Lumen {
class RectTransform;
}

namespace Veltro {

// Takes rows from the grid beside it until it is no higher than the viewport. One always stays.
class AdjustGridLayoutRowsForHeight : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::RectTransform> _viewport;

 protected:
  void WhenStarted() override;
};

}  // namespace Veltro
