#pragma once

#include "base/Ref.h"
#include "core/log/Log.h"

namespace Veltro {

class IAgeVerifier;
class IAnalyticsEventService;
class IAppTrackingService;
class IAppsFlyerService;
class IApplicationContext;
class IAssetsService;
class IBonusService;
class IBreadcrumbLogger;
class ICrmService;
class IDataRouterService;
class IDownloaderService;
class IEbrixService;
class IExternalNavigationService;
class IFacebookService;
class IFileManager;
class IGDPRService;
class IGameUpdateService;
class IHttpRequestFactory;
class IIntercomService;
class IInventoryService;
class IIronSourceService;
class IJackpotsService;
class ILiveOpsService;
class ILoyaltyService;
class IMissionsService;
class INetworkReachability;
class INewRelicService;
class INotificationsService;
class IPaymentsService;
class IPermissionsService;
class IProgressionMeterService;
class IRewardsService;
class ITournamentsService;
class IUserService;
class IWebViewService;
class IZendeskService;

namespace Integration::Faye {
class IFayeService;
}

// Every platform service, for its users. An absent one reads null; unless it is optional, that leaves a
// warning in the log.
class IVeltroContext {
 public:
  virtual ~IVeltroContext() = default;

  virtual Ref<IApplicationContext> App() const = 0;
  virtual Ref<INetworkReachability> NetworkReachability() const = 0;
  virtual Ref<IPermissionsService> Permissions() const = 0;
  virtual Ref<IAnalyticsEventService> AnalyticsEvents() const = 0;
  virtual Ref<IAgeVerifier> AgeVerifier() const = 0;
  virtual Ref<IBonusService> Bonuses() const = 0;
  virtual Ref<ICrmService> Crms() const = 0;
  virtual Ref<IFacebookService> Facebook() const = 0;
  virtual Ref<Integration::Faye::IFayeService> Faye() const = 0;
  virtual Ref<IGameUpdateService> GameUpdates() const = 0;
  virtual Ref<IIntercomService> Intercom() const = 0;  // optional
  virtual Ref<IJackpotsService> Jackpots() const = 0;
  virtual Ref<ILoyaltyService> Loyalty() const = 0;  // optional
  virtual Ref<IMissionsService> Missions() const = 0;
  virtual Ref<ITournamentsService> Tournaments() const = 0;
  virtual Ref<IRewardsService> Rewards() const = 0;
  virtual Ref<IInventoryService> Inventory() const = 0;
  virtual Ref<INewRelicService> NewRelic() const = 0;
  virtual Ref<IPaymentsService> Payments() const = 0;
  virtual Ref<IProgressionMeterService> ProgressionMeters() const = 0;
  virtual Ref<IZendeskService> Zendesk() const = 0;      // optional
  virtual Ref<IAppsFlyerService> AppsFlyer() const = 0;  // optional
  virtual Ref<IDownloaderService> Downloader() const = 0;
  virtual Ref<IAssetsService> Assets() const = 0;
  virtual Ref<IEbrixService> Ebrix() const = 0;
  virtual Ref<IDataRouterService> Router() const = 0;
  virtual Ref<IUserService> User() const = 0;
  virtual Ref<IGDPRService> GDPR() const = 0;
  virtual Ref<IFileManager> FileManager() const = 0;
  virtual Ref<INotificationsService> Notifications() const = 0;  // optional
  virtual Ref<IIronSourceService> IronSource() const = 0;        // optional
  virtual Ref<IWebViewService> WebViews() const = 0;
  virtual Ref<ILiveOpsService> LiveOps() const = 0;
  virtual Ref<IExternalNavigationService> ExternalNavigation() const = 0;
  virtual Ref<IAppTrackingService> AppTrackingService() const = 0;
  virtual Ref<IHttpRequestFactory> RestRequestFactory() const = 0;
  virtual Ref<IBreadcrumbLogger> BreadcrumbLogger() const = 0;

  virtual Veltro::LogLevel LogLevel() const = 0;
  virtual void SetLogLevel(Veltro::LogLevel level) = 0;  // also of the services that log on their own
};

}  // namespace Veltro
