#pragma once

#include "app/economy/loyalty/LoyaltyManager.h"
#include "backend/routing/BaseService.h"

namespace Veltro {

struct InitData;
class IApplicationContext;
class ILoyaltyApi;
class IPersistentStore;
class IUserService;

// Follows the player's place in the loyalty programme, and asks for its table whenever a session starts. The
// place survives restarts, so that a level gained in between is noticed.
class LoyaltyService final : public BaseServiceOf<LoyaltyManager>, public ILoyaltyService {
 public:
  LoyaltyService(Ref<IPersistentStore> storage, Ref<IUserService> user, Ref<IDataRouterService> router,
                 Ref<ILoyaltyApi> api, Ref<IApplicationContext> application);

  Ref<ILoyaltyStoreReader> LoyaltyStoreReader() const override { return Model(); }

 private:
  void Restore();
  void OnUserUpdated();
  void OnInitData(const Ref<const InitData>& session);

  const Ref<IPersistentStore> storage_;
  const Ref<IUserService> user_;
  const Ref<ILoyaltyApi> api_;
  const Ref<IApplicationContext> application_;
  std::int32_t tablesAsked_ = 0;
};

}  // namespace Veltro
