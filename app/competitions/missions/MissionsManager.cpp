#include "app/competitions/missions/MissionsManager.h"

namespace Veltro {
namespace {

// The records of one mission or objective.
struct RewardBatch {
  std::vector<Ref<IUncollectedReward>> Records;
  bool IsPlaced = false;
};

bool IsOfMissions(RewardSourceType source) {
  return source == RewardSourceType::Mission || source == RewardSourceType::Objective ||
         source == RewardSourceType::ObjectiveCount;
}

}  // namespace

MissionsManager::MissionsManager(Ref<ITime> time, Ref<IDeferredCallFactory> calls)
    : time_(std::move(time)), calls_(std::move(calls)) {
  DoReset();
}

void MissionsManager::DoReset() {
  quests_ = {};
  objectives_ = {};
  orphanedRewards_ = MakeRef<Missions::RewardCollection>();
  missions_ = MakeRef<Domains::Missions::MissionCollection>(
      [time = time_, calls = calls_] { return MakeRef<Mission>(time, calls); });
  Follow(*missions_);
  missions_->Update(games_);
}

void MissionsManager::Follow(Domains::Missions::MissionCollection& missions) {
  missions.ObjectivesAdded.Add(this, &MissionsManager::WhenObjectivesAdded);
  missions.ObjectivesRemoved.Add(this, &MissionsManager::WhenObjectivesRemoved);
  missions.MissionCompleted.Add(this, [this](const auto&) { MissionOrObjectiveCompleted.Raise(); });
  missions.MissionsAdded.Add(this, [this](const List<Ref<Mission>>& added) {
    for (const auto& mission : *added) PassOnRewards(*mission);
  });
}

void MissionsManager::PassOnRewards(Missions::RewardCollection& owner) {
  owner.RewardsUnlocked.Add(this, [this](const auto& rewards) { RewardsUnlocked.Raise(rewards); });
  owner.RewardsUpdated.Add(this, [this] { RewardsUpdated.Raise(); });
}

void MissionsManager::WhenObjectivesAdded(const List<Ref<Objective>>& objectives) {
  for (const auto& objective : *objectives) {
    objectives_[objective->InstanceId()] = objective;
    PassOnRewards(*objective);
    if (objective->IsCompleted()) {
      MissionOrObjectiveCompleted.Raise();
    } else {
      objective->Completed.Add(this, [this](const auto&) { MissionOrObjectiveCompleted.Raise(); });
    }
  }
}

void MissionsManager::WhenObjectivesRemoved(const List<Ref<Objective>>& objectives) {
  for (const auto& objective : *objectives) {
    // A new mission may have one of the same id by now.
    const auto* known = objectives_.Find(objective->InstanceId());
    if (known && *known == objective) objectives_.Remove(objective->InstanceId());
  }
}

void MissionsManager::Update(const Ref<IMissionsConfiguration>& configuration) {
  if (!configuration || configuration->MissionsTimeframe == timeFrame_) return;
  timeFrame_ = configuration->MissionsTimeframe;
  TimeFrameUpdated.Raise(timeFrame_);
}

void MissionsManager::Update(const List<Ref<DataContracts::Missions::IMission>>& records) {
  const auto missions = missions_;  // a listener may reset the store
  missions->Update(records);
  Updated.Raise();
}

void MissionsManager::Update(const Ref<const GamesConfiguration>& configuration) {
  if (!configuration || configuration == games_) return;
  games_ = configuration;
  const auto missions = missions_;
  missions->Update(configuration);
  for (const auto& quest : quests_.Values()) quest->Update(configuration);
  Updated.Raise();
}

void MissionsManager::Update(const Ref<IMissionProgressPush>& push) {
  if (!push) return;
  if (push->Objectives) {
    for (const auto& record : *push->Objectives) {
      const auto* known = record ? objectives_.Find(record->InstanceId) : nullptr;
      if (!known) continue;
      const Ref<Objective> objective = *known;
      objective->Update(record);
    }
  }
  if (push->Rewards) Update(push->Rewards->Rewarded);
  Updated.Raise();
}

void MissionsManager::Update(const List<Ref<IUncollectedReward>>& records) {
  if (!records) return;
  OrderedMap<Text, RewardBatch> ofMissions, ofObjectives;  // by the owner's id
  for (const auto& record : *records) {
    if (!record || !IsOfMissions(record->Source)) continue;
    auto& batches = record->Source == RewardSourceType::Objective ? ofObjectives : ofMissions;
    batches[record->LinkedId].Records.push_back(record);
  }
  // Each gets its records, also when there are none: that says something about what it has just earned.
  const auto give = [](auto& batches, auto& owner) {
    RewardBatch* batch = batches.Find(owner.InstanceId());
    if (!batch) return owner.Update(std::span<const Ref<IUncollectedReward>>());
    batch->IsPlaced = true;
    owner.Update(batch->Records);
  };
  for (const auto& mission : Items()) give(ofMissions, *mission);
  for (const auto& objective : objectives_.Values()) give(ofObjectives, *objective);

  std::vector<Ref<IUncollectedReward>> orphans;
  std::vector<Ref<IReward>> rewards;
  for (const auto* batches : {&ofMissions, &ofObjectives}) {
    for (const auto& [owner, batch] : *batches) {
      if (batch.IsPlaced) continue;
      for (const auto& record : batch.Records) {
        orphans.push_back(record);
        rewards.push_back(record->Item);
      }
    }
  }
  if (orphans.empty()) return;
  orphanedRewards_->Update(MakeList(std::move(rewards)));
  orphanedRewards_->Update(orphans);
}

void MissionsManager::Update(const List<Ref<DataContracts::Missions::IQuest>>& records) {
  if (!records) return;
  std::set<Text> named;
  for (const auto& record : *records) {
    if (!record) continue;
    named.insert(record->InstanceId);
    auto& known = quests_[record->InstanceId];
    if (!known) {
      known = MakeRef<Domains::Missions::Quest>(time_, calls_);
      Follow(*known);
      known->Update(games_);
    }
    const auto quest = known;  // whatever its listeners do
    quest->Update(record);
  }
  for (const auto& quest : quests_.KeepOnly(named)) {
    // Its objectives stay known: the backend may still tell of them.
    quest->ObjectivesRemoved.Remove(this, &MissionsManager::WhenObjectivesRemoved);
    quest->Dispose();
  }
  Updated.Raise();
}

std::vector<Ref<MissionsManager::Mission>> MissionsManager::Items() const {
  auto missions = missions_->Items();
  for (const auto& [id, quest] : quests_) {
    for (const auto& mission : quest->Items()) missions.push_back(mission);
  }
  return missions;
}

std::vector<Ref<Missions::RewardCollection>> MissionsManager::Rewardables() const {
  std::vector<Ref<Missions::RewardCollection>> all;
  for (const auto& mission : Items()) all.push_back(mission);
  all.push_back(orphanedRewards_);
  for (const auto& [id, objective] : objectives_) all.push_back(objective);
  return all;
}

std::vector<std::int64_t> MissionsManager::RecordsToCollect(const List<Ref<IReward>>& rewards) const {
  std::vector<std::int64_t> ids;
  const auto owners = Rewardables();
  for (const auto& reward : *rewards) {
    for (const auto& owner : owners) {
      const auto record = owner->GetUncollectedReward(reward);
      const auto id = record && !owner->IsCollected(reward) ? record->UncollectedRewardId : std::nullopt;
      if (id && std::ranges::count(ids, *id) == 0) ids.push_back(*id);
    }
  }
  return ids;
}

void MissionsManager::Collect(std::span<const std::int64_t> records) {
  for (const auto& owner : Rewardables()) owner->Collect(records);
}

std::vector<Ref<IReward>> MissionsManager::UncollectedRewards() const {
  std::vector<Ref<IReward>> rewards;
  for (const auto& owner : Rewardables()) {
    for (const auto& reward : owner->UncollectedRewards()) rewards.push_back(reward);
  }
  return rewards;
}

bool MissionsManager::IsCollected(const Ref<IReward>& reward) const {
  return std::ranges::any_of(Rewardables(), [&](const auto& owner) { return owner->IsCollected(reward); });
}

bool MissionsManager::IsAvailableToCollect(const Ref<IReward>& reward) const {
  return std::ranges::any_of(Rewardables(),
                             [&](const auto& owner) { return owner->IsAvailableToCollect(reward); });
}

Ref<IUncollectedReward> MissionsManager::GetUncollectedReward(const Ref<IReward>& reward) const {
  for (const auto& owner : Rewardables()) {
    if (const auto record = owner->GetUncollectedReward(reward)) return record;
  }
  return nullptr;
}

}  // namespace Veltro
