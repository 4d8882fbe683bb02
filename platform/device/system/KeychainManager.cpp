/*
 * Stores an API token under a name made from the environment, and picks the keychain to work on by
 * platform.
 */
#include "platform/device/system/KeychainManager.h"

#include "core/utilities/Environment.h"
#include "lumen/device/App.h"

namespace Veltro {

KeychainManager::KeychainManager(Ref<INativeKeychain> keychain, std::string environment, std::string teamId)
    : keychain_(std::move(keychain)),
      environment_(std::move(environment)),
      teamId_(keychain_->GetTeamId().value_or(std::move(teamId))) {
  // The group is the team id, a dot and the package id.
  keychain_->SetAccessGroup(teamId_ + "." + Lumen::App::About().PackageId);
}

std::string KeychainManager::GetApiTokenName(std::string_view environment) {
  return std::string(environment) + "_api_token";
}

void KeychainManager::SetApiToken(const Text& token) {
  // The old token goes first, so a null token simply deletes it.
  ResetKeychain(ApiTokenName());
  if (token) InsertStringWithKey(*token, ApiTokenName());
}

void KeychainManager::ResetApiTokenForAllEnvironments() {
  for (const auto type : {EnvironmentType::Staging, EnvironmentType::Uat, EnvironmentType::Production}) {
    // This reaches the current token only if environment_ is spelled as AsString() spells it.
    ResetKeychain(GetApiTokenName(EnvironmentTypeExtensions::AsString(type)));
  }
}

Ref<IKeychainManager> KeychainManagerFactory::Create(std::string environment, std::string teamId) {
  // Callers on Android get null and have to check for it.
  if (Lumen::App::Platform() == Lumen::RuntimePlatform::Android) return nullptr;
  return MakeRef<KeychainManager>(MakeRef<NoKeychain>(), std::move(environment), std::move(teamId));
}

}  // namespace Veltro
