#pragma once

#include "base/Ref.h"
#include "games/engineclient/IHaldenConnection.h"
#include "lumen/device/App.h"

namespace Veltro {

class TovianNativeFactory {
 public:
  // The one connection. The platform says whose textures the games load.
  static Ref<IHaldenConnection> Setup(Lumen::RuntimePlatform texturePlatform, bool testMode);
};

}  // namespace Veltro
