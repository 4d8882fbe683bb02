#pragma once

#include "app/competitions/missions/IRewardable.h"

namespace Veltro {

namespace Domains::Missions {
class Mission;
}

// The player's missions, and all that they pay.
class IMissionsReader : public Missions::IRewardable {
 public:
  Event<TimeSpan> TimeFrameUpdated;  // with how often to ask for missions
  Event<> Updated;                   // whenever new data has been taken in

  virtual std::vector<Ref<Domains::Missions::Mission>> Items() const = 0;
};

}  // namespace Veltro
