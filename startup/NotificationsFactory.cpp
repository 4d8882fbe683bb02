/*
 * Builds the notifications service and connects it to what changes while the app runs:
 * configuration, tests, player, focus and session. What the service sends goes straight to Ebrix,
 * while opened notifications pass through the promotion claims, which use the same way out. The
 * service is initialised by the first session's data, not here, so the caller gets it before that
 * has happened.
 */
#include "startup/NotificationsFactory.h"

#include "backend/api/IEbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"
#include "bridges/notifications/NotificationSettings.h"
#include "bridges/notifications/NotificationsClient.h"
#include "bridges/notifications/NotificationsService.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/threads/LumenHelper.h"
#include "core/utilities/Time.h"
#include "platform/context/VeltroContext.h"
#include "platform/device/links/PromotionClaims.h"

namespace Veltro {

Ref<INotificationsService> NotificationsFactory::Create(const VeltroContext& context) {
  const bool isAndroid = context.Get<ILumenApplication>()->IsAndroid();
  const auto router = context.Router();
  const auto send = [ebrix = context.Ebrix()](Ref<TextMap> payload) {
    return ebrix->SendMobilePayload(std::move(payload));
  };
  const auto claims = MakeRef<PromotionClaims>(router, context.User(), send);
  const auto sendOpened = [claims](const Ref<TextMap>& payload) { claims->Send(payload); };
  const auto made = MakeRef<NotificationsService>(
      send, sendOpened, MakeRef<NotificationsClient>(NotificationSettings::Instance()), context.Get<ITime>(),
      isAndroid);
  // The handlers below capture this bare pointer rather than the Ref, so they don't share in
  // owning the service. It also serves as the key under which they are registered.
  NotificationsService* const service = made.Get();

  router->Subscribe<IConfiguration>(service, [service](const Ref<IConfiguration>& configuration) {
    service->SetSettings(configuration->NotificationsSettings);
  });
  router->Subscribe<Sequence<IAbTest>>(service, &NotificationsService::TakeAbTests);
  if (isAndroid) {
    router->Subscribe<IInstallData>(service,
                                    [service](const Ref<IInstallData>&) { service->SetEnabled(true); });
  }
  context.User()->UserChanged.Add(service, [service](const Ref<IPlayer>&) { service->ReportToken(); });
  context.Get<Infrastructure::ILumenLifecycle>()->ApplicationFocused.Add(service, [service](bool isFocused) {
    if (isFocused) service->ReportStatus();
  });
  // Runs for each session, unlike the initialisation below, which happens once.
  router->Subscribe<IInitData>(service, [claims](const Ref<IInitData>&) { claims->SendAgain(); });
  router->Subscribe<IInitData>(service,
                               [service, isInitialised = false](const Ref<IInitData>& session) mutable {
                                 // exchange returns the old value: false for the first session,
                                 // which goes on, and true for later ones, which stop here. The
                                 // flag lives in the lambda, hence mutable.
                                 if (std::exchange(isInitialised, true)) return;
                                 service->Initialise(session->Settings->NotificationsSettings);
                               });
  return made;
}

}  // namespace Veltro
