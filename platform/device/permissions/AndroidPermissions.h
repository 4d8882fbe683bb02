#pragma once

#include <functional>
#include <map>

#include "core/promises/Promise.h"
#include "lumen/scene/Component.h"
#include "platform/device/permissions/PermissionsProvider.h"

namespace Veltro {

class IAndroidPermissions {
 public:
  virtual ~IAndroidPermissions() = default;
  virtual void SetPermissionsProvider(Ref<IPermissionsProvider> provider) = 0;
};

// Asks the player for permissions, in the system's dialog or in its settings. It lives on a root object of
// its own, to which the device tells how the player has decided.
//
//   VeltroSingleton::GetMonoBehaviourSingletonObject<AndroidPermissions>(true)
//       ->EscalatePermissionIfRequired(Permission::ReadPhoneState)
//       ->Then(this, [this](bool granted) { ... });
class AndroidPermissions : public Lumen::Component, public IAndroidPermissions {
 public:
  // What the device tells when the player is back from the settings.
  static constexpr std::string_view SHOW_SETTINGS_REQUEST = "SHOW_SETTINGS_REQUEST";

  // A screen that explains a request before it is made. It hears which one, and whether the settings will be
  // shown, and calls the function when the player agrees. Without a listener nothing is explained.
  Event<Permission, bool, std::function<void()>> Show;

  void SetPermissionsProvider(Ref<IPermissionsProvider> provider) override {
    provider_ = std::move(provider);
  }

  // Whether the app has the permission in the end. Who asks while the player is being asked gets the same
  // promise.
  Ref<Promise<bool>> EscalatePermissionIfRequired(Permission permission);
  void ToggleVerbose(bool on) { provider_->ToggleVerbose(on); }
  // Hears the permission's Android name, or that the settings were shown.
  void OnPermissionPopupComplete(const std::string& text);

 private:
  void Ask(Permission permission);
  void Settle(Permission permission);
  void TryFor(Permission permission, const std::function<void()>& step);

  Ref<IPermissionsProvider> provider_;
  std::map<Permission, Ref<Promise<bool>>> pending_;
};

}  // namespace Veltro
