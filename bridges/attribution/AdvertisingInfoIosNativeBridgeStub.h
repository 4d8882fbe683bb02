#pragma once

#include "bridges/attribution/IAdvertisingInfoNativeBridge.h"

namespace Veltro {

// The editor has no advertising identifier.
class AdvertisingInfoIosNativeBridgeStub final : public IAdvertisingInfoNativeBridge {
 public:
  Ref<Promise<Text, bool>> RequestAdvertisingIdentifier() override;
};

}  // namespace Veltro
