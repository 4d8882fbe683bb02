#pragma once

#include "base/Event.h"
#include "contracts/player/LoyaltyTable.h"

namespace Veltro {

// Where the player stands in the loyalty programme. Each change makes a new one.
struct LoyaltyProgress {
  std::int32_t LoyaltyLevelPosition = 0;  // in the table of levels
  std::int64_t LoyaltyPoints = 0;
  Ref<ILoyaltyLevel> LoyaltyLevel;  // none until there is a table
  bool HasLevelledUp = false;       // since the last one
  bool HasLevelledDown = false;
  float PercentComplete = 0;  // towards the next level, from 0 to 1 while the points fit the level
};
using ILoyaltyProgress = const LoyaltyProgress;

class ILoyaltyStoreReader {
 public:
  virtual ~ILoyaltyStoreReader() = default;

  Event<Ref<ILoyaltyProgress>> LoyaltyLevelUpdated;

  virtual bool IsEnabled() const = 0;
  virtual Ref<ILoyaltyProgress> UserLevel() const = 0;  // none before the first
  virtual List<Ref<ILoyaltyLevel>> Levels() const = 0;  // by threshold; none before the first
  // Each benefit has one cell for each level, in their order; none where the level lacks it. Cells of levels
  // that there aren't come last.
  virtual List<Ref<ILoyaltyBonus>> BonusTable() const = 0;
};

class ILoyaltyService {
 public:
  virtual ~ILoyaltyService() = default;
  virtual Ref<ILoyaltyStoreReader> LoyaltyStoreReader() const = 0;
};

}  // namespace Veltro
