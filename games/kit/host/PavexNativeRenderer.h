#pragma once

#include "framework/mvp/ModelLocatorBehaviour.h"

namespace Veltro {

class IPavexModel;

// On a camera, it draws the present game over what that camera has drawn.
class PavexNativeRenderer : public ModelLocatorBehaviour {
 private:
  void WhenStarted() override;
  void WhenCameraRendered() override;

  Lumen::Handle<IPavexModel> pavexModel_;
};

}  // namespace Veltro
