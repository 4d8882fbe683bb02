#pragma once

#include "app/competitions/missions/Lifecycle.h"
#include "app/competitions/missions/MilestoneCollection.h"
#include "app/competitions/missions/Objective.h"

namespace Veltro::Domains::Missions {

// The games that the record names. Ids that are no numbers are left out.
std::vector<std::int32_t> GameIdsOf(DataContracts::Missions::IMission& record);

// Objectives to be completed in a given time. It pays for all of them, and for each milestone on the way.
class Mission final : public Veltro::Missions::RewardCollection {
 public:
  Mission(Ref<ITime> time, Ref<IDeferredCallFactory> calls);

  using RewardCollection::Update;

  Event<List<Ref<IReward>>> Completed;
  Event<Ref<ObjectiveCountReward>> MilestoneReached;
  Event<List<Ref<Objective>>> ObjectivesAdded, ObjectivesRemoved;

  void Update(const Ref<DataContracts::Missions::IMission>& record);
  // The mission then begins and ends with that quest, which disposes of it before it goes itself.
  void SetParentQuest(const Veltro::Missions::Lifecycle* quest) { parentQuest_ = quest; }
  void Dispose();  // ends what is timed, and forgets the quest

  Veltro::Missions::Lifecycle& Lifecycle() { return lifecycle_; }
  Text InstanceId() const { return record_ ? record_->InstanceId : Text(); }
  List<Ref<IReward>> Rewards() const { return record_ ? record_->Rewards : nullptr; }
  std::vector<std::int32_t> GameIds() const;
  std::vector<Ref<Objective>> Items() const { return objectives_.Values(); }
  const MilestoneCollection& Milestones() const { return milestones_; }

  std::int32_t CompletedObjectiveCount() const { return completedObjectiveCount_; }
  // Both are means over the objectives.
  float AccumulatedProgress() const { return accumulatedProgress_; }
  float AverageProgress() const { return averageProgress_; }

 private:
  DateTime StartTime() const;
  DateTime EndTime() const;
  void UpdateContents();
  void UpdateObjectives(const List<Ref<IMissionObjective>>& records);
  void Measure();
  void WhenObjectiveUpdated();
  void WhenCompleted();

  Ref<DataContracts::Missions::IMission> record_;
  OrderedMap<Text, Ref<Objective>> objectives_;
  MilestoneCollection milestones_;
  Veltro::Missions::Lifecycle lifecycle_;
  const Veltro::Missions::Lifecycle* parentQuest_ = nullptr;
  std::int32_t completedObjectiveCount_ = 0;
  float accumulatedProgress_ = 0;
  float averageProgress_ = 0;
  bool isUpdating_ = false;  // all at once, so single objectives don't count
};

}  // namespace Veltro::Domains::Missions
