#include "bridges/signin/NativeBridgeFactory.h"

#include "bridges/signin/FacebookLoginNativeBridgeFactory.h"
#include "bridges/signin/SocialAccountNativeEventNotifier.h"
#include "bridges/signin/apple/AppleSignInAccountFactory.h"
#include "bridges/signin/facebook/FacebookAccountFactories.h"
#include "bridges/signin/facebook/FacebookAccountNativeBridge.h"
#include "bridges/signin/google/GoogleAccountFactories.h"
#include "lumen/device/App.h"
#include "lumen/device/Facts.h"

namespace Veltro::SocialAccount {
namespace {

template <class ObjectFactory>
Ref<ISocialAccountNativeEventNotifier> MakeNotifier() {
  return MakeRef<SocialAccountNativeEventNotifier>(MakeRef<ObjectFactory>());
}

Ref<ISocialAccountNativeBridge> MakeAndroidBridge(AccountType type) {
  if (type == AccountType::Facebook) {
    const auto login = FacebookLogin::NativeBridgeFactory().Create();
    if (!login) return nullptr;
    return MakeRef<FacebookAccountNativeBridge>(MakeNotifier<Android::FacebookAccountFactory>(), nullptr,
                                                login, false);
  }
  const bool isAmazon = Lumen::Facts::DeviceModel().find("Amazon") != std::string::npos;
  if (type != AccountType::Google || isAmazon) return nullptr;
  return MakeRef<Android::GoogleAccountNativeBridge>(MakeNotifier<Android::GoogleAccountFactory>());
}

Ref<ISocialAccountNativeBridge> MakeIosBridge(AccountType type, const IosPlugins& plugins,
                                              const Ref<IAppTrackingStatusProvider>& trackingStatus,
                                              bool stayLoggedInOnTrackingModeChange) {
  switch (type) {
    case AccountType::Apple:
      return MakeRef<AppleSignInNativeBridge>(plugins.Apple, MakeNotifier<AppleSignInAccountFactory>());
    case AccountType::Facebook:
      return MakeRef<FacebookAccountNativeBridge>(
          MakeNotifier<Ios::FacebookAccountFactory>(), trackingStatus,
          FacebookLogin::NativeBridgeFactory(plugins.Facebook).Create(), stayLoggedInOnTrackingModeChange);
    case AccountType::Google:
      return MakeRef<Ios::GoogleAccountNativeBridge>(plugins.Google,
                                                     MakeNotifier<Ios::GoogleAccountFactory>());
    default:
      return nullptr;
  }
}

}  // namespace

std::vector<Ref<ISocialAccountNativeBridge>> NativeBridgeFactory::Create(
    const Ref<IAppTrackingStatusProvider>& trackingStatus, bool stayLoggedInOnTrackingModeChange,
    const std::vector<AccountType>& types) {
  const auto platform = Lumen::App::Platform();
  std::vector<Ref<ISocialAccountNativeBridge>> bridges;
  for (const AccountType type :
       types.empty() ? std::vector{AccountType::Apple, AccountType::Facebook, AccountType::Google} : types) {
    try {
      const auto bridge =
          platform == Lumen::RuntimePlatform::Android ? MakeAndroidBridge(type)
          : platform == Lumen::RuntimePlatform::IPhone
              ? MakeIosBridge(type, iosPlugins_, trackingStatus, stayLoggedInOnTrackingModeChange)
              : nullptr;
      if (bridge) bridges.push_back(bridge);
    } catch (const std::exception& exception) {
      Log::Warn(this, "The plug-in for {0} can't be made, so nobody can sign in there: {1}", type, exception);
    }
  }
  return bridges;
}

}  // namespace Veltro::SocialAccount
