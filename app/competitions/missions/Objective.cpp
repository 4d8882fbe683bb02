/*
 * Applies each new record of an objective to its rewards, type and progress figures, then tells
 * listeners: Completed when the status turns to completed, and Updated after each record that
 * isn't null.
 */
#include "app/competitions/missions/Objective.h"

namespace Veltro {
namespace {

// Where there is nothing to reach, nothing is reached. Rows that aren't numbers couldn't be ordered.
float ShareOf(double value, double whole) {
  return whole == 0 ? 0 : static_cast<float>(value) / static_cast<float>(whole);
}

}  // namespace

float Missions::Extensions::Progress(IMissionObjectiveTarget& target) {
  return ShareOf(static_cast<double>(target.Value), static_cast<double>(target.TargetValue.value_or(0)));
}

namespace Domains::Missions {

void Objective::Update(const Ref<IMissionObjective>& record) {
  if (!record) return;
  // Read before the record is replaced, so that only the step into completed raises the event and
  // a repeated completed record doesn't.
  const bool wasCompleted = IsCompleted();
  record_ = record;
  if (record->Rewards) rewards_ = record->Rewards;
  if (record->Type != MissionObjectiveType::Unknown) type_ = record->Type;
  Update(rewards_);
  Measure();
  if (IsCompleted() && !wasCompleted) {
    // Pending first, so that the rewards are on the books when listeners react.
    AddPending(rewards_);
    Completed.Raise(rewards_);
  }
  Updated.Raise();
}

std::vector<Ref<IMissionObjectiveTarget>> Objective::Items() const {
  if (!record_ || !record_->Targets) return {};
  return *record_->Targets;
}

bool Objective::IsCompleted() const {
  return record_ && record_->Status == MissionObjectiveStatusType::Completed;
}

void Objective::Measure() {
  const auto targets = Items();
  // Doubles, as two values of 9223372036854775807 would overflow a 64-bit sum. For 5 of 10 and 30
  // of 30, the accumulated share is 35 / 40 = 0.875 and the average 1.5 / 2 = 0.75.
  double reached = 0, wanted = 0, shares = 0;
  completedTargetCount_ = 0;
  for (const auto& target : targets) {
    if (target->Value == target->TargetValue) ++completedTargetCount_;
    reached += static_cast<double>(target->Value);
    wanted += static_cast<double>(target->TargetValue.value_or(0));
    shares += Veltro::Missions::Extensions::Progress(*target);
  }
  targetCount_ = static_cast<std::int32_t>(targets.size());
  accumulatedProgress_ = ShareOf(reached, wanted);
  averageProgress_ = ShareOf(shares, targetCount_);
}

}  // namespace Domains::Missions
}  // namespace Veltro
