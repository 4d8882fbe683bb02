#pragma once

#include "bridges/attribution/IAppsFlyer.h"

namespace Veltro {

// AppsFlyer, which knows of no advertisement that has brought the player. It is "AppsFlyer" in the
// ServiceLog.
class Attribution final : public IAppsFlyer {
 public:
  // For tests: from now on it doesn't tell what it finds out.
  static void Hold();

  void SetIsDebug(bool isDebug) override;
  void InitSdk(const std::string& developerKey, const std::string& appId,
               const std::string& receiver) override;
  void StartSdk() override;
  void SendEvent(const std::string& name, const TextMap& payload) override;
  void SetCustomerUserId(const Text& id) override;
  void SetCurrencyCode(const std::string& code) override;
  std::string GetAppsFlyerId() override;
  void UpdateServerUninstallToken(const std::string& token) override;

 private:
  std::string receiver_;
};

}  // namespace Veltro
