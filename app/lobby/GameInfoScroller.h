#pragma once

#include "app/holders/Popups.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "games/catalogue/GameTile.h"

namespace Veltro {

class IGameSession;

// The games that can be played, and the way into one.
class GameInfoScrollerPresenter final : public PresenterBehaviour {
 public:
  Trigger<Ref<IGameSession>> PlayGame;

  std::vector<Ref<IGameTile>> GameTiles();
  void SelectGame(const Ref<IGameTile>& tile);  // for the lowest stake that the player may choose
  void SelectGame(const Ref<IGameTile>& tile, ICoinDenomination& denomination);

 private:
  std::int32_t Level();
};

// A button for each game.
class GameInfoScrollerView final
    : public ViewBehaviour<GameInfoScrollerPresenter, Prefabs::Popups::GameInfoScrollerProperties> {
 public:
  void Initialize() override;
};

}  // namespace Veltro
