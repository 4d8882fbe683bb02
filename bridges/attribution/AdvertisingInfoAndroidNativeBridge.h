#pragma once

#include "bridges/attribution/IAdvertisingInfoNativeBridge.h"
#include "lumen/device/Facts.h"

namespace Veltro {

// Asks the system or, where that has no such question, looks into its settings.
class AdvertisingInfoAndroidNativeBridge final : public IAdvertisingInfoNativeBridge {
 public:
  using SystemRequest = decltype(&Lumen::Facts::RequestAdvertisingIdentifier);

  explicit AdvertisingInfoAndroidNativeBridge(SystemRequest ask = &Lumen::Facts::RequestAdvertisingIdentifier)
      : ask_(ask) {}

  Ref<Promise<Text, bool>> RequestAdvertisingIdentifier() override;

 private:
  const SystemRequest ask_;
};

}  // namespace Veltro
