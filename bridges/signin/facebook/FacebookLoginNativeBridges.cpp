#include "bridges/signin/facebook/FacebookLoginNativeBridges.h"

#include "base/ProcessState.h"
#include "core/toolkit/PluginCallbacks.h"
#include "core/utilities/Given.h"

namespace Veltro::FacebookLogin {
namespace {

using Lumen::Java;
using Callbacks = IFacebookLoginNativeCallbacks;

LatestCallbacks<Callbacks> iosFacebook;

const ProcessState freshIosFacebook([] { iosFacebook.Set(nullptr); });

template <void (Callbacks::*Answer)(const Text&, const Text&)>
void PassToLatest(const char* first, const char* second) {
  iosFacebook.Pass(Answer, first, second);
}

std::int32_t CountOf(const std::vector<const char*>& texts) {
  return static_cast<std::int32_t>(texts.size());
}

}  // namespace

void NativeCallbacksEventNotifier::Pass(const Event<Text, Text>& event, const Text& first,
                                        const Text& second) const {
  relay_.Pass(event, [self = shared_from_this(), &event, first, second] { event.Raise(first, second); });
}
void NativeCallbacksEventNotifier::LoginComplete(const Text& resultJson, const Text& errorJson) {
  Pass(OnLoginComplete, resultJson, errorJson);
}
void NativeCallbacksEventNotifier::RequestStatusComplete(const Text& resultJson, const Text& errorJson) {
  Pass(OnRequestStatusComplete, resultJson, errorJson);
}
void NativeCallbacksEventNotifier::RequestUserDetailsComplete(const Text& resultJson, const Text& errorJson) {
  Pass(OnRequestUserDetailsComplete, resultJson, errorJson);
}
void NativeCallbacksEventNotifier::AccessTokenChanged(const Text& oldTokenJson,
                                                      const Text& currentTokenJson) {
  Pass(OnAccessTokenChanged, oldTokenJson, currentTokenJson);
}

NativeBridge::NativeBridge(Ref<IFacebookLoginEventNotifier> eventNotifier)
    : eventNotifier_(Given(std::move(eventNotifier), "eventNotifier")) {}

void NativeBridge::Init(LoginTrackingMode mode, bool stayLoggedInOnTrackingModeChange) {
  if (std::exchange(isInitialised_, true)) return;
  InitPlugin(mode, stayLoggedInOnTrackingModeChange);
}

void NativeBridge::SetLogLevel(LogLevel level) {
  if (std::exchange(logLevel_, level) != level) SendLogLevel(static_cast<std::int32_t>(level));
}

AndroidNativeBridge::AndroidNativeBridge(const Ref<Callbacks>& callbacks,
                                         Ref<IFacebookLoginEventNotifier> eventNotifier)
    : NativeBridge(std::move(eventNotifier)),
      plugin_(Java::New(
          "com.kelvane.android.facebooklogin.FacebookLogin",
          Java::Implement(
              "com.kelvane.android.facebooklogin.NativeCallback",
              {{"onLoginResponse", PassTo(Given(callbacks, "callbacks"), &Callbacks::LoginComplete)},
               {"onUserDetailsResponse", PassTo(callbacks, &Callbacks::RequestUserDetailsComplete)},
               {"onRequestStatusResponse", PassTo(callbacks, &Callbacks::RequestStatusComplete)},
               {"onAccessTokenChanged", PassTo(callbacks, &Callbacks::AccessTokenChanged)}}),
          Java::Activity())) {}

IosNativeBridge::IosNativeBridge(const IosPlugin& plugin, Ref<Callbacks> callbacks,
                                 Ref<IFacebookLoginEventNotifier> eventNotifier)
    : NativeBridge(std::move(eventNotifier)), plugin_(plugin) {
  iosFacebook.Set(Given(std::move(callbacks), "callbacks"));
}

void IosNativeBridge::InitPlugin(LoginTrackingMode mode, bool stayLoggedInOnTrackingModeChange) {
  plugin_.InitNative(PassToLatest<&Callbacks::LoginComplete>, PassToLatest<&Callbacks::RequestStatusComplete>,
                     PassToLatest<&Callbacks::RequestUserDetailsComplete>,
                     PassToLatest<&Callbacks::AccessTokenChanged>, static_cast<std::int32_t>(mode),
                     stayLoggedInOnTrackingModeChange);
}

void IosNativeBridge::Login(const std::vector<std::string>& permissions) {
  const auto native = ToNative(permissions);
  plugin_.LoginNative(native.data(), CountOf(native));
}

void IosNativeBridge::LoginWithUserFields(const std::vector<std::string>& permissions,
                                          const std::vector<std::string>& userFields) {
  const auto nativePermissions = ToNative(permissions), nativeFields = ToNative(userFields);
  plugin_.LoginWithUserFieldsNative(nativePermissions.data(), CountOf(nativePermissions), nativeFields.data(),
                                    CountOf(nativeFields));
}

void IosNativeBridge::RequestUserDetails(const std::vector<std::string>& userFields) {
  const auto native = ToNative(userFields);
  plugin_.RequestUserDetailsNative(native.data(), CountOf(native));
}

}  // namespace Veltro::FacebookLogin
