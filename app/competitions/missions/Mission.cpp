/*
 * Takes in mission records and derives objectives, milestones, progress and state from them.
 * Update first refreshes the contents, because the state may depend on whether all objectives are
 * completed. Between records, an objective's own Updated event leads to Measure, which hands the
 * completed count to the milestones. Reaching a milestone or completing the mission adds its
 * rewards to the pending ones before the mission's own event is raised.
 */
#include "app/competitions/missions/Mission.h"

#include <algorithm>
#include <set>

namespace Veltro::Domains::Missions {
namespace {

// Lowers the flag however the scope is left, by an exception too. If it stayed up,
// WhenObjectiveUpdated would ignore every later change.
struct LoweredAtEnd {
  bool& flag;
  ~LoweredAtEnd() { flag = false; }
};

template <class T>
void Append(std::vector<T>& all, const List<T>& more) {
  if (more) all.insert(all.end(), more->begin(), more->end());
}

}  // namespace

std::vector<std::int32_t> GameIdsOf(DataContracts::Missions::IMission& record) {
  std::vector<std::int32_t> ids;
  if (!record.GameIds) return ids;
  for (const Text& text : *record.GameIds) {
    if (const auto id = ParseInteger<std::int32_t>(text.value_or(""))) ids.push_back(*id);
  }
  return ids;
}

// The lifecycle asks for its times through these functions at each use, so a quest set after
// construction still counts.
Mission::Mission(Ref<ITime> time, Ref<IDeferredCallFactory> calls)
    : lifecycle_(
          std::move(time), std::move(calls), [this] { return StartTime(); }, [this] { return EndTime(); }) {
  lifecycle_.Completed.Add(this, &Mission::WhenCompleted);
  milestones_.MilestoneReached.Add(this, [this](const Ref<ObjectiveCountReward>& milestone) {
    AddPending(milestone->Rewards());
    MilestoneReached.Raise(milestone);
  });
}

void Mission::Update(const Ref<DataContracts::Missions::IMission>& record) {
  if (!record) return;
  record_ = record;
  UpdateContents();
  // Needs the new record in place, as the start and end may come from it.
  lifecycle_.ScheduleStateChangeEvents();
  const auto state = Veltro::Missions::StateFactory.Create(record->Status);
  // Objectives decide only where the status names no known state. The count is checked because
  // all_of is true for an empty list. If they are not all completed, Unknown is passed on and the
  // lifecycle goes by the time.
  const bool isDone = state == Veltro::Missions::State::Unknown && objectives_.Count() > 0 &&
                      std::ranges::all_of(Items(), &Objective::IsCompleted, &Ref<Objective>::operator*);
  lifecycle_.RefreshState(isDone ? Veltro::Missions::State::Completed : state);
}

void Mission::UpdateContents() {
  isUpdating_ = true;
  const LoweredAtEnd updating{isUpdating_};
  milestones_.Update(record_->ObjectiveCountRewards);
  UpdateObjectives(record_->Objectives);
  std::vector<Ref<IReward>> rewards;
  if (record_->ObjectiveCountRewards) {
    for (const auto& milestone : *record_->ObjectiveCountRewards) {
      if (milestone) Append(rewards, milestone->Rewards);
    }
  }
  Append(rewards, record_->Rewards);
  Update(MakeList(std::move(rewards)));
  // Measured once, after all objectives are in, so that milestones are judged by the final count
  // and not by a half-updated one.
  Measure();
}

void Mission::UpdateObjectives(const List<Ref<IMissionObjective>>& records) {
  // An absent list leaves the objectives alone, while an empty one names none to keep.
  if (!records) return;
  std::vector<Ref<Objective>> added;
  std::set<Text> named;
  for (const auto& record : *records) {
    if (!record) continue;
    named.insert(record->InstanceId);
    auto& known = objectives_[record->InstanceId];
    if (!known) {
      known = MakeRef<Objective>();
      known->Updated.Add(this, &Mission::WhenObjectiveUpdated);
      added.push_back(known);
    }
    const auto objective = known;  // whatever its listeners do
    objective->Update(record);
  }
  auto removed = objectives_.KeepOnly(named);
  for (const auto& objective : removed) objective->Updated.Remove(this, &Mission::WhenObjectiveUpdated);
  // Both events come after the map is final, but before Measure, so listeners still find the old
  // counts and means.
  if (!added.empty()) ObjectivesAdded.Raise(MakeList(std::move(added)));
  if (!removed.empty()) ObjectivesRemoved.Raise(MakeList(std::move(removed)));
}

void Mission::WhenObjectiveUpdated() {
  if (!isUpdating_) Measure();
}

void Mission::Measure() {
  completedObjectiveCount_ = 0;
  float accumulated = 0, average = 0;
  for (const auto& [id, objective] : objectives_) {
    completedObjectiveCount_ += objective->IsCompleted();
    accumulated += objective->AccumulatedProgress();
    average += objective->AverageProgress();
  }
  // At least 1, so that a mission without objectives has a progress of 0 and not 0 / 0. Two
  // objectives at 1.5 and .5 give a mean of 1.
  const auto count = static_cast<float>(std::max<std::size_t>(objectives_.Count(), 1));
  accumulatedProgress_ = accumulated / count;
  averageProgress_ = average / count;
  milestones_.UpdateObjectiveCompletedCount(completedObjectiveCount_);
}

void Mission::WhenCompleted() {
  // Only the rewards for the whole mission; those of milestones were added as each was reached.
  AddPending(Rewards());
  Completed.Raise(Rewards());
}

void Mission::Dispose() {
  lifecycle_.Completed.Remove(this, &Mission::WhenCompleted);
  lifecycle_.TeardownStateEvents();
  parentQuest_ = nullptr;
}

std::vector<std::int32_t> Mission::GameIds() const {
  return record_ ? GameIdsOf(*record_) : std::vector<std::int32_t>();
}

DateTime Mission::StartTime() const {
  // The quest's time wins over the one in the mission's own record.
  if (parentQuest_) return parentQuest_->StartTime();
  return record_ ? record_->StartTime : DateTime();
}

DateTime Mission::EndTime() const {
  if (parentQuest_) return parentQuest_->EndTime();
  return record_ ? record_->EndTime : DateTime();
}

}  // namespace Veltro::Domains::Missions
