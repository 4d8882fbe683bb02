/*
 * Declares the model that counts levels not yet collected, as the gap between two marks. The first
 * mark never passes the second: a fall in level makes them equal, and so does a full collection or
 * a reset.
 */
#pragma once

#include <algorithm>

#include "app/economy/ILevelUpModel.h"
#include "contracts/player/Player.h"
#include "framework/mvp/Model.h"

namespace Veltro {

struct InitData;

class LevelUpModel final : public Model, public virtual ILevelUpModel {
 public:
  void Initialize() override;
  void Reset() override { ForceLevelUpdate(); }

  std::int32_t PreviousLevel() const override { return previousLevel_; }
  std::int32_t CurrentLevel() const override { return currentLevel_; }
  bool IsPending() const override { return previousLevel_ != currentLevel_; }
  CumulativeLevelUpReward Reward() const override;
  void ForceLevelUpdate() override;
  void Collect() override { previousLevel_ = currentLevel_; }
  void Collect(std::int32_t level) override {
    // With marks at 7 and 10, collecting 8 leaves 9 and 10 pending, 12 counts as 10, and 5 changes
    // nothing. The clamp needs the first mark not to exceed the second.
    previousLevel_ = std::clamp(level, previousLevel_, currentLevel_);
  }

 private:
  void OnExperience(const Ref<IPlayerExperience>& experience);
  void OnInitData(const Ref<const InitData>&);
  // The next player's level isn't one that this player has reached.
  void OnUserChanged(const Ref<IPlayer>&) { previousLevel_ = currentLevel_ = 0; }
  std::int64_t RewardAmount() const;
  bool HasUnlockedBet() const;

  // 0 stands for no level seen yet, and OnExperience then takes the next one as the start.
  std::int32_t previousLevel_ = 0;
  std::int32_t currentLevel_ = 0;
};

}  // namespace Veltro
