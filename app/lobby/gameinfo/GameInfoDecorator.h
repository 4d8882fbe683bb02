#pragma once

#include <optional>

#include "app/ingame/jackpots/IJackpotGameDecorator.h"
#include "games/catalogue/GameTile.h"

namespace Veltro {

class GamePack;

// A bet that a game's page offers.
struct GameInfoButtonDecorator {
  Ref<ICoinDenomination> CoinDenomination;
  std::int64_t TotalBet = 0;
  bool IsUnlocked = false;
  Ref<IJackpotGameDecorator> GameJackpot;

  Ref<IJackpotGameDecorator> TryGetJackpot() const;  // none when this bet can't win it
  // Of the tiers that this bet can win: the lowest position when ascending, else the highest one.
  std::optional<std::int32_t> TryGetHighestQualifyingJackpotPosition(bool ascending) const;
};

// What a page shows of a game.
class GameInfoDecorator final {
 public:
  GameInfoDecorator(Ref<IGameTile> tile, Ref<IJackpotGameDecorator> jackpot, Ref<GamePack> pack,
                    std::int32_t level, bool isHighRollerCategory);

  const Ref<IGameTile> GameTile;
  const Ref<Veltro::GamePack> GamePack;
  const bool IsHighRollerCategory;
  const bool IsLinkGame;

  IGameConfiguration& Game() const { return *GameTile->Game; }
  bool IsValid() const { return !buttons_.empty(); }
  // At most four, the game's last one first.
  const std::vector<GameInfoButtonDecorator>& ButtonDecorators() const { return buttons_; }
  bool HasValidBetUpIconIndexes() const;

  const Ref<IJackpotGameDecorator>& TryGetJackpot() const { return jackpot_; }
  void RemoveJackpot();

 private:
  Ref<IJackpotGameDecorator> jackpot_;
  std::vector<GameInfoButtonDecorator> buttons_;
};

}  // namespace Veltro
