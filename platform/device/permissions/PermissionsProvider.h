#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Veltro {

// What the player may allow the app to do on the device.
enum class Permission : std::int32_t { ReadExternalStorage, WriteExternalStorage, ReadPhoneState };

// Between permissions and their Android names. What is unknown counts as reading the external storage.
class PermissionFactory {
 public:
  static std::string GetPermission(Permission permission);
  // Throws a std::out_of_range when the name is too short to be one.
  static Permission Parse(std::string_view name);
};

class IPermissionsProvider {
 public:
  virtual ~IPermissionsProvider() = default;

  virtual void ToggleVerbose(bool on) = 0;
  virtual bool HasPermissionFor(Permission permission) = 0;
  virtual bool HasPermission(const std::string& name) = 0;  // also one that the app never asks for
  virtual void RequestUserPermissionFor(Permission permission) = 0;
  virtual void LaunchPermissionsSettings() = 0;
  // Whether the player has refused for good, so that only the system's settings can still help.
  virtual bool ShouldShowSettingsScreenToUser(Permission permission) = 0;
};

// Asks the app's Android activity. A call that fails throws a Lumen::JavaException.
class PermissionsProvider final : public IPermissionsProvider {
 public:
  void ToggleVerbose(bool on) override;
  bool HasPermissionFor(Permission permission) override;
  bool HasPermission(const std::string& name) override;
  void RequestUserPermissionFor(Permission permission) override;
  void LaunchPermissionsSettings() override;
  bool ShouldShowSettingsScreenToUser(Permission permission) override;
};

}  // namespace Veltro
