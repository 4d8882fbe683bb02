#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/Event.h"
#include "base/Text.h"
#include "lumen/scene/Handle.h"

namespace Veltro {

// Tells AppsFlyer which advertisement brought the player, and what the player buys.
class IAppsFlyerTracker {
 public:
  virtual ~IAppsFlyerTracker() = default;

  Event<std::string> DidReceiveConversionData;  // JSON: how the player came to install the app
  Event<std::string> DidReceiveConversionDataWithError;
  Event<std::string> OnAppOpenAttribution;  // the same of what has opened it
  Event<std::string> OnAppOpenAttributionFailure;

  virtual void SetUserId(Text id) = 0;
  virtual void SetEventReportingEnabled(bool enabled) = 0;
  virtual void SetCurrencyCode(std::string code) = 0;
  virtual std::string AppsFlyerId() const = 0;

  virtual void TrackPayment(std::string_view currency, std::string_view price, std::int32_t quantity) = 0;
  // By its push token, AppsFlyer notices when the app is removed from the device.
  virtual void UpdatePushDeviceToken(const Text& token) = 0;
};

class IAppsFlyerTrackerFactory {
 public:
  virtual ~IAppsFlyerTrackerFactory() = default;

  virtual Lumen::Handle<IAppsFlyerTracker> Create(const std::string& developerKey, const std::string& appId,
                                                  bool isDebug) = 0;
};

}  // namespace Veltro
