/*
 * Tracks which of an owner's rewards have a record, are earned and still waiting for one, or count
 * as collected. The declared list decides which ids are followed; the backend's records and the
 * ids it has paid then move rewards between these states, and the queries combine them.
 */
#include "app/competitions/missions/RewardCollection.h"

#include <algorithm>

namespace Veltro::Missions {

void RewardCollection::Update(const List<Ref<IReward>>& rewards) {
  if (!rewards) return;
  std::set<std::int32_t> declared;
  for (const auto& reward : *rewards) {
    if (!reward) continue;
    declared.insert(reward->Id);
    records_[reward->Id];  // without a record for now, unless it is there already
  }
  // A reward that is declared again later starts without a record, so the next one accepted for it
  // unlocks it anew.
  records_.KeepOnly(declared);
}

void RewardCollection::Update(std::span<const Ref<IUncollectedReward>> records) {
  std::vector<Ref<IReward>> unlocked;
  for (const auto& record : records) {
    if (!record || !record->Item) continue;
    const std::int32_t id = record->Item->Id;
    Ref<IUncollectedReward>* known = records_.Find(id);
    if (!known) continue;
    // A list that was on its way while the record was collected tells nothing new.
    if (!record->Collected && collectedRecords_.contains(record->UncollectedRewardId)) continue;
    if (!*known) unlocked.push_back(record->Item);
    *known = record;
    pending_.erase(id);
    if (!record->Collected) collected_.erase(id);
  }
  // Earned rewards that the list lacks count as collected for now. They stay pending as well, and
  // an uncollected record that comes later takes them out of both sets.
  collected_.insert(pending_.begin(), pending_.end());
  // Raised after the loop, so listeners find the whole list applied.
  if (!unlocked.empty()) RewardsUnlocked.Raise(MakeList(std::move(unlocked)));
  RewardsUpdated.Raise();
}

void RewardCollection::AddPending(const List<Ref<IReward>>& rewards) {
  if (!rewards) return;
  for (const auto& reward : *rewards) {
    if (reward) pending_.insert(reward->Id);
  }
}

void RewardCollection::Collect(std::span<const std::int64_t> records) {
  for (const auto& [reward, record] : records_) {
    const auto id = record ? record->UncollectedRewardId : std::nullopt;
    if (!id || std::ranges::count(records, *id) == 0) continue;
    // Remembering the record's own id lets Update pass over a late copy of record 5, while record
    // 6 for the same reward still opens it again.
    collectedRecords_.insert(id);
    pending_.erase(reward);
    collected_.insert(reward);
  }
}

std::vector<Ref<IReward>> RewardCollection::UncollectedRewards() const {
  std::vector<Ref<IReward>> rewards;
  for (const auto& [id, record] : records_) {
    // Update stores no record without an item, so Item is there to read.
    if (record && !IsCollected(record->Item)) rewards.push_back(record->Item);
  }
  return rewards;
}

bool RewardCollection::IsCollected(const Ref<IReward>& reward) const {
  const auto record = GetUncollectedReward(reward);
  return (record && record->Collected) || (reward && collected_.contains(reward->Id));
}

bool RewardCollection::IsAvailableToCollect(const Ref<IReward>& reward) const {
  const auto record = GetUncollectedReward(reward);
  return record && !record->Collected;
}

Ref<IUncollectedReward> RewardCollection::GetUncollectedReward(const Ref<IReward>& reward) const {
  // Null comes back for an absent reward, an unknown id and a known id that has no record yet.
  const auto* record = reward ? records_.Find(reward->Id) : nullptr;
  return record ? *record : nullptr;
}

}  // namespace Veltro::Missions
