#pragma once

#include <string>
#include <vector>

#include "base/Text.h"
#include "core/log/Log.h"

namespace Veltro {

// Hands orders to the plug-in of one platform. What comes of them is told later, to IAppStoreNativeCallbacks;
// an order that throws has ended with that.
class IPurchasingNativeBridge {
 public:
  virtual ~IPurchasingNativeBridge() = default;

  virtual void Init() = 0;
  virtual void Fetch(const std::vector<std::string>& productIds) = 0;
  virtual void Purchase(const Text& productId) = 0;
  virtual void Finish(const Text& transactionId) = 0;
  virtual void Resync() = 0;

  virtual Veltro::LogLevel LogLevel() const = 0;
  virtual void SetLogLevel(Veltro::LogLevel level) = 0;
};

}  // namespace Veltro
