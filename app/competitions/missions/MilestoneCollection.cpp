/*
 * Keeps one milestone for each number of objectives and marks those reached. Update only takes in
 * records, so a new milestone is not judged until the next UpdateObjectiveCompletedCount.
 */
#include "app/competitions/missions/MilestoneCollection.h"

#include <set>

namespace Veltro::Domains::Missions {

void MilestoneCollection::Update(const List<Ref<DataContracts::Missions::IObjectiveCountReward>>& records) {
  if (!records) return;
  count_ = 0;
  std::set<std::int32_t> named;
  for (const auto& record : *records) {
    if (!record) continue;
    ++count_;
    named.insert(record->Count);
    // Records for 3, 3 and 5 make two milestones but a count of 3, and the later record for 3
    // wins.
    auto& milestone = milestones_[record->Count];
    if (!milestone) milestone = MakeRef<ObjectiveCountReward>();
    milestone->Update(record);
  }
  milestones_.KeepOnly(named);
}

void MilestoneCollection::UpdateObjectiveCompletedCount(std::int32_t count) {
  reachedMilestones_ = 0;
  for (const auto& milestone : Items()) {
    if (!milestone->IsReached() && count >= milestone->TargetCount()) {
      // Marked before the event, so a nested call doesn't raise it again.
      milestone->SetReach(true);
      MilestoneReached.Raise(milestone);
    }
    if (milestone->IsReached()) ++reachedMilestones_;
  }
}

}  // namespace Veltro::Domains::Missions
