/*
 * Builds the advert service and connects it to its events before handing it out. Payments and
 * sessions reach it through the router, a change of user through the user service, and a pause
 * through the app's lifecycle.
 */
#include "startup/IronSourceFactory.h"

#include "backend/api/IEbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"
#include "bridges/ads/IronSourceService.h"
#include "contracts/player/Player.h"
#include "contracts/session/InitData.h"
#include "core/threads/LumenHelper.h"
#include "core/threads/VeltroSingleton.h"
#include "platform/context/IInternalContext.h"
#include "sandbox/device/Adverts.h"

namespace Veltro {

Ref<IronSourceService> IronSourceFactory::Create(const IInternalContext& context) {
  const auto network = VeltroSingleton::GetMonoBehaviourSingletonObject<IronSourceEvents>(true);
  // The catalogue is loaded when the service calls this, not while it is being made.
  const auto loadCatalog = [ebrix = context.Ebrix()] { return ebrix->LoadCatalog({}, Text("displayad")); };
  const auto service =
      MakeRef<IronSourceService>(network->Shared<IronSourceEvents>(), network->Shared<IronSourceEvents>(),
                                 context.Get<IDeferredCallFactory>(), loadCatalog);
  const auto router = context.Router();
  router->Subscribe<IPaymentsConsumedData>(service.Get(), &IronSourceService::OnPaymentsConsumedDataReceived);
  context.User()->UserChanged.Add(service.Get(), &IronSourceService::OnUserChanged);
  context.Get<Infrastructure::ILumenLifecycle>()->ApplicationPaused.Add(service.Get(),
                                                                        &IronSourceService::Pause);
  // The settings are handed over before Initialise, for each session that arrives. The raw pointer
  // in the lambda doesn't keep the service alive.
  router->Subscribe<IInitData>(service.Get(), [service = service.Get()](const Ref<IInitData>& session) {
    service->OnDisplayAdSettingsReceived(session->DisplayAdSettings);
    service->Initialise(session->User->PlatformAccountId, session->DisplayAdSettings);
  });
  return service;
}

}  // namespace Veltro
