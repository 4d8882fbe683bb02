#include "bridges/signin/facebook/FacebookAccountNativeBridge.h"

#include "core/utilities/Given.h"

namespace Veltro {
namespace {

using FacebookLogin::LoginTrackingMode;

LoginTrackingMode AppTrackingStatusToLoginTrackingMode(SocialAccount::AppTrackingStatus status) {
  using enum SocialAccount::AppTrackingStatus;
  return status == Denied || status == Restricted ? LoginTrackingMode::Limited : LoginTrackingMode::Enabled;
}

}  // namespace

const std::vector<std::string> FacebookAccountNativeBridge::UserFields{
    "picture", "name", "email", "id", "permissions", "first_name", "last_name"};

FacebookAccountNativeBridge::FacebookAccountNativeBridge(Ref<ISocialAccountNativeEventNotifier> notifier,
                                                         Ref<IAppTrackingStatusProvider> trackingStatus,
                                                         Ref<IFacebookLoginNativeBridge> facebookLogin,
                                                         bool stayLoggedInOnTrackingModeChange)
    : notifier_(Given(std::move(notifier), "socialAccountNativeEventNotifier")),
      trackingStatus_(std::move(trackingStatus)),
      facebookLogin_(Given(std::move(facebookLogin), "facebookLoginNativeBridge")) {
  const auto answers = facebookLogin_->EventNotifier();
  answers->OnRequestStatusComplete.Add(this, [this](const Text& result, const Text& error) {
    notifier_->StatusRequestComplete(result, error);
  });
  answers->OnLoginComplete.Add(
      this, [this](const Text& result, const Text& error) { notifier_->SignInComplete(result, error); });
  auto mode = LoginTrackingMode::Enabled;
  if (trackingStatus_) {
    trackingStatus_->AppTrackingStatusUpdated.Add(this, [this](SocialAccount::AppTrackingStatus status) {
      facebookLogin_->SetLoginTrackingMode(AppTrackingStatusToLoginTrackingMode(status));
    });
    mode = AppTrackingStatusToLoginTrackingMode(trackingStatus_->AppTrackingStatus());
  }
  facebookLogin_->Init(mode, stayLoggedInOnTrackingModeChange);
}

void FacebookAccountNativeBridge::Init(const Ref<ISocialAccountConfigs>& configs) {
  if (!configs) return Log::Warn(this, "configs is null");
  if (!configs->Facebook) return Log::Warn(this, "Facebook configuration is null");
  if (!configs->Facebook->Permissions) return Log::Warn(this, "Facebook permissions is null");
  permissions_ = *configs->Facebook->Permissions;
}

void FacebookAccountNativeBridge::SignOut() {
  facebookLogin_->LogOut();
  notifier_->SignOutComplete({});
}

}  // namespace Veltro
