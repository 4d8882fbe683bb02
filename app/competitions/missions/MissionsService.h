/*
 * Gives the app one place to read missions, ask for them and collect their rewards. Queries go
 * straight to the manager and cost no call, while updates, refreshes and collecting go to the
 * backend and report through promises.
 */
#pragma once

#include "app/competitions/IMissionsService.h"
#include "app/competitions/missions/MissionsManager.h"

namespace Veltro {

// Declarations are enough here, since the header only holds references to these types.
class IDataRouterService;
class IEbrixService;
class IUserService;

// Brings the backend's missions to their manager and collects what they pay.
class MissionsService final : public PeriodicUpdater, public IMissionsService {
 public:
  MissionsService(Ref<MissionsManager> model, Ref<IEbrixService> ebrix, Ref<IDataRouterService> router,
                  Ref<IUpdateController> controller, Ref<INetworkReachability> reachability,
                  Ref<Integration::Faye::IFayeService> pushes, Ref<IUserService> user);

  Answer<MissionsData> UpdateOnce(std::optional<std::int32_t> gameId) override;
  Ref<Promise<>> RefreshUncollectedRewards() override;
  Ref<Promise<>> CollectReward(const Ref<IReward>& reward) override;
  // Rewards without a record add no id to the call, so the list that is sent can be shorter than
  // the one given, or even empty.
  Ref<Promise<>> CollectRewards(const List<Ref<IReward>>& rewards) override;

  std::vector<Ref<Domains::Missions::Mission>> Items() const override { return model_->Items(); }
  std::vector<Ref<IReward>> UncollectedRewards() const override { return model_->UncollectedRewards(); }
  bool IsCollected(const Ref<IReward>& reward) const override { return model_->IsCollected(reward); }
  bool IsAvailableToCollect(const Ref<IReward>& reward) const override {
    return model_->IsAvailableToCollect(reward);
  }
  Ref<IUncollectedReward> GetUncollectedReward(const Ref<IReward>& reward) const override {
    return model_->GetUncollectedReward(reward);
  }

 private:
  Ref<BasePromise> CallDelegate() override;
  void SubscribeToData();
  void PassOnEvents();

  const Ref<MissionsManager> model_;
  const Ref<IEbrixService> ebrix_;
  const Ref<IDataRouterService> router_;
  const Ref<IUserService> user_;
  // Null between requests, which is what lets the next refresh start a new call.
  Ref<Promise<>> refresh_;  // the one that is under way
};

}  // namespace Veltro
