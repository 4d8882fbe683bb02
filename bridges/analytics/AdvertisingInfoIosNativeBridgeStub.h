#pragma once

#include "bridges/analytics/IAdvertisingInfoNativeBridge.h"

namespace Veltro {

// The editor has no advertising identifier.
class AdvertisingInfoIosNativeBridgeStub final : public IAdvertisingInfoNativeBridge {
 public:
  Ref<Promise<Text, bool>> RequestAdvertisingIdentifier() override;
};

}  // namespace Veltro
