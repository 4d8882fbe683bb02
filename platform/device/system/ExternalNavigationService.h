#pragma once

#include "platform/device/system/NativeUtils.h"

namespace Veltro {

class IExternalNavigationService {
 public:
  virtual ~IExternalNavigationService() = default;
};

// Keeps what leads out of the app and back.
class ExternalNavigationService final : public IExternalNavigationService {
 public:
  explicit ExternalNavigationService(Ref<INativeUtils> nativeUtils) : nativeUtils_(std::move(nativeUtils)) {}

 private:
  const Ref<INativeUtils> nativeUtils_;
};

}  // namespace Veltro
