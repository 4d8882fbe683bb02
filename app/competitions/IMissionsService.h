#pragma once

#include "app/competitions/missions/IMissionsReader.h"
#include "backend/api/PeriodicUpdater.h"

namespace Veltro {

// The player's missions, and what they pay. One update can be asked for a single game.
class IMissionsService : public IPeriodicUpdater<std::optional<std::int32_t>, MissionsData>,
                         public IMissionsReader {
 public:
  virtual Ref<Promise<>> CollectReward(const Ref<IReward>& reward) = 0;
  virtual Ref<Promise<>> CollectRewards(const List<Ref<IReward>>& rewards) = 0;
  virtual Ref<Promise<>> RefreshUncollectedRewards() = 0;
};

}  // namespace Veltro
