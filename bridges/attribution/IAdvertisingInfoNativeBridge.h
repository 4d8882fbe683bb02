#pragma once

#include "core/promises/Promise.h"

namespace Veltro {

// Asks the device under which identifier advertisers know it, and whether the player lets them use it.
class IAdvertisingInfoNativeBridge {
 public:
  virtual ~IAdvertisingInfoNativeBridge() = default;

  virtual Ref<Promise<Text, bool>> RequestAdvertisingIdentifier() = 0;
};

}  // namespace Veltro
