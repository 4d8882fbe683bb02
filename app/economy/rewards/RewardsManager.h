#pragma once

#include <map>

#include "app/economy/rewards/IRewardsService.h"
#include "base/Event.h"

namespace Veltro {

// What the player may collect, and what she has collected. An entry is known by its id and that of its
// reward; the one that came first stays.
class RewardsManager {
 public:
  using Entries = List<Ref<IUncollectedReward>>;

  Event<List<Ref<IReward>>> RewardsAdded;
  Event<> Updated;

  std::vector<Ref<IUncollectedReward>> GetUncollectedRewards(const List<Ref<IReward>>& rewards) const;
  std::vector<Ref<IUncollectedReward>> GetUncollectedRewardsFromSource(
      const std::optional<RewardSource>& source) const;

  // An absent list changes nothing.
  void Update(const Entries& entries);
  // The entries are all that there are; where types are given, all of these.
  void Sync(const Entries& entries, const std::vector<RewardSourceType>& types = {});
  void Collect(const std::vector<std::int64_t>& uncollectedRewardIds);
  void Clear();

 private:
  // By the reward's id, which an entry without a reward lacks, and by its own.
  using Key = std::pair<std::optional<std::int32_t>, std::optional<std::int64_t>>;
  using Store = std::map<Key, Ref<IUncollectedReward>>;

  static Key KeyOf(IUncollectedReward& entry);
  void Add(const Entries& entries);

  Store uncollected_;
  Store collected_;
};

}  // namespace Veltro
