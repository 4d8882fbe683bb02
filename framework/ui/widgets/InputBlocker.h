#pragma once

#include "lumen/scene/Component.h"
#include "lumen/ui/PointerEvent.h"

namespace Veltro {

// Lies behind its siblings and takes the clicks that none of them wants, so that nothing further behind gets
// them.
class InputBlocker : public Lumen::Component, public Lumen::IPointerClickHandler {
 public:
  void WhenClicked(const Lumen::PointerEvent&) override {}

 protected:
  void WhenStarted() override { StartRoutine(MoveBehindSiblings()); }

 private:
  Lumen::Routine MoveBehindSiblings();
};

}  // namespace Veltro
