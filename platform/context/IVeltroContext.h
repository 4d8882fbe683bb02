/*
 * Looks up platform services by interface type, behind one virtual function that the implementing
 * context supplies. Get turns the interface into the type of a pointer to it, hands that to Find
 * and casts the untyped result back; Has asks the same way but without a warning. The named
 * methods below are shortcuts to Get that fix the interface and whether its absence is worth a
 * warning. Nothing is cached here, so a service registered later is found by the next call, while
 * one asked for too early reads null.
 */
#pragma once

#include <memory>
#include <typeinfo>

#include "base/Ref.h"
#include "core/log/Log.h"

namespace Veltro {

// Forward declarations are enough for this header, because the lookup uses only pointers to these
// types. A caller needs the real header once it uses the service it got.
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

  // Also of those without a method below.
  template <class T>
  Ref<T> Get(bool optional = false) const {
    // The cast is unchecked. It holds because a service is stored under the same T that is asked
    // for here, with the pointer already converted to T. The key is exact: what was registered as
    // IUserService is found as IUserService, not under its concrete class.
    return std::static_pointer_cast<T>(Find(typeid(T*), optional));
  }
  template <class T>
  bool Has() const {
    // Passing true keeps the question out of the log. An entry that was registered as null counts
    // as absent.
    return Find(typeid(T*), true) != nullptr;
  }

  Ref<IApplicationContext> App() const { return Get<IApplicationContext>(); }
  Ref<INetworkReachability> NetworkReachability() const { return Get<INetworkReachability>(); }
  Ref<IPermissionsService> Permissions() const { return Get<IPermissionsService>(); }
  Ref<IAnalyticsEventService> AnalyticsEvents() const { return Get<IAnalyticsEventService>(); }
  Ref<IAgeVerifier> AgeVerifier() const { return Get<IAgeVerifier>(); }
  Ref<IBonusService> Bonuses() const { return Get<IBonusService>(); }
  Ref<ICrmService> Crms() const { return Get<ICrmService>(); }
  Ref<IFacebookService> Facebook() const { return Get<IFacebookService>(); }
  Ref<Integration::Faye::IFayeService> Faye() const { return Get<Integration::Faye::IFayeService>(); }
  Ref<IGameUpdateService> GameUpdates() const { return Get<IGameUpdateService>(); }
  // True marks a service that a build may do without: its absence gives null and no warning.
  // Callers of such a method have to test the result before they use it.
  Ref<IIntercomService> Intercom() const { return Get<IIntercomService>(true); }
  Ref<IJackpotsService> Jackpots() const { return Get<IJackpotsService>(); }
  Ref<ILoyaltyService> Loyalty() const { return Get<ILoyaltyService>(true); }
  Ref<IMissionsService> Missions() const { return Get<IMissionsService>(); }
  Ref<ITournamentsService> Tournaments() const { return Get<ITournamentsService>(); }
  Ref<IRewardsService> Rewards() const { return Get<IRewardsService>(); }
  Ref<IInventoryService> Inventory() const { return Get<IInventoryService>(); }
  Ref<INewRelicService> NewRelic() const { return Get<INewRelicService>(); }
  Ref<IPaymentsService> Payments() const { return Get<IPaymentsService>(); }
  Ref<IProgressionMeterService> ProgressionMeters() const { return Get<IProgressionMeterService>(); }
  Ref<IZendeskService> Zendesk() const { return Get<IZendeskService>(true); }
  Ref<IAppsFlyerService> AppsFlyer() const { return Get<IAppsFlyerService>(true); }
  Ref<IDownloaderService> Downloader() const { return Get<IDownloaderService>(); }
  Ref<IAssetsService> Assets() const { return Get<IAssetsService>(); }
  Ref<IEbrixService> Ebrix() const { return Get<IEbrixService>(); }
  Ref<IDataRouterService> Router() const { return Get<IDataRouterService>(); }
  Ref<IUserService> User() const { return Get<IUserService>(); }
  Ref<IGDPRService> GDPR() const { return Get<IGDPRService>(); }
  Ref<IFileManager> FileManager() const { return Get<IFileManager>(); }
  Ref<INotificationsService> Notifications() const { return Get<INotificationsService>(true); }
  Ref<IIronSourceService> IronSource() const { return Get<IIronSourceService>(true); }
  Ref<IWebViewService> WebViews() const { return Get<IWebViewService>(); }
  Ref<ILiveOpsService> LiveOps() const { return Get<ILiveOpsService>(); }
  Ref<IExternalNavigationService> ExternalNavigation() const { return Get<IExternalNavigationService>(); }
  Ref<IAppTrackingService> AppTrackingService() const { return Get<IAppTrackingService>(); }
  // The method and its interface differ in name here; the lookup goes by IHttpRequestFactory.
  Ref<IHttpRequestFactory> RestRequestFactory() const { return Get<IHttpRequestFactory>(); }
  Ref<IBreadcrumbLogger> BreadcrumbLogger() const { return Get<IBreadcrumbLogger>(); }

  // The getter shares its name with the enum, which is why the type is written with its namespace
  // in this class and those derived from it.
  virtual Veltro::LogLevel LogLevel() const = 0;
  virtual void SetLogLevel(Veltro::LogLevel level) = 0;  // also of the services that log on their own

 protected:
  // Services are known by the type of a pointer to them, which needs no definition.
  virtual std::shared_ptr<void> Find(const std::type_info& pointer, bool optional) const = 0;
};

}  // namespace Veltro
