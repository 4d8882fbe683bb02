/*
 * Takes a request for a permission from the first check to the player's decision. pending_ holds
 * one promise for each permission in question; Settle() or a failure caught in TryFor() takes it
 * out and completes it. The player's decision arrives later, through OnPermissionPopupComplete().
 */
#include "platform/device/permissions/AndroidPermissions.h"

#include "base/Classes.h"
#include "core/log/Log.h"

namespace Veltro {

DESCRIBE(AndroidPermissions, (Lumen::Component), (OnPermissionPopupComplete))

Ref<Promise<bool>> AndroidPermissions::EscalatePermissionIfRequired(Permission permission) {
  Ref<Promise<bool>>& pending = pending_[permission];
  if (pending && pending->State() == PromiseState::Pending) return pending;
  // A copy of its own, because the step below may already remove the map's entry, and `pending`
  // with it.
  const auto answer = pending = MakeRef<Promise<bool>>();
  if (!provider_) {
    Log::Warn(this, "No permission provider configured!");
    return answer;
  }
  TryFor(permission, [this, permission] {
    if (provider_->HasPermissionFor(permission)) return Settle(permission);
    if (!Show.HasListeners()) return Ask(permission);
    Show.Raise(permission, provider_->ShouldShowSettingsScreenToUser(permission),
               Listener<>(this, [this, permission] { Ask(permission); }));
  });
  return answer;
}

void AndroidPermissions::Ask(Permission permission) {
  // Guarded again, since a listener of Show may call this long after the first guard has ended.
  TryFor(permission, [this, permission] {
    if (provider_->ShouldShowSettingsScreenToUser(permission)) {
      provider_->LaunchPermissionsSettings();
    } else {
      provider_->RequestUserPermissionFor(permission);
    }
  });
}

void AndroidPermissions::OnPermissionPopupComplete(const std::string& text) {
  if (text != SHOW_SETTINGS_REQUEST) return Settle(PermissionFactory::Parse(text));
  // The player may have changed any permission in the settings, so all are checked. The loop walks
  // a copy because Settle() removes entries.
  for (const auto& [permission, promise] : std::map(pending_)) Settle(permission);
}

void AndroidPermissions::Settle(Permission permission) {
  if (!pending_.contains(permission)) return;
  TryFor(permission, [this, permission] {
    const bool granted = provider_->HasPermissionFor(permission);
    // Taken out before it is told, so a listener that asks again gets a new promise.
    if (const auto asked = pending_.extract(permission)) asked.mapped()->Dispatch(granted);
  });
}

// A promise that stayed behind would keep the permission from ever being asked for again.
void AndroidPermissions::TryFor(Permission permission, const std::function<void()>& step) {
  try {
    step();
  } catch (...) {
    const auto asked = pending_.extract(permission);
    // With the promise already gone, nobody could be told of the failure, so it goes on to the
    // caller.
    if (!asked) throw;
    asked.mapped()->ReportFail(CurrentFailure());
  }
}

}  // namespace Veltro
