#pragma once

#include "contracts/player/LoyaltyTable.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The loyalty programme, for screens. Positions are places in the list of levels, the lowest being 0. What
// isn't known yet reads 0, none or false.
class ILoyaltyModel : public virtual IModel {
 public:
  virtual List<Ref<ILoyaltyBonus>> BonusTable() const = 0;
  virtual bool IsEnabled() const = 0;
  virtual bool IsPendingLevelUp() const = 0;  // the player hasn't been told yet
  virtual float PercentToNextLevel() const = 0;
  virtual std::int64_t CurrentPoints() const = 0;
  virtual Ref<ILoyaltyLevel> PreviousLevel() const = 0;
  virtual Ref<ILoyaltyLevel> CurrentLevel() const = 0;
  virtual Ref<ILoyaltyLevel> NextLevel() const = 0;
  virtual std::int32_t PreviousLevelPosition() const = 0;
  virtual std::int32_t CurrentLevelPosition() const = 0;
  virtual std::int32_t NextLevelPosition() const = 0;
  virtual bool IsMaxLevel() const = 0;
  virtual bool IsMinLevel() const = 0;
  virtual bool IsCashbackAvailable() const = 0;  // at the player's level
  virtual bool IsCashbackAchieved() const = 0;   // enough has gathered to be paid
  virtual List<Ref<ILoyaltyLevel>> Levels() const = 0;
  virtual void ClearPendingLevelUp() = 0;
  virtual Ref<ILoyaltyLevel> LevelById(std::int32_t id) const = 0;  // throws unless exactly one has it
};

}  // namespace Veltro
