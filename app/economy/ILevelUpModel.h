#pragma once

#include "contracts/games/GameConfiguration.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// What one or more new levels bring.
struct CumulativeLevelUpReward {
  bool HasCoinReward() const { return Coins > 0; }
  bool HasUnlockedGames() const { return UnlockedGames && !UnlockedGames->empty(); }

  std::int32_t Level = 0;  // the one that was reached
  std::int32_t LevelsAdvanced = 0;
  std::int64_t Coins = 0;
  bool HasUnlockedBet = false;  // the present game takes higher bets now
  List<Ref<IGameConfiguration>> UnlockedGames;
};

// The levels that the player has reached and not yet collected.
class ILevelUpModel : public virtual IModel {
 public:
  Lumen::Handle<Tracked> Collection;  // of their bonus, while it is under way without a popup

  virtual std::int32_t PreviousLevel() const = 0;  // where the last collection was, or 0 without a player
  virtual std::int32_t CurrentLevel() const = 0;
  virtual bool IsPending() const = 0;
  virtual CumulativeLevelUpReward Reward() const = 0;
  virtual void ForceLevelUpdate() = 0;  // to the player's present level, with nothing pending
  virtual void Collect() = 0;
  virtual void Collect(std::int32_t level) = 0;  // those up to that level
};

}  // namespace Veltro
