#pragma once

#include "framework/mvp/Model.h"

namespace Veltro {

struct Reward;

class IMissionsModel : public virtual IModel {};

// Tells the player of each reward that a mission has brought.
class MissionsModel final : public Model, public virtual IMissionsModel {
 public:
  void Initialize() override;
  void Dispose() override;

 private:
  void OnRewardsUnlocked(const List<Ref<const Reward>>& rewards);
  void OnMissionsUpdated();
};

}  // namespace Veltro
