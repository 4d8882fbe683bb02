/*
 * Reads the packaged config.json and keeps the outcome as the one storage of the process. Instance
 * lets ReadFile fetch and parse the text, then lets Read fill the fields. A file that is missing
 * or no JSON leaves a storage without configuration, which is kept; values that can't be converted
 * throw before anything is kept.
 */
#include "framework/app/ApplicationConfigurationStorage.h"

#include <algorithm>
#include <memory>
#include <optional>

#include "base/ProcessState.h"
#include "contracts/registry/Reading.h"
#include "core/log/Log.h"
#include "lumen/device/App.h"
#include "lumen/net/WebRequest.h"

namespace Veltro {
namespace {

std::unique_ptr<ApplicationConfigurationStorage> instance;
// Drops the storage when the process state is reset, so the next Instance reads the file again.
// References taken before that are no longer valid.
const ProcessState freshApplicationConfigurationStorage([] { instance.reset(); });

// None, and the problem, when there is no such file or it is no JSON.
std::optional<KeptJson> ReadFile(const std::string& name, std::string& problem) {
  // Android keeps packaged assets inside the app's archive: the part before the "!" names the
  // archive, the part after it the entry.
  const auto request =
      Lumen::WebRequest::Local("jar:file://" + Lumen::App::Paths().Data.native() + "!/assets/" + name);
  request->Finish();
  if (request->NetworkError()) {
    problem = Format("{0} can't be read: {1}", name, request->Error());
    return {};
  }
  try {
    // A missing body becomes an empty text, which is no JSON and so ends in the handler below.
    return KeptJson::Parse(request->Body().value_or(""));
  } catch (const JsonException& exception) {
    problem = Format("{0} is no JSON: {1}", name, exception.what());
    return {};
  }
}

// Reading the value as text lets true and "TRUE" both count. Anything else, such as "yes" or a
// missing key, is false.
bool Flag(const JsonValue& json, std::string_view key) {
  std::string text;
  NonNull(json, key, text);
  return EqualsIgnoringCase(text, "true");
}

// Case doesn't matter, but the whole name does: "uat" is found, "prod" gives Invalid.
EnvironmentType EnvironmentOf(const JsonValue& json, std::string_view key) {
  std::string text;
  NonNull(json, key, text);
  for (const auto type : {EnvironmentType::Staging, EnvironmentType::Uat, EnvironmentType::Production}) {
    if (EqualsIgnoringCase(text, EnvironmentTypeExtensions::AsString(type))) return type;
  }
  return EnvironmentType::Invalid;
}

void ReadValues(const JsonValue& json, ApplicationConfigurationStorage& storage) {
  if (!json.IsObject()) throw JsonException("The configuration is no object");
  storage.Automation = Flag(json, "automation");
  NonNull(json, "buildNumber", storage.BuildNumber);
  storage.BuildNumberEnabled = Flag(json, "buildNumberEnabled");
  NonNull(json, "newRelicToken", storage.NewRelicToken);
  storage.DebugConsoleEnabled = Flag(json, "debugConsoleEnabled");
  NonNull(json, "ebrixHost", storage.EbrixHost);
  NonNull(json, "pingUrl", storage.PingUrl);
  NonNull(json, "chatUrl", storage.ChatUrl);
  NonNull(json, "productionChatToken", storage.ProductionChatToken);
  NonNull(json, "debugChatToken", storage.DebugChatToken);
  NonNull(json, "keychainTeamId", storage.KeychainTeamId);
  NonNull(json, "helpCenterUrl", storage.HelpCenterUrl);
  NonNull(json, "helpCenterApplicationId", storage.HelpCenterApplicationId);
  NonNull(json, "helpCenterOAuthId", storage.HelpCenterOAuthId);
  NonNull(json, "appsFlyer", storage.AppsFlyer);
  storage.Environment = EnvironmentOf(json, "environment");
  storage.WakeLockEnabled = Flag(json, "wakeLockEnabled");
  NonNull(json, "wakeLockTimeout", storage.WakeLockTimeout);
  // 30 becomes 60 and 5000 becomes 1800; without a value the default of 600 stays.
  storage.WakeLockTimeout = std::clamp(storage.WakeLockTimeout, 60.0f, 1800.0f);
  NonNull(json, "fbAppIdIndex", storage.FacebookAppIdIndex);
  NonNull(json, "facebookGraphUrl", storage.FacebookGraphUrl);

  storage.ApplicationVersion = Lumen::App::About().Version;
  // Needs BuildNumberEnabled from above: with it 2.7.15 stays whole, without it the backend gets
  // 2.7.0.
  storage.EbrixVersion = storage.BuildNumberEnabled
                             ? storage.ApplicationVersion
                             : ApplicationConfigurationStorage::EbrixVersionOf(storage.ApplicationVersion);
  storage.HasConfiguration = true;
}

void Read(const JsonValue& json, ApplicationConfigurationStorage& storage) {
  try {
    ReadValues(json, storage);
  } catch (const JsonException&) {
    // Names the file and passes the original failure along as the cause.
    throw JsonException(
        Format("{0} makes no sense", ApplicationConfigurationStorage::ApplicationConfigurationFileName),
        CurrentFailure());
  }
}

}  // namespace

ApplicationConfigurationStorage& ApplicationConfigurationStorage::Instance() {
  if (!instance) {
    auto loaded = std::make_unique<ApplicationConfigurationStorage>();
    if (const auto json = ReadFile(ApplicationConfigurationFileName, loaded->Problem)) {
      Read(**json, *loaded);
    } else {
      Log::Error("Configuration", "{0}", loaded->Problem);
    }
    // Not reached when Read throws, so the next call finds no instance and starts over.
    instance = std::move(loaded);
  }
  return *instance;
}

std::string ApplicationConfigurationStorage::EbrixVersionOf(const std::string& applicationVersion) {
  // Replaces the part after the last dot: 2.7.15 gives 2.7.0. Without a dot, rfind returns npos
  // and the whole text stays, so "7" gives "7.0".
  return applicationVersion.substr(0, applicationVersion.rfind('.')) + ".0";
}

}  // namespace Veltro
