#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/Text.h"

namespace Veltro {

// Tells AppsFlyer which advertisement brought the player, and what the player buys.
class IAppsFlyerTracker {
 public:
  virtual ~IAppsFlyerTracker() = default;

  virtual void SetUserId(Text id) = 0;
  virtual void SetEventReportingEnabled(bool enabled) = 0;
  virtual void SetCurrencyCode(std::string code) = 0;
  virtual std::string AppsFlyerId() const = 0;

  virtual void TrackPayment(std::string_view currency, std::string_view price, std::int32_t quantity) = 0;
  // By its push token, AppsFlyer notices when the app is removed from the device.
  virtual void UpdatePushDeviceToken(const Text& token) = 0;
};

}  // namespace Veltro
