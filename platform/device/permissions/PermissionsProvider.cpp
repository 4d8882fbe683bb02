/*
 * Translates permissions to and from their Android names and passes each question to the app's
 * activity class through Java. Nothing is cached, so an answer reflects the device at the time of
 * the call. Requests and the settings only start something here; their result doesn't come back
 * from these calls.
 */
#include "platform/device/permissions/PermissionsProvider.h"

#include "base/WireNames.h"
#include "lumen/device/Java.h"

namespace Veltro {
namespace {

constexpr std::string_view NamePrefix = "android.permission.";

// Without the prefix, which GetPermission() adds and Parse() cuts off.
constexpr auto PermissionNames =
    NamesOf<Permission>({{Permission::ReadExternalStorage, "READ_EXTERNAL_STORAGE"},
                         {Permission::WriteExternalStorage, "WRITE_EXTERNAL_STORAGE"},
                         {Permission::ReadPhoneState, "READ_PHONE_STATE"}});

template <class Result = void, class... Arguments>
Result CallActivity(const char* method, const Arguments&... arguments) {
  using Lumen::Java;
  // The object is fetched from the static field for each call and not kept.
  return Java::GetStatic<Ref<Java::Object>>("com.kelvane.application.ApplicationActivity", "context")
      ->template Call<Result>(method, arguments...);
}

template <class Result = void>
Result CallActivityFor(Permission permission, const char* method) {
  return CallActivity<Result>(method, Lumen::Java::Activity(), PermissionFactory::GetPermission(permission));
}

}  // namespace

std::string PermissionFactory::GetPermission(Permission permission) {
  const std::string_view name = PermissionNames.Text(permission);
  // A value outside the table has an empty name and becomes READ_EXTERNAL_STORAGE.
  return std::string(NamePrefix)
      .append(name.empty() ? PermissionNames.Text(Permission::ReadExternalStorage) : name);
}

Permission PermissionFactory::Parse(std::string_view name) {
  // Cuts 19 characters without comparing them: "android.permission.READ_PHONE_STATE" leaves
  // "READ_PHONE_STATE". A shorter name makes substr throw.
  return PermissionNames.Create(name.substr(NamePrefix.size()));
}

// The switch goes over as text, not as a bool.
void PermissionsProvider::ToggleVerbose(bool on) { CallActivity("toggleVerbose", on ? "true" : "false"); }

bool PermissionsProvider::HasPermissionFor(Permission permission) {
  return HasPermission(PermissionFactory::GetPermission(permission));
}

bool PermissionsProvider::HasPermission(const std::string& name) {
  return CallActivity<bool>("hasPermissionFor", Lumen::Java::Activity(), name);
}

void PermissionsProvider::RequestUserPermissionFor(Permission permission) {
  CallActivityFor(permission, "requestUserPermissionFor");
}

void PermissionsProvider::LaunchPermissionsSettings() { CallActivity("launchPermissionsSettings"); }

bool PermissionsProvider::ShouldShowSettingsScreenToUser(Permission permission) {
  // A permission that is already there needs no settings, and the second question is then left
  // out. Otherwise the settings are the way only if a request would show no popup.
  return !HasPermissionFor(permission) &&
         !CallActivityFor<bool>(permission, "willPermissionRequestShowPopup");
}

}  // namespace Veltro
