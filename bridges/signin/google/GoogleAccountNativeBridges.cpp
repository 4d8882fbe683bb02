/*
 * Links the Google sign-in plug-ins of Android and iOS to the notifier that each bridge is given.
 * Requests go out as plug-in calls and results come back through callbacks. On Android these are
 * bound to the bridge's own notifier; on iOS they go through one slot shared by the whole process,
 * because plain function pointers can't carry an object. Init must find a client id before it
 * reaches the plug-in.
 */
#include "bridges/signin/google/GoogleAccountNativeBridges.h"

#include "base/ProcessState.h"
#include "core/toolkit/PluginCallbacks.h"
#include "core/utilities/Given.h"

namespace Veltro {
namespace {

using Lumen::Java;
using Callbacks = ISocialAccountNativeCallbacks;

// Each iOS bridge puts its notifier here when it is built, so a later bridge takes over the
// results of an earlier one.
LatestCallbacks<ISocialAccountNativeEventNotifier> iosGoogle;

const ProcessState freshIosGoogle([] { iosGoogle.Set(nullptr); });

}  // namespace

Text GoogleAccountNativeBridge::ClientId(const Ref<ISocialAccountConfigs>& configs) const {
  // Tested from the outside in, since each step reads through the one before: with configs present
  // but Google null, the second message is chosen and ClientId is never touched.
  const char* missing = !configs                     ? "configs can not be null"
                        : !configs->Google           ? "Google configuration can not be null"
                        : !configs->Google->ClientId ? "Google auth client id can not be null"
                                                     : nullptr;
  if (!missing) return configs->Google->ClientId;
  Log::Warn(this, missing);
  return {};
}

// Callbacks are matched by their names as strings, so a rename on the Java side has to be repeated
// here.
Android::GoogleAccountNativeBridge::GoogleAccountNativeBridge(Ref<ISocialAccountNativeEventNotifier> notifier)
    : notifier_(Given(std::move(notifier), "socialAccountNativeEventNotifier")),
      plugin_(Java::New(
          "com.kelvane.android.googleaccount.SocialAccountClient", Java::Activity(),
          Java::Implement("com.kelvane.android.googleaccount.SocialAccountCallback",
                          {{"signInComplete", PassTo(notifier_, &Callbacks::SignInComplete)},
                           {"signOutComplete", PassTo(notifier_, &Callbacks::SignOutComplete)},
                           {"statusRequestComplete", PassTo(notifier_, &Callbacks::StatusRequestComplete)},
                           {"revoked", PassTo(notifier_, &Callbacks::Revoked)}}))) {}

void Android::GoogleAccountNativeBridge::Init(const Ref<ISocialAccountConfigs>& configs) {
  // Keeps the plug-in from being started twice. A call without a client id leaves the flag false,
  // so Init can be tried again later.
  if (isInitialised_) return;
  const Text clientId = ClientId(configs);
  if (!clientId) return;
  plugin_->Call("init", clientId);
  isInitialised_ = true;
}

// The plug-in can't sign out, so there is nothing to wait for.
void Android::GoogleAccountNativeBridge::SignOut() { notifier_->SignOutComplete({}); }

Ios::GoogleAccountNativeBridge::GoogleAccountNativeBridge(const GooglePlugin& plugin,
                                                          Ref<ISocialAccountNativeEventNotifier> notifier)
    : plugin_(plugin) {
  iosGoogle.Set(Given(std::move(notifier), "socialAccountNativeEventNotifier"));
}

void Ios::GoogleAccountNativeBridge::Init(const Ref<ISocialAccountConfigs>& configs) {
  const Text clientId = ClientId(configs);
  if (!clientId) return;
  // Lambdas without captures convert to the function pointers wanted here. All four share one
  // signature, so sign-out ignores its result and disconnect takes its first argument as the
  // reason.
  plugin_.InitGoogleAccount(
      clientId->c_str(),
      [](const char* result, const char* error) {
        iosGoogle.Pass(&Callbacks::SignInComplete, result, error);
      },
      [](const char*, const char* error) { iosGoogle.Pass(&Callbacks::SignOutComplete, error); },
      [](const char* reason, const char*) { iosGoogle.Pass(&Callbacks::Revoked, reason); },
      [](const char* result, const char* error) {
        iosGoogle.Pass(&Callbacks::StatusRequestComplete, result, error);
      });
  isInitialised_ = true;
}

Ref<ISocialAccountEventNotifier> Ios::GoogleAccountNativeBridge::EventNotifier() const {
  return iosGoogle.Get();
}

}  // namespace Veltro
