#pragma once

#include "backend/api/EbrixRequestFactory.h"
#include "platform/context/IApplicationContext.h"
#include "platform/device/facts/IDeviceDataProvider.h"

namespace Veltro {

// Every request goes out with the token and the device of the moment.
class InternalEbrixRequestFactory final : public EbrixRequestFactory {
 public:
  InternalEbrixRequestFactory(Ref<IApplicationContext> app, std::string version)
      : EbrixRequestFactory(app->Platform(), std::move(version)), app_(std::move(app)) {}

  Text GetApiToken() const override { return app_->ApiToken(); }
  Text GetDeviceId() const override { return app_->Device()->DeviceId(); }

 private:
  const Ref<IApplicationContext> app_;
};

}  // namespace Veltro
