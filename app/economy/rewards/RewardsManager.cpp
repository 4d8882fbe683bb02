/*
 * Keeps the player's uncollected and collected rewards in two maps sorted by the same key, and
 * finds those that wait for a given reward or source. Update only adds, Sync first drops what a
 * full answer no longer lists and then adds, and Collect moves entries from one map to the other.
 * These three raise Updated after the maps have changed.
 */
#include "app/economy/rewards/RewardsManager.h"

#include <algorithm>
#include <set>

namespace Veltro {

bool Rewards::Extensions::IsFrom(const std::optional<RewardSource>& source, IUncollectedReward& entry) {
  if (!source) return true;
  // An absent or empty source id matches every entry of that type.
  return source->Type == entry.Source && (source->Id.value_or("").empty() || source->Id == entry.LinkedId);
}

RewardsManager::Key RewardsManager::KeyOf(IUncollectedReward& entry) {
  return {entry.Item ? std::optional(entry.Item->Id) : std::nullopt, entry.UncollectedRewardId};
}

std::vector<Ref<IUncollectedReward>> RewardsManager::GetUncollectedRewards(
    const List<Ref<IReward>>& rewards) const {
  std::set<std::int32_t> ids;
  for (const auto& reward : *rewards) ids.insert(reward->Id);
  std::vector<Ref<IUncollectedReward>> found;
  for (const std::int32_t id : ids) {
    // An absent id sorts before every number, so the search starts at the reward's first entry:
    // for 5 it takes (5, none), (5, 1) and (5, 9) and stops at (6, 2).
    for (auto entry = uncollected_.lower_bound({id, std::nullopt});
         entry != uncollected_.end() && entry->first.first == id; ++entry) {
      found.push_back(entry->second);
    }
  }
  return found;
}

std::vector<Ref<IUncollectedReward>> RewardsManager::GetUncollectedRewardsFromSource(
    const std::optional<RewardSource>& source) const {
  std::vector<Ref<IUncollectedReward>> found;
  for (const auto& [key, entry] : uncollected_) {
    if (Rewards::Extensions::IsFrom(source, *entry)) found.push_back(entry);
  }
  return found;
}

void RewardsManager::Add(const Entries& entries) {
  std::vector<Ref<IReward>> touched;
  auto place = uncollected_.begin();  // most answers are in order, so the next one belongs behind it
  for (const auto& entry : *entries) {
    if (entry->Collected) {
      collected_.try_emplace(KeyOf(*entry), entry);
    } else {
      place = std::next(uncollected_.try_emplace(place, KeyOf(*entry), entry));
    }
    if (entry->Item) touched.push_back(entry->Item);
  }
  if (!touched.empty()) RewardsAdded.Raise(MakeList(std::move(touched)));
}

void RewardsManager::Update(const Entries& entries) {
  if (!entries) return;
  Add(entries);
  Updated.Raise();
}

void RewardsManager::Sync(const Entries& entries, const std::vector<RewardSourceType>& types) {
  if (!entries) return;
  std::set<Key> kept;
  for (const auto& entry : *entries) kept.insert(kept.end(), KeyOf(*entry));
  auto next = kept.begin();  // both are walked in the same order
  // With (5, 1) and (6, 2) kept and (5, 1), (5, 3) and (6, 2) stored, next has moved on to (6, 2)
  // when (5, 3) is reached, so (5, 3) goes. Entries of a type not asked for stay.
  std::erase_if(uncollected_, [&](const auto& one) {
    const auto& [key, entry] = one;
    const bool isAskedFor = types.empty() || std::ranges::find(types, entry->Source) != types.end();
    while (next != kept.end() && *next < key) ++next;
    return isAskedFor && (next == kept.end() || *next != key);
  });
  Update(entries);
}

void RewardsManager::Collect(const std::vector<std::int64_t>& uncollectedRewardIds) {
  const std::set<std::int64_t> ids(uncollectedRewardIds.begin(), uncollectedRewardIds.end());
  std::erase_if(uncollected_, [&](const auto& one) {
    const auto& id = one.first.second;
    if (!id || !ids.contains(*id)) return false;
    // Copied before the entry is erased from the other map.
    collected_.insert(one);
    return true;
  });
  Updated.Raise();
}

void RewardsManager::Clear() {
  uncollected_.clear();
  collected_.clear();
}

}  // namespace Veltro
