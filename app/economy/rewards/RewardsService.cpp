/*
 * Connects the RewardsManager to the backend: router messages and the answers to its own calls
 * flow into the manager. Full lists go to Sync, which also removes, while pushes go to Update,
 * which only adds. Initial data triggers a full refresh, and a change of user empties the manager.
 */
#include "app/economy/rewards/RewardsService.h"

#include "backend/api/IEbrix.h"
#include "backend/routing/SamePlayer.h"
#include "contracts/missions/MissionsData.h"
#include "contracts/session/InitData.h"
#include "core/promises/Follow.h"

namespace Veltro {

RewardsService::RewardsService(Ref<RewardsManager> rewards, Ref<IEbrix> ebrix, Ref<IDataRouterService> router,
                               Ref<IUserService> user)
    : BaseServiceOf(std::move(rewards), std::move(ebrix), std::move(router)), user_(std::move(user)) {
  Router()->Subscribe<Sequence<IUncollectedReward>>(
      this, [this](const List<Ref<IUncollectedReward>>& entries) { Model()->Sync(entries); });
  Router()->Subscribe<ICollectRewardPush>(
      this, [this](const Ref<ICollectRewardPush>& push) { Model()->Update(push->Rewards); });
  Router()->Subscribe<IMissionProgressPush>(this, [this](const Ref<IMissionProgressPush>& push) {
    if (push->Rewards) Model()->Update(push->Rewards->Rewarded);
  });
  Router()->Subscribe<IInitData>(this, [this](const Ref<IInitData>&) { Refresh({}); });
  // The parameter has been moved from by now, so user_ must be used here.
  user_->UserChanged.Add(this, [this](const Ref<IPlayer>&) { Model()->Clear(); });
}

Ref<Promise<>> RewardsService::Collect(const List<Ref<IReward>>& rewards,
                                       const std::optional<RewardSource>& source) {
  // A given source wins and the rewards are ignored; without one the list must be there, as it is
  // dereferenced.
  return Collect(source ? Model()->GetUncollectedRewardsFromSource(source)
                        : Model()->GetUncollectedRewards(rewards));
}

Ref<Promise<>> RewardsService::Collect(const std::vector<Ref<IUncollectedReward>>& entries) {
  std::vector<std::int64_t> ids;
  for (const auto& entry : entries) {
    if (entry->UncollectedRewardId) ids.push_back(*entry->UncollectedRewardId);
  }
  const auto answer = Ebrix()->CollectRewards(MakeList(std::move(ids)));
  const auto take = [this](const Ref<IRewardsCollectedData>& data) {
    if (!data->CollectedRewards) return;
    std::vector<std::int64_t> collected;
    for (const auto& reward : *data->CollectedRewards) collected.push_back(reward->Id);
    // Only what the answer names is moved: asked for 1 and 2 and answered with 1, the manager
    // keeps 2 waiting.
    Model()->Collect(collected);
  };
  answer->Then(this, WhileSamePlayer(user_, take));
  return OutcomeOf(answer);
}

Ref<Promise<>> RewardsService::Refresh(const std::vector<RewardSourceType>& types) {
  std::vector<RewardSourceType> asked;
  std::vector<std::string> names;
  for (const RewardSourceType type : types) {
    if (const auto name = RewardSourceExtensions::AsString(type)) {
      // Filled in step with names, so that Sync judges entries by the same types that the backend
      // was asked about.
      asked.push_back(type);
      names.push_back(*name);
    }
  }
  const auto answer = Ebrix()->GetUncollectedRewards(MakeList(std::move(names)));
  // The list is copied, because the answer may come after this method has returned.
  const auto take = [this, asked](const Ref<IUncollectedRewardsData>& data) {
    Model()->Sync(data->UncollectedRewards, asked);
  };
  answer->Then(this, WhileSamePlayer(user_, take));
  return OutcomeOf(answer);
}

}  // namespace Veltro
