#pragma once

#include <unordered_map>
#include <unordered_set>

#include "contracts/tournaments/Group.h"

namespace Veltro {

// In which payout tier the player stands, group by group, in all tournaments together.
struct GroupPayoutTier {
  using Tier = Ref<Tournaments::IPayoutTier>;

  static const std::unordered_map<Ref<IGroup>, Tier>& UserPayoutMap();
  static std::unordered_set<Tier> UserTiers();
};

// The groups of a tournament that the player takes part in.
class GroupCollection {
 public:
  GroupCollection() = default;
  GroupCollection(const GroupCollection&) = delete;
  GroupCollection& operator=(const GroupCollection&) = delete;
  ~GroupCollection() { Clear(); }

  const std::vector<Ref<IGroup>>& Items() const { return *activeGroups_; }
  std::vector<Ref<Tournaments::IPayoutTier>> UserPayoutTiers() const;  // none for a group without a prize
  bool UserEligibleForPayout() const { return !UserPayoutTiers().empty(); }
  std::int64_t HighestPotAmount() const;  // -1 without groups

  bool TryUpdateGroups(const List<Ref<IGroup>>& groups);  // nothing changes without a list
  void Clear();

 private:
  List<Ref<IGroup>> activeGroups_ = EmptyList();
};

}  // namespace Veltro
