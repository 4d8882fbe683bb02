/*
 * Declares the loyalty model, which puts the store's data into the terms of ILoyaltyModel. Most
 * getters go through Progress or Reader at each call, so they follow the store without being told
 * of changes. Only the pending level-up is kept here, which is why Reset has nothing else to
 * clear.
 */
#pragma once

#include "app/economy/ILoyaltyModel.h"
#include "app/economy/loyalty/ILoyaltyService.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class LoyaltyModel final : public Model, public virtual ILoyaltyModel {
 public:
  List<Ref<ILoyaltyBonus>> BonusTable() const override;
  bool IsEnabled() const override;
  bool IsPendingLevelUp() const override { return isPendingLevelUp_; }
  // Can be below 0 or above 1, since points outside the level's range aren't cut off.
  float PercentToNextLevel() const override { return Progress().PercentComplete; }
  std::int64_t CurrentPoints() const override { return Progress().LoyaltyPoints; }
  Ref<ILoyaltyLevel> PreviousLevel() const override { return LevelAfter(-1); }
  // Null until both the player's place and a table are known.
  Ref<ILoyaltyLevel> CurrentLevel() const override { return Progress().LoyaltyLevel; }
  Ref<ILoyaltyLevel> NextLevel() const override { return LevelAfter(1); }
  std::int32_t PreviousLevelPosition() const override;
  std::int32_t CurrentLevelPosition() const override { return Progress().LoyaltyLevelPosition; }
  std::int32_t NextLevelPosition() const override;
  bool IsMaxLevel() const override;
  bool IsMinLevel() const override;
  bool IsCashbackAvailable() const override;
  bool IsCashbackAchieved() const override;
  List<Ref<ILoyaltyLevel>> Levels() const override;
  void ClearPendingLevelUp() override { isPendingLevelUp_ = false; }
  // Null without a table, but throws when the table lacks the id.
  Ref<ILoyaltyLevel> LevelById(std::int32_t id) const override;

  void Initialize() override;
  void Reset() override { ClearPendingLevelUp(); }

 private:
  Ref<ILoyaltyStoreReader> Reader() const;  // none without the service
  LoyaltyProgress Progress() const;
  Ref<ILoyaltyLevel> LevelAfter(std::int32_t steps) const;
  void OnLoyaltyLevelUpdated(const Ref<ILoyaltyProgress>& progress);

  // Later updates can't lower it, not even a step down.
  bool isPendingLevelUp_ = false;
};

}  // namespace Veltro
