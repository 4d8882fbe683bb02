#pragma once

#include "bridges/attribution/IAdvertisingInfo.h"
#include "bridges/attribution/IAdvertisingInfoNativeBridge.h"

namespace Veltro {

// Asks the device once it is made, and keeps the answer. What can't be asked counts as done.
class AdvertisingInfo final : public Tracked, public IAdvertisingInfo {
 public:
  static const Ref<IAdvertisingInfo>& Instance();

  explicit AdvertisingInfo(Ref<IAdvertisingInfoNativeBridge> nativeBridge);

  bool IsSupported() const { return isSupported_; }
  bool HasDataAvailable() const override { return hasData_; }
  Text AdvertisingId() const override { return advertisingId_; }
  bool IsAdvertisingTrackingEnabled() const override { return isTrackingEnabled_; }
  Ref<Promise<>> RequestAdvertisingIdentifier() override;

 private:
  const Ref<IAdvertisingInfoNativeBridge> nativeBridge_;
  bool isSupported_ = false;
  bool hasData_ = false;
  Text advertisingId_;
  bool isTrackingEnabled_ = false;
};

}  // namespace Veltro
