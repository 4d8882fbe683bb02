#pragma once

#include "app/competitions/missions/RewardCollection.h"
#include "contracts/missions/MissionObjective.h"

namespace Veltro::Missions {

struct Extensions {
  static float Progress(IMissionObjectiveTarget& target);  // 1 at the target, and more beyond it
};

}  // namespace Veltro::Missions

namespace Veltro::Domains::Missions {

// One goal of a mission, as its latest record tells it.
class Objective final : public Veltro::Missions::RewardCollection {
 public:
  using RewardCollection::Update;

  Event<> Updated;
  Event<List<Ref<IReward>>> Completed;

  // Without rewards, or of an unknown type, the record keeps those of the one before it.
  void Update(const Ref<IMissionObjective>& record);

  Text InstanceId() const { return record_ ? record_->InstanceId : Text(); }
  MissionObjectiveType Type() const { return type_; }
  List<Ref<IReward>> Rewards() const { return rewards_; }
  std::vector<Ref<IMissionObjectiveTarget>> Items() const;  // its targets

  bool IsCompleted() const;
  std::int32_t TargetCount() const { return targetCount_; }
  std::int32_t CompletedTargetCount() const { return completedTargetCount_; }
  float AccumulatedProgress() const { return accumulatedProgress_; }  // of all targets taken together
  float AverageProgress() const { return averageProgress_; }

 private:
  void Measure();

  Ref<IMissionObjective> record_;
  MissionObjectiveType type_ = MissionObjectiveType::Unknown;
  List<Ref<IReward>> rewards_;
  std::int32_t targetCount_ = 0;
  std::int32_t completedTargetCount_ = 0;
  float accumulatedProgress_ = 0;
  float averageProgress_ = 0;
};

}  // namespace Veltro::Domains::Missions
