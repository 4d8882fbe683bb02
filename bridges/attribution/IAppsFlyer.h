#pragma once

#include "base/TextMap.h"

namespace Veltro {

// AppsFlyer's own calls, any of which may throw. What it finds out later it tells the root object that it was
// given, by "onConversionDataSuccess", "onConversionDataFail", "onAppOpenAttribution" and
// "onAppOpenAttributionFailure".
class IAppsFlyer {
 public:
  virtual ~IAppsFlyer() = default;

  virtual void SetIsDebug(bool isDebug) = 0;
  virtual void InitSdk(const std::string& developerKey, const std::string& appId,
                       const std::string& receiver) = 0;
  virtual void StartSdk() = 0;
  virtual void SendEvent(const std::string& name, const TextMap& payload) = 0;
  virtual void SetCustomerUserId(const Text& id) = 0;
  virtual void SetCurrencyCode(const std::string& code) = 0;
  virtual std::string GetAppsFlyerId() = 0;
  virtual void UpdateServerUninstallToken(const std::string& token) = 0;
};

}  // namespace Veltro
