/*
 * Finds the payout tier that the player's rank reaches in each group and keeps the results in one
 * map shared by all collections. A collection adds entries when it takes a new list of groups and
 * erases those of its old list first. The static queries read that map, while the members work
 * from the collection's own groups.
 */
#include "app/competitions/tournaments/GroupCollection.h"

#include <map>
#include <ranges>

#include "base/ProcessState.h"

namespace Veltro {
namespace {

using Tier = GroupPayoutTier::Tier;

// Never destroyed, since tournaments may end after it.
auto& userTiers = *new std::unordered_map<Ref<IGroup>, Tier>;
const ProcessState freshUserTiers([] { userTiers.clear(); });

// The tiers share out the ranks in the order of their numbers. Of two with the same one the first counts.
Tier FindUserTier(const IGroup& group) {
  // A rank of zero or less, or a missing list of tiers, means no tier.
  if (group.UserRank <= 0 || !group.PayoutTiers) return nullptr;
  std::map<std::int32_t, Tier> tiers;
  for (const Tier& tier : *group.PayoutTiers) tiers.emplace(tier->Tier, tier);
  std::int64_t rank = group.UserRank;
  for (const auto& [number, tier] : tiers) {
    // With tiers of 3, 10 and 50 users, rank 14 becomes 11, then 1, then -49, so the third tier is
    // found. Rank 64 still has 1 left after the last tier and gets none.
    rank -= tier->UsersCount;
    if (rank < 1) return tier;
  }
  return nullptr;
}

}  // namespace

const std::unordered_map<Ref<IGroup>, Tier>& GroupPayoutTier::UserPayoutMap() { return userTiers; }

std::unordered_set<Tier> GroupPayoutTier::UserTiers() {
  const auto tiers = std::views::values(userTiers);
  return {tiers.begin(), tiers.end()};
}

std::vector<Tier> GroupCollection::UserPayoutTiers() const {
  std::vector<Tier> tiers;
  for (const auto& group : *activeGroups_) {
    if (const Tier tier = FindUserTier(*group)) tiers.push_back(tier);
  }
  return tiers;
}

std::int64_t GroupCollection::HighestPotAmount() const {
  std::int64_t highest = -1;
  for (const auto& group : *activeGroups_) highest = std::max(highest, group->PotAmount);
  return highest;
}

bool GroupCollection::TryUpdateGroups(const List<Ref<IGroup>>& groups) {
  if (!groups) return false;
  // Has to come before the assignment, because it finds the map entries to erase through the old
  // groups.
  Clear();
  activeGroups_ = groups;
  for (const auto& group : *groups) {
    if (const Tier tier = FindUserTier(*group)) userTiers[group] = tier;
  }
  return true;
}

void GroupCollection::Clear() {
  for (const auto& group : *activeGroups_) userTiers.erase(group);
  activeGroups_ = EmptyList();
}

}  // namespace Veltro
