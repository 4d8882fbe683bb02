/*
 * Fetches game updates from the backend, periodically and on request. The routed configuration
 * sets the period, and the base class then obtains its promises through CallDelegate. Single
 * requests go through InTurn instead and give their caller the answer.
 */
#include "backend/api/UserSessionService.h"

#include "backend/api/IEbrixService.h"
#include "backend/api/RequestRecords.h"
#include "backend/routing/DataRouterService.h"
#include "contracts/session/GameUpdate.h"

namespace Veltro {

UserSessionService::UserSessionService(Ref<IEbrixService> ebrix, const Ref<IDataRouterService>& router,
                                       Ref<IUpdateController> controller,
                                       Ref<INetworkReachability> reachability,
                                       Ref<Integration::Faye::IFayeService> pushes)
    : PeriodicUpdater(std::move(controller), std::move(reachability), std::move(pushes)),
      ebrix_(std::move(ebrix)),
      request_(MakeRef<GameUpdateRequest>()) {
  // Filled once here, since the same request object serves all periodic calls.
  request_->Jackpots = true;
  router->Subscribe<IGameUpdateConfiguration>(this, [this](const auto& configuration) {
    // Without a configuration there is no period to go by, so the updates stop.
    if (!configuration) return StopUpdating();
    SetPeriod(TimeSpan::FromSeconds(configuration->Interval));
  });
}

Answer<GameUpdate> UserSessionService::UpdateOnce(Ref<GameUpdateRequest> request) {
  // The function holds the service and the request itself and needs nothing of this object while
  // it waits.
  return InTurn([ebrix = ebrix_, request] { return ebrix->GameUpdateCall(request); });
}

Ref<BasePromise> UserSessionService::CallDelegate() { return ebrix_->GameUpdateCall(request_); }

}  // namespace Veltro
