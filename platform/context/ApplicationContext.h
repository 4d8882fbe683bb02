#pragma once

#include <optional>

#include "base/Event.h"
#include "platform/context/IApplicationContext.h"

namespace Veltro {

class IKeychainManager;
class StoreCipher;

// Keeps token and pending logout in an encrypted store, and the token also in the keychain where there is
// one.
class ApplicationContext final : public IApplicationContext {
 public:
  explicit ApplicationContext(Ref<IKeychainManager> keychain = {});

  Event<> UserDataWiped;

  Veltro::Platform DefaultEditorPlatform = Veltro::Platform::Android;

  Veltro::Platform Platform() override;
  EnvironmentType Environment() const override;
  void SetEnvironment(EnvironmentType environment) override { environment_ = environment; }
  Text ApiToken() override;
  void SetApiToken(Text token) override;
  bool HasInstallCookie() override;
  Ref<IDeviceDataProvider> Device() const override { return device_; }
  void SetDevice(Ref<IDeviceDataProvider> device) { device_ = std::move(device); }
  bool IsFacebookLogoutRequired() override;
  void SetFacebookLogoutRequired(bool required) override;
  Ref<IPersistentStore> PersistentStore() override;

  void WipeUserData();  // in all stores; the keychain keeps its token

 private:
  const Ref<IKeychainManager> keychain_;
  const Ref<const StoreCipher> cipher_;
  Veltro::Platform platform_ = Veltro::Platform::Unknown;
  std::optional<EnvironmentType> environment_;
  Ref<IDeviceDataProvider> device_;
  Text apiToken_;
};

}  // namespace Veltro
