/*
 * Lists the games that can be played and turns a press on one into a game session. The view makes
 * a button for each tile that the presenter lets through; a press goes to SelectGame(), which
 * finds the stake, builds the bet for the player's level and fires PlayGame with the session.
 */
#include "app/lobby/GameInfoScroller.h"

#include "backend/routing/IUserService.h"
#include "contracts/games/CoinDenominationExtensions.h"
#include "contracts/player/Player.h"
#include "games/catalogue/BetConfiguration.h"
#include "games/catalogue/GameSession.h"
#include "games/catalogue/IGameModel.h"
#include "lumen/assets/Template.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

DESCRIBE(GameInfoScrollerPresenter, (PresenterBehaviour), (PlayGame))
DESCRIBE(GameInfoScrollerView, (GameInfoScrollerView::Base), ())

std::vector<Ref<IGameTile>> GameInfoScrollerPresenter::GameTiles() {
  const auto games = Get<IPallowGameModel>();
  // A copy, so that the filter below does not take tiles out of the model's own list.
  std::vector<Ref<IGameTile>> tiles = *games->GameTiles();
  std::erase_if(tiles, [&](const auto& tile) { return !games->IsEnabledOrUnlocked(*tile); });
  return tiles;
}

void GameInfoScrollerPresenter::SelectGame(const Ref<IGameTile>& tile) {
  // This configuration serves only to find the lowest bet level, hence the total bet of 0. The
  // result is an index into the denominations, and at() throws if there is none there.
  const std::uint32_t lowest = BetConfiguration(tile->Game, Level(), 0).MinBetLevel();
  SelectGame(tile, *tile->Game->CoinDenominations->at(lowest));
}

void GameInfoScrollerPresenter::SelectGame(const Ref<IGameTile>& tile, ICoinDenomination& denomination) {
  const std::int64_t totalBet = CoinDenominationExtensions::GetTotalBet(denomination);
  const auto bet = MakeRef<BetConfiguration>(tile->Game, Level(), totalBet);
  PlayGame.Fire(MakeRef<GameSession>(tile, bet));
}

std::int32_t GameInfoScrollerPresenter::Level() {
  return GetVeltroContext()->User()->Player()->Experience->Level;
}

void GameInfoScrollerView::Initialize() {
  for (const auto& tile : Presenter()->GameTiles()) {
    const auto button = Lumen::Instantiate(Prefab()->GameInfoPrefab, &Prefab()->ScrollerContents->Owner());
    button->GetBelow<Lumen::Label>()->SetText(tile->Game->DisplayName);
    // The tile is captured by value, because the loop's reference is gone when the press comes.
    button->Get<Lumen::Button>()->Clicked.Add(this, [this, tile] { Presenter()->SelectGame(tile); });
  }
}

}  // namespace Veltro
