#pragma once

#include "core/promises/Promise.h"

namespace Veltro {

// Under which identifier advertisers know the device, and whether the player lets them use it.
class IAdvertisingInfo {
 public:
  virtual ~IAdvertisingInfo() = default;

  virtual bool HasDataAvailable() const = 0;
  virtual Text AdvertisingId() const = 0;
  virtual bool IsAdvertisingTrackingEnabled() const = 0;
  virtual Ref<Promise<>> RequestAdvertisingIdentifier() = 0;
};

}  // namespace Veltro
