#pragma once

#include "app/competitions/missions/IMissionsReader.h"
#include "app/competitions/missions/Quest.h"
#include "contracts/missions/MissionsData.h"

namespace Veltro {

// All missions and quests of the player. The service feeds it with whatever the backend sends.
class MissionsManager final : public Tracked, public IMissionsReader {
 public:
  MissionsManager(Ref<ITime> time, Ref<IDeferredCallFactory> calls);

  Event<> MissionOrObjectiveCompleted;

  void Update(const Ref<IMissionsConfiguration>& configuration);
  void Update(const List<Ref<DataContracts::Missions::IMission>>& records);  // those that are in no quest
  void Update(const Ref<const GamesConfiguration>& configuration);
  void Update(const Ref<IMissionProgressPush>& push);
  void Update(const List<Ref<IUncollectedReward>>& records);
  void Update(const List<Ref<DataContracts::Missions::IQuest>>& records);
  // The ids of the records that wait for these rewards. Several missions and objectives can pay the same one.
  std::vector<std::int64_t> RecordsToCollect(const List<Ref<IReward>>& rewards) const;
  void Collect(std::span<const std::int64_t> records);
  void DoReset();  // only the games that are on offer stay

  std::vector<Ref<Domains::Missions::Mission>> Items() const override;
  std::vector<Ref<IReward>> UncollectedRewards() const override;
  bool IsCollected(const Ref<IReward>& reward) const override;
  bool IsAvailableToCollect(const Ref<IReward>& reward) const override;
  Ref<IUncollectedReward> GetUncollectedReward(const Ref<IReward>& reward) const override;

 private:
  using Mission = Domains::Missions::Mission;
  using Objective = Domains::Missions::Objective;

  void Follow(Domains::Missions::MissionCollection& missions);
  void PassOnRewards(Missions::RewardCollection& owner);
  void WhenObjectivesAdded(const List<Ref<Objective>>& objectives);
  void WhenObjectivesRemoved(const List<Ref<Objective>>& objectives);
  std::vector<Ref<Missions::RewardCollection>> Rewardables() const;

  const Ref<ITime> time_;
  const Ref<IDeferredCallFactory> calls_;
  Ref<Domains::Missions::MissionCollection> missions_;  // those that are in no quest
  OrderedMap<Text, Ref<Domains::Missions::Quest>> quests_;
  OrderedMap<Text, Ref<Objective>> objectives_;
  Ref<Missions::RewardCollection> orphanedRewards_;  // of missions and objectives that nobody knows
  Ref<const GamesConfiguration> games_;
  TimeSpan timeFrame_;
};

}  // namespace Veltro
