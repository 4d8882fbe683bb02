/*
 * Declares a service that gets game updates periodically with a request of its own, and singly
 * with one from the caller. Users see the interface, while PeriodicUpdater supplies the timing and
 * asks CallDelegate for the promise to wait for.
 */
#pragma once

#include "backend/api/PeriodicUpdater.h"

namespace Veltro {

class IDataRouterService;
class IEbrixService;

class IUserSessionService : public IPeriodicUpdater<Ref<GameUpdateRequest>, GameUpdate> {};

// Keeps the jackpots up to date. How often is the backend's decision.
class UserSessionService final : public PeriodicUpdater, public IUserSessionService {
 public:
  UserSessionService(Ref<IEbrixService> ebrix, const Ref<IDataRouterService>& router,
                     Ref<IUpdateController> controller, Ref<INetworkReachability> reachability,
                     Ref<Integration::Faye::IFayeService> pushes);

  Answer<GameUpdate> UpdateOnce(Ref<GameUpdateRequest> request) override;

 private:
  Ref<BasePromise> CallDelegate() override;

  const Ref<IEbrixService> ebrix_;
  // The pointer is const but not the request, which the constructor still fills in.
  const Ref<GameUpdateRequest> request_;
};

}  // namespace Veltro
