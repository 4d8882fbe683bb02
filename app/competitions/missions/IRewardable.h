#pragma once

#include "base/Event.h"
#include "contracts/rewards/UncollectedReward.h"

namespace Veltro::Missions {

// What pays rewards and knows what became of them. A reward is known by its id.
class IRewardable {
 public:
  virtual ~IRewardable() = default;

  Event<List<Ref<IReward>>> RewardsUnlocked;  // with those whose first records have come
  Event<> RewardsUpdated;                     // after each list of records

  virtual std::vector<Ref<IReward>> UncollectedRewards() const = 0;  // received, and not collected
  virtual bool IsCollected(const Ref<IReward>& reward) const = 0;
  virtual bool IsAvailableToCollect(const Ref<IReward>& reward) const = 0;  // as far as its record knows
  virtual Ref<IUncollectedReward> GetUncollectedReward(const Ref<IReward>& reward) const = 0;  // its record
};

}  // namespace Veltro::Missions
