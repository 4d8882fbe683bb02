/*
 * Lets SocialSignInModel obtain an account service without knowing what it is built from, so that
 * a test can pass a factory with a device of its own. The real factory, in Services, also needs
 * the provider declared here, which turns the platform's tracking status and its changes into the
 * plug-ins' own terms.
 */
#pragma once

#include "app/accounts/signin/ISocialAccountService.h"
#include "bridges/signin/INativeBridgeFactory.h"
#include "platform/device/consent/IAppTrackingService.h"

namespace Veltro {

class IVeltroContext;

// Tells the networks' plug-ins whether the player lets apps track them.
class AppTrackingStatusProvider final : public Tracked, public IAppTrackingStatusProvider {
 public:
  explicit AppTrackingStatusProvider(Ref<IAppTrackingService> service);
  ~AppTrackingStatusProvider() override;

  SocialAccount::AppTrackingStatus AppTrackingStatus() const override;

 private:
  // The event's argument is ignored and the status is read anew, so listeners get the translated
  // value that the getter would give them.
  void OnStatusUpdated(Veltro::AppTrackingStatus) { AppTrackingStatusUpdated.Raise(AppTrackingStatus()); }

  const Ref<IAppTrackingService> service_;
};

namespace AppTrackingExtensions {
// Gives Unknown for a value that the plug-ins' enum doesn't have.
SocialAccount::AppTrackingStatus ToSocialStatus(AppTrackingStatus status);
}

class ISocialAccountServiceFactory {
 public:
  virtual ~ISocialAccountServiceFactory() = default;
  // The token is just the first one, and later ones go in through SetApiToken. The tracking choice
  // is settled here for the life of the service.
  virtual Ref<ISocialAccountService> CreateService(const Text& apiToken, const std::string& backendHost,
                                                   const Ref<IVeltroContext>& context,
                                                   bool stayLoggedInOnTrackingModeChange) = 0;
};

namespace Services {

// Over this device's plug-ins and the backend.
class SocialAccountServiceFactory final : public ISocialAccountServiceFactory {
 public:
  Ref<ISocialAccountService> CreateService(const Text& apiToken, const std::string& backendHost,
                                           const Ref<IVeltroContext>& context,
                                           bool stayLoggedInOnTrackingModeChange) override;
};

}  // namespace Services

}  // namespace Veltro
