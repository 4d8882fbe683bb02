/*
 * Declares the service that carries rewards between the backend and a RewardsManager.
 */
#pragma once

#include "app/economy/rewards/RewardsManager.h"
#include "backend/routing/BaseService.h"

namespace Veltro {

class IUserService;

class RewardsService final : public BaseServiceOf<RewardsManager>, public IRewardsService {
 public:
  RewardsService(Ref<RewardsManager> rewards, Ref<IEbrix> ebrix, Ref<IDataRouterService> router,
                 Ref<IUserService> user);

  Ref<Promise<>> Collect(const List<Ref<IReward>>& rewards,
                         const std::optional<RewardSource>& source) override;
  Ref<Promise<>> Collect(const std::vector<Ref<IUncollectedReward>>& entries) override;
  Ref<Promise<>> Refresh(const std::vector<RewardSourceType>& types) override;

 private:
  // Kept to clear the manager when the user changes and to drop answers meant for another player.
  const Ref<IUserService> user_;
};

}  // namespace Veltro
