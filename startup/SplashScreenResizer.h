#pragma once

#include "lumen/scene/Component.h"

namespace Veltro {

// Makes its picture as wide as the screen and half as high.
class SplashScreenResizer : public Lumen::Component {
 protected:
  void WhenCreated() override;
};

}  // namespace Veltro
