#pragma once

#include "app/competitions/OrderedMap.h"
#include "base/Event.h"
#include "contracts/missions/Mission.h"

namespace Veltro::Domains::Missions {

// A milestone of a mission: what it pays once so many of its objectives are completed.
class ObjectiveCountReward {
 public:
  std::int32_t TargetCount() const { return data_ ? data_->Count : 0; }
  List<Ref<const Reward>> Rewards() const { return data_ ? data_->Rewards : nullptr; }
  bool IsReached() const { return isReached_; }

  void Update(const Ref<DataContracts::Missions::IObjectiveCountReward>& record) { data_ = record; }
  void SetReach(bool isReached) { isReached_ = isReached; }

 private:
  Ref<DataContracts::Missions::IObjectiveCountReward> data_;
  bool isReached_ = false;
};

// One milestone for each number of objectives. What has been reached stays so.
class MilestoneCollection {
 public:
  Event<Ref<ObjectiveCountReward>> MilestoneReached;

  // These are all that there are. An absent list changes nothing.
  void Update(const List<Ref<DataContracts::Missions::IObjectiveCountReward>>& records);
  void UpdateObjectiveCompletedCount(std::int32_t count);  // reaches those that need no more

  std::vector<Ref<ObjectiveCountReward>> Items() const { return milestones_.Values(); }
  std::int32_t Count() const { return count_; }  // of the records, of which two may name the same number
  std::int32_t ReachedMilestones() const { return reachedMilestones_; }

 private:
  OrderedMap<std::int32_t, Ref<ObjectiveCountReward>> milestones_;
  std::int32_t count_ = 0;
  std::int32_t reachedMilestones_ = 0;
};

}  // namespace Veltro::Domains::Missions
