/*
 * Builds the services that speak to outside parties and registers them in the context, one row for
 * each with its key in ServiceOrder. Rows with a feature switch return early when it is off, and
 * then neither build nor register anything. Where a factory still has work to do after Create, it
 * is registered beside its service as an internal entry. Handlers for log levels and sessions are
 * attached before the service is registered.
 */
#include "backend/api/IEbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/FirstSessions.h"
#include "base/Rows.h"
#include "bridges/ads/IronSourceService.h"
#include "bridges/attribution/AdvertisingInfo.h"
#include "bridges/attribution/AppTrackingManager.h"
#include "bridges/attribution/AppTrackingNativeBridgeStub.h"
#include "bridges/notifications/INotificationsService.h"
#include "bridges/telemetry/NewRelicAgent.h"
#include "bridges/telemetry/NewRelicService.h"
#include "core/threads/LumenHelper.h"
#include "platform/context/VeltroContext.h"
#include "platform/context/VeltroFeatures.h"
#include "platform/device/consent/AppTrackingService.h"
#include "sandbox/device/Attribution.h"
#include "startup/AppsFlyerFactory.h"
#include "startup/FirebaseFactory.h"
#include "startup/IntercomFactory.h"
#include "startup/IronSourceFactory.h"
#include "startup/NotificationsFactory.h"
#include "startup/Order.h"
#include "startup/ZendeskFactory.h"

namespace Veltro {
namespace {

const Row<VeltroContext> monitoring(ServiceOrder::Monitoring, [](VeltroContext& context) {
  const auto service = MakeRef<NewRelicService>(
      MakeRef<NewRelicAgent>(), context.Router(), context.NetworkReachability(),
      context.DeferredCallFactory(), context.Scheduler(), context.Get<ILumenApplication>(), context.User(),
      context.ProductName(), context.AppVersion(), context.EbrixVersion());
  // The handler is tied to a plain pointer, while the local reference ends with this function; the
  // registration below hands the service on to the context.
  context.Get<Infrastructure::ILumenLifecycle>()->ApplicationPaused.Add(service.Get(),
                                                                        &NewRelicService::WhenPaused);
  context.Register<INewRelicService>(ServiceType::Public, service);
});

const Row<VeltroContext> pushNotifications(ServiceOrder::Notifications, [](VeltroContext& context) {
  if (!VeltroFeatures::Instance().Notifications) return;
  // No interface is named here, so it follows from the type that Create returns; changing that
  // type changes what the service is registered as.
  context.Register(ServiceType::Public, NotificationsFactory::Create(context));
});

const Row<VeltroContext> adverts(ServiceOrder::Adverts, [](VeltroContext& context) {
  if (!VeltroFeatures::Instance().IronSource) return;
  const auto service = IronSourceFactory::Create(context);
  // The lambda captures a plain pointer, so the subscription holds no reference of its own and
  // doesn't prolong the service's life.
  context.LogLevelSet.Add(service.Get(), [service = service.Get()](LogLevel level) {
    // Debugging is on for any level other than None, not just for the most talkative one.
    service->SetDebug(level != LogLevel::None);
  });
  context.Register<IIronSourceService>(ServiceType::Public, service);
});

const Row<VeltroContext> helpCenter(ServiceOrder::HelpCenter, [](VeltroContext& context) {
  if (!VeltroFeatures::Instance().Zendesk) return;
  const auto factory = MakeRef<ZendeskFactory>(context);
  context.Register<IZendeskService>(ServiceType::Public, factory->Create());
  context.Register(ServiceType::Internal, factory);  // it waits for the session
});

const Row<VeltroContext> tracking(ServiceOrder::AppTracking, [](VeltroContext& context) {
  // The service gets two functions in place of Ebrix itself, one for payloads and one for events.
  // Each holds its own copy of what context.Ebrix() returned, so neither needs the context later.
  const auto service = MakeRef<AppTrackingService>(
      [ebrix = context.Ebrix()](Ref<TextMap> payload) { ebrix->SendMobilePayload(std::move(payload)); },
      [ebrix = context.Ebrix()](Ref<EventData> event) { ebrix->LogEvent(std::move(event)); },
      AdvertisingInfo::Instance(),
      MakeRef<AppTrackingManager>(MakeRef<AppTrackingNativeBridgeStub>(),
                                  context.Get<Infrastructure::ILumenLifecycle>()));
  // isFirst lives in the handler and is asked about each session that arrives. The lambda is
  // mutable so that isFirst may remember what it has seen; a session it turns down leaves the
  // service as it is.
  context.Router()->Subscribe<IInitData>(
      service.Get(), [service = service.Get(), isFirst = FirstSessions()](const auto& session) mutable {
        if (!isFirst(session)) return;
        Log::Info("AppTracking", "Initialising AppTracingService");
        service->Initialise();
      });
  context.Register<IAppTrackingService>(ServiceType::Public, service);
});

const Row<VeltroContext> attribution(ServiceOrder::Attribution, [](VeltroContext& context) {
  if (!VeltroFeatures::Instance().AppsFlyer) return;
  const auto factory = MakeRef<AppsFlyerFactory>(context, MakeRef<Attribution>());
  const auto service = factory->Create();
  // The subscription is tied to the factory, but the call goes to the service, so both have to
  // last as long as levels can be set. Both are registered below.
  context.LogLevelSet.Add(factory.Get(), [service = service.Get()](LogLevel level) {
    service->SetEnableDebug(level != LogLevel::None);
  });
  context.Register<IAppsFlyerService>(ServiceType::Public, service);
  context.Register(ServiceType::Internal, factory);  // it waits for the settings, and follows the payments
});

const Row<VeltroContext> messenger(ServiceOrder::Messenger, [](VeltroContext& context) {
  if (!VeltroFeatures::Instance().IntercomV2) return;
  const auto factory = MakeRef<IntercomFactory>(context);
  context.Register<IIntercomService>(ServiceType::Public, factory->Create());
  context.Register(ServiceType::Internal, factory);  // it listens
});

const Row<VeltroContext> firebase(ServiceOrder::Firebase, [](VeltroContext& context) {
  // The tracking service is asked for right here, at creation, so AppTracking has to come before
  // Firebase in ServiceOrder.
  const auto factory =
      MakeRef<FirebaseFactory>(context.Router(), context.Ebrix(), context.AppTrackingService());
  context.Register<IFirebase>(ServiceType::Infrastructure, factory->Create());
  context.Register(ServiceType::Internal, factory);  // it still has the id to send
});

}  // namespace
}  // namespace Veltro
