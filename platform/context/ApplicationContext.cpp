/*
 * Keeps the player's token, a pending logout, the environment and the platform for the rest of the
 * app. Token and logout go through PersistentStore, which opens the store with its cipher before
 * handing it out, and changes are passed to CommitSoon. ApiToken looks in memory, then in the
 * store and last in the keychain, and keeps what it finds in memory. It and SetApiToken also give
 * the token to KeepSecret, so that Redact can hide it.
 */
#include "platform/context/ApplicationContext.h"

#include "base/Exception.h"
#include "base/Redact.h"
#include "lumen/device/App.h"
#include "lumen/device/Facts.h"
#include "platform/device/system/IKeychainManager.h"
#include "platform/files/FileManagerFactory.h"
#include "platform/files/IPersistentStore.h"
#include "platform/files/StoreCipher.h"

namespace Veltro {
namespace {

// These names are the ones in stored data. Under another name the token or logout of an earlier
// run would not be found.
constexpr const char* StoreKey = "Veltro-PlatformData";
constexpr const char* ApiTokenKey = "api_token";
constexpr const char* FbLoggingOutKey = "fb_logging_out";

Platform FindPlatform(Platform ofEditor) {
  const auto isA = [](const char* model) {
    return Lumen::Facts::DeviceModel().find(model) != std::string::npos;
  };
  switch (Lumen::App::Platform()) {
    case Lumen::RuntimePlatform::Android:
      return isA("Amazon") ? Platform::Amazon : Platform::Android;
    case Lumen::RuntimePlatform::IPhone:
      return isA("iPad") ? Platform::IPad : Platform::IPhone;
    case Lumen::RuntimePlatform::MacEditor:
    case Lumen::RuntimePlatform::WindowsEditor:
      return ofEditor;
    case Lumen::RuntimePlatform::Other:
      break;
  }
  return Platform::Unknown;
}

}  // namespace

ApplicationContext::ApplicationContext(Ref<IKeychainManager> keychain)
    : keychain_(std::move(keychain)),
      cipher_(MakeRef<StoreCipher>(Lumen::App::Paths().Persistent / "store.key")) {}

Platform ApplicationContext::Platform() {
  // A known platform is kept for good, while Unknown is looked up again with the next call.
  // DefaultEditorPlatform therefore has to be set before the first call.
  if (platform_ == Veltro::Platform::Unknown) platform_ = FindPlatform(DefaultEditorPlatform);
  return platform_;
}

EnvironmentType ApplicationContext::Environment() const {
  if (environment_) return *environment_;
  throw ArgumentException(
      "ApplicationContext::Environment has not been set. "
      "Please set ApplicationContext.Instance.Environment at earliest point");
}

Text ApplicationContext::ApiToken() {
  if (apiToken_) return apiToken_;
  const auto& kept = PersistentStore()->Strings;
  if (const auto found = kept.find(ApiTokenKey); found != kept.end()) apiToken_ = found->second;
  // The keychain's token isn't copied to the store here, so HasInstallCookie stays false until
  // SetApiToken is called.
  if (!apiToken_ && keychain_) apiToken_ = keychain_->ApiToken();
  KeepSecret(apiToken_.value_or(""));
  return apiToken_;
}

// Each record of the player brings the token again. That writes only what isn't stored yet.
void ApplicationContext::SetApiToken(Text token) {
  apiToken_ = std::move(token);
  KeepSecret(apiToken_.value_or(""));
  const auto store = PersistentStore();
  // An empty token is stored too and leaves the key in place, so HasInstallCookie remains true
  // after it.
  store->Strings[ApiTokenKey] = apiToken_;
  if (keychain_ && keychain_->ApiToken() != apiToken_) keychain_->SetApiToken(apiToken_);
  FileManagement::FileManagerFactory::CommitSoon(*store);
}

bool ApplicationContext::HasInstallCookie() { return PersistentStore()->Strings.contains(ApiTokenKey); }

bool ApplicationContext::IsFacebookLogoutRequired() {
  const auto& kept = PersistentStore()->Numbers;
  const auto found = kept.find(FbLoggingOutKey);
  return found != kept.end() && found->second != 0;
}

void ApplicationContext::SetFacebookLogoutRequired(bool required) {
  if (required == IsFacebookLogoutRequired()) return;
  const auto store = PersistentStore();
  store->Numbers[FbLoggingOutKey] = required ? 1 : 0;
  FileManagement::FileManagerFactory::CommitSoon(*store);
}

Ref<IPersistentStore> ApplicationContext::PersistentStore() {
  FileManagement::FileManagerFactory::OpenSettingStore(StoreKey, cipher_);
  return FileManagement::FileManagerFactory::CreatePersistentStore(StoreKey);
}

void ApplicationContext::WipeUserData() {
  PersistentStore();  // only open stores are wiped
  FileManagement::FileManagerFactory::WipeAllPersistentData();
  // ApiToken would go on returning the copy in memory. With a keychain, its next call finds the
  // token there again.
  apiToken_ = {};
  // Raised last, so that handlers find the data already gone.
  UserDataWiped.Raise();
}

}  // namespace Veltro
