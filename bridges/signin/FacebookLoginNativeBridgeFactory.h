#pragma once

#include "bridges/signin/facebook/FacebookLoginNativeBridges.h"

namespace Veltro::FacebookLogin {

// On iOS all share one bridge, as its plug-in answers nobody in particular.
class NativeBridgeFactory final : public INativeBridgeFactory {
 public:
  explicit NativeBridgeFactory(const IosPlugin& iosPlugin = {}) : iosPlugin_(iosPlugin) {}

  Ref<IFacebookLoginNativeBridge> Create() override;

 private:
  const IosPlugin iosPlugin_;
};

}  // namespace Veltro::FacebookLogin
