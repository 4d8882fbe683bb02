/*
 * Puts the account service together from the device's plug-ins and a REST client, and translates
 * the platform's tracking status for the plug-ins. CreateService builds from the inside out: the
 * status provider goes into the native bridge, the bridge into the client, and client and API into
 * the service. The provider listens to the tracking service for as long as it lives and hands
 * changes on.
 */
#include "app/accounts/signin/SocialAccountServiceFactory.h"

#include "app/accounts/signin/SocialAccountService.h"
#include "app/accounts/signin/SocialNetworkApi.h"
#include "backend/transport/RestConnectionFactory.h"
#include "bridges/signin/NativeBridgeFactory.h"
#include "bridges/signin/SocialAccountClient.h"
#include "core/threads/Scheduler.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

AppTrackingStatusProvider::AppTrackingStatusProvider(Ref<IAppTrackingService> service)
    : service_(std::move(service)) {
  service_->AppTrackingStatusUpdated().Add(this, &AppTrackingStatusProvider::OnStatusUpdated);
}

AppTrackingStatusProvider::~AppTrackingStatusProvider() {
  // Must name the same object and method as the Add in the constructor, or the service would go on
  // calling a provider that is gone.
  service_->AppTrackingStatusUpdated().Remove(this, &AppTrackingStatusProvider::OnStatusUpdated);
}

SocialAccount::AppTrackingStatus AppTrackingStatusProvider::AppTrackingStatus() const {
  return AppTrackingExtensions::ToSocialStatus(service_->AppTrackingStatus());
}

SocialAccount::AppTrackingStatus AppTrackingExtensions::ToSocialStatus(AppTrackingStatus status) {
  using Social = SocialAccount::AppTrackingStatus;
  // The cast relies on both enums numbering their values alike. A number outside Denied to
  // NotDetermined has no counterpart and becomes Unknown.
  const auto same = static_cast<Social>(status);
  return same >= Social::Denied && same <= Social::NotDetermined ? same : Social::Unknown;
}

Ref<ISocialAccountService> Services::SocialAccountServiceFactory::CreateService(
    const Text& apiToken, const std::string& backendHost, const Ref<IVeltroContext>& context,
    bool stayLoggedInOnTrackingModeChange) {
  const auto tracking = MakeRef<AppTrackingStatusProvider>(context->AppTrackingService());
  const auto client = MakeRef<SocialAccountClient>(
      SocialAccount::NativeBridgeFactory().Create(tracking, stayLoggedInOnTrackingModeChange, {}));
  const auto api = MakeRef<SocialNetworkApi>(
      MakeRef<RestRequestFactory>(MakeRef<RestConnectionFactory>(Scheduler::Instance())));
  api->Host = backendHost;
  // The paths begin with a slash of their own, so "/social_networks/list" is asked for as
  // "/api//social_networks/list".
  api->OverrideBasePath = "/api/";
  const auto service = SocialAccount::SocialAccountServiceFactory::Create(client, api, context->User());
  // Create takes no token, and the API sends nothing without one, so it is set before the service
  // is handed out.
  service->SetApiToken(apiToken);
  return service;
}

}  // namespace Veltro
