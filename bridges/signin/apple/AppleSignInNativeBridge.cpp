#include "bridges/signin/apple/AppleSignInNativeBridge.h"

#include "base/ProcessState.h"
#include "bridges/signin/apple/AppleSignInAccountFactory.h"
#include "core/toolkit/PluginCallbacks.h"
#include "core/utilities/Given.h"

namespace Veltro {
namespace {

using Callbacks = ISocialAccountNativeCallbacks;

LatestCallbacks<ISocialAccountNativeEventNotifier> latestCallbacks;

const ProcessState freshCallbacks([] { latestCallbacks.Set(nullptr); });

}  // namespace

AppleSignInNativeBridge::AppleSignInNativeBridge(const AppleSignInPlugin& plugin,
                                                 Ref<ISocialAccountNativeEventNotifier> notifier)
    : plugin_(plugin) {
  latestCallbacks.Set(Given(std::move(notifier), "socialAccountNativeEventNotifier"));
}

void AppleSignInNativeBridge::Init(const Ref<ISocialAccountConfigs>&) {
  const char* failure = plugin_.OXSocialSignInInit(
      [](const char* result, const char* error) {
        latestCallbacks.Pass(&Callbacks::SignInComplete, result, error);
      },
      [](const char* error) { latestCallbacks.Pass(&Callbacks::SignOutComplete, error); },
      [](const char* result, const char* error) {
        latestCallbacks.Pass(&Callbacks::StatusRequestComplete, result, error);
      },
      [](const char* error) { latestCallbacks.Pass(&Callbacks::Revoked, error); });
  if (!failure) return;
  if (const auto error = AppleSignInAccountFactory().CreateInitError(failure)) {
    Log::Warn(this, "Sign in with Apple can't be initialised: {0}", *error);
  }
}

Ref<ISocialAccountEventNotifier> AppleSignInNativeBridge::EventNotifier() const {
  return latestCallbacks.Get();
}

}  // namespace Veltro
