#pragma once

#include "lumen/scene/Component.h"

namespace Lumen {
class LayoutElement;
}

namespace Veltro {

// Lets a layout element be at least as high as its own object.
class RefitLayoutComponent : public Lumen::Component {
 public:
  Lumen::ExplicitHandle<Lumen::LayoutElement> LayoutElement;

  // In the next frame, when the object has its new height.
  void Refit();

 protected:
  void WhenEnabled() override { Refit(); }

 private:
  Lumen::Routine RefitLater();
};

}  // namespace Veltro
