#pragma once

#include "contracts/rewards/UncollectedReward.h"
#include "core/promises/Promise.h"

namespace Veltro {

// Where rewards come from. Without an id: anything of that type.
struct RewardSource {
  Text Id;
  RewardSourceType Type = RewardSourceType::Unknown;
};

namespace Rewards {

struct Extensions {
  static bool IsFrom(const std::optional<RewardSource>& source, IUncollectedReward& entry);
};

}  // namespace Rewards

// The rewards that wait until the player collects them.
class IRewardsService {
 public:
  virtual ~IRewardsService() = default;
  // Those of a source, or where none is given, those that pay these rewards.
  virtual Ref<Promise<>> Collect(const List<Ref<IReward>>& rewards,
                                 const std::optional<RewardSource>& source) = 0;
  // These very ones, whatever is known of them here.
  virtual Ref<Promise<>> Collect(const std::vector<Ref<IUncollectedReward>>& entries) = 0;
  // Asks the backend again; without types, for all.
  virtual Ref<Promise<>> Refresh(const std::vector<RewardSourceType>& types) = 0;
};

}  // namespace Veltro
