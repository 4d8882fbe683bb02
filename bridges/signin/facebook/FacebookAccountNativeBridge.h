#pragma once

#include "bridges/signin/IFacebookLoginNativeBridge.h"
#include "bridges/signin/INativeBridgeFactory.h"
#include "bridges/signin/ISocialAccountNativeBridge.h"

namespace Veltro {

// Signs in through the plug-in that logs players in to Facebook. Where the player doesn't want to be tracked,
// it is a limited login.
class FacebookAccountNativeBridge final : public ISocialAccountNativeBridge, public Tracked {
 public:
  // What is asked of Facebook with each sign-in.
  static const std::vector<std::string> UserFields;

  FacebookAccountNativeBridge(Ref<ISocialAccountNativeEventNotifier> notifier,
                              Ref<IAppTrackingStatusProvider> trackingStatus,  // may be absent
                              Ref<IFacebookLoginNativeBridge> facebookLogin,
                              bool stayLoggedInOnTrackingModeChange);

  void Init(const Ref<ISocialAccountConfigs>& configs) override;
  void RequestStatus() override { facebookLogin_->RequestStatus(); }
  void SignIn() override { facebookLogin_->LoginWithUserFields(permissions_, UserFields); }
  void SignOut() override;
  void SetLogLevel(LogLevel level) override { facebookLogin_->SetLogLevel(level); }
  Veltro::AccountType AccountType() const override { return AccountType::Facebook; }
  bool IsSupported() const override { return true; }
  Ref<ISocialAccountEventNotifier> EventNotifier() const override { return notifier_; }
  bool IsInitialised() const override { return facebookLogin_->IsInitialised(); }
  bool IsSignedIn() const override { return facebookLogin_->IsLoggedIn(); }

 private:
  const Ref<ISocialAccountNativeEventNotifier> notifier_;
  const Ref<IAppTrackingStatusProvider> trackingStatus_;  // tells of changes as long as somebody keeps it
  const Ref<IFacebookLoginNativeBridge> facebookLogin_;
  std::vector<std::string> permissions_;
};

}  // namespace Veltro
