#pragma once

#include "backend/api/PeriodicUpdater.h"

namespace Veltro {

// The player's missions, and what they pay. One update can be asked for a single game.
class IMissionsService : public IPeriodicUpdater<std::optional<std::int32_t>, MissionsData> {
 public:
  virtual Ref<Promise<>> RefreshUncollectedRewards() = 0;
};

}  // namespace Veltro
