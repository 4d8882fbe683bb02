#pragma once

#include "app/competitions/missions/ActiveObjective.h"
#include "framework/mvp/Model.h"

namespace Veltro {

struct Reward;

class IMissionsModel : public virtual IModel {
 public:
  std::vector<ActiveObjective> LastShown;  // in a bar that has gone, for the next one until it has its own
};

// Tells the player of each reward that a mission has brought.
class MissionsModel final : public Model, public virtual IMissionsModel {
 public:
  void Initialize() override;
  void Reset() override { LastShown.clear(); }

 private:
  void OnRewardsUnlocked(const List<Ref<const Reward>>& rewards);
  void OnMissionsUpdated();
};

}  // namespace Veltro
