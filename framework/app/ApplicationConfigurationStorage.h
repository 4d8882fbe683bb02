#pragma once

#include <cstdint>
#include <string>

#include "base/Ref.h"
#include "core/utilities/Environment.h"

namespace Veltro {

class IVeltroContext;

// What the build was packaged with, and the services that start-up has made. Main thread only.
class ApplicationConfigurationStorage {
 public:
  static constexpr const char* ApplicationConfigurationFileName = "config.json";

  // Reads the file at the first use. Throws when it can't mean anything; the next use then reads it again.
  static ApplicationConfigurationStorage& Instance();

  // The version that the backend is told: builds of one release share it.
  static std::string EbrixVersionOf(const std::string& applicationVersion);

  bool HasConfiguration = false;  // without one, everything else is as below
  std::string Problem;            // why there is none
  bool Automation = false;
  std::string ApplicationVersion;
  std::string AppsFlyer;
  std::string EbrixHost;
  std::string EbrixVersion;
  std::string BuildNumber;
  bool BuildNumberEnabled = false;  // the backend is told the whole version
  bool DebugConsoleEnabled = false;
  EnvironmentType Environment = EnvironmentType::Invalid;
  std::int32_t FacebookAppIdIndex = 0;
  std::string FacebookGraphUrl;  // the players' pictures lie below it; ends with a slash
  std::string NewRelicToken;
  std::string PingUrl;              // answers "OK" while the backend can be reached
  std::string ChatUrl;              // of the clubs
  std::string ProductionChatToken;  // which of the chat's applications we are
  std::string DebugChatToken;
  std::string KeychainTeamId;
  std::string HelpCenterUrl;
  std::string HelpCenterApplicationId;
  std::string HelpCenterOAuthId;
  bool WakeLockEnabled = false;
  float WakeLockTimeout = 600;  // in seconds, from 60 to 1800

  // None until the services stand.
  const Ref<IVeltroContext>& VeltroContext() const { return veltroContext_; }
  void SetVeltroContext(Ref<IVeltroContext> context) { veltroContext_ = std::move(context); }

 private:
  Ref<IVeltroContext> veltroContext_;
};

}  // namespace Veltro
