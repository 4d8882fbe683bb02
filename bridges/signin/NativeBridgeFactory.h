#pragma once

#include "bridges/signin/INativeBridgeFactory.h"
#include "bridges/signin/apple/AppleSignInNativeBridge.h"
#include "bridges/signin/facebook/FacebookLoginNativeBridges.h"
#include "bridges/signin/google/GoogleAccountNativeBridges.h"

namespace Veltro::SocialAccount {

struct IosPlugins {
  AppleSignInPlugin Apple;
  FacebookLogin::IosPlugin Facebook;
  Ios::GooglePlugin Google;
};

// A network whose plug-in is missing is left out, with a warning.
class NativeBridgeFactory final : public INativeBridgeFactory {
 public:
  explicit NativeBridgeFactory(const IosPlugins& iosPlugins = {}) : iosPlugins_(iosPlugins) {}

  std::vector<Ref<ISocialAccountNativeBridge>> Create(const Ref<IAppTrackingStatusProvider>& trackingStatus,
                                                      bool stayLoggedInOnTrackingModeChange,
                                                      const std::vector<AccountType>& types) override;

 private:
  const IosPlugins iosPlugins_;
};

}  // namespace Veltro::SocialAccount
