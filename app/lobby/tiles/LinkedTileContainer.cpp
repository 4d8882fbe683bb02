/*
 * Collects the active game tiles of one frame, gives them their jackpot blocks and adds one more
 * block for the tier that they share. The view passes the tiles' jackpots to the presenter and
 * listens to it. When one jackpot reports its removal, the presenter lets go of them all and
 * raises its own event, on which the view ends the shared block. InitializeTiles needs the tiles
 * to be children of TilesContainer already.
 */
#include "app/lobby/tiles/LinkedTileContainer.h"

#include "app/lobby/tiles/GameTileView.h"
#include "base/Classes.h"
#include "games/locale/ILocaleModel.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::LinkedTileContainerProperties, (PrefabBehaviour),
         (SharedTierPrefab, LeftPrefab, MiddlePrefab, RightPrefab, SharedJackpotContainer, TilesContainer))
DESCRIBE(LinkedTileContainerPresenter, (PresenterBehaviour), ())
DESCRIBE(LinkedTileContainerView, (LinkedTileContainerView::Base), ())

namespace {

// The shared block is limited to this tier; an empty set would stand for all tiers.
const std::set<std::string> SharedTiers{"grand"};

}  // namespace

void LinkedTileContainerPresenter::InitializeJackpots(std::vector<Ref<IJackpotGameDecorator>> jackpots) {
  jackpots_ = std::move(jackpots);
  for (const auto& jackpot : jackpots_) {
    jackpot->JackpotRemoved.Add(this, &LinkedTileContainerPresenter::OnJackpotRemoved);
  }
}

void LinkedTileContainerPresenter::OnJackpotRemoved() {
  // The list is emptied before the loop, so SharedJackpot gives null by the time the event is
  // raised. With the listeners gone too, the end of a second jackpot raises nothing more.
  for (const auto& jackpot : std::exchange(jackpots_, {})) {
    jackpot->JackpotRemoved.Remove(this, &LinkedTileContainerPresenter::OnJackpotRemoved);
  }
  JackpotRemoved.Raise();
}

void LinkedTileContainerView::InitializeTiles() {
  std::vector<Lumen::Handle<GameTileView>> tiles;
  for (const auto& child : Prefab()->TilesContainer->Owner().Children()) {
    // Inactive children count as absent, so a frame with one active and one hidden tile ends up as
    // a single one below.
    const auto tile = child->Active() ? child->Get<GameTileView>() : nullptr;
    if (tile) tiles.push_back(tile);
  }
  if (tiles.size() < 2) {
    if (tiles.empty()) {
      Log::Warn(this, "Unknown Link Container!");
    } else {
      Log::Warn(this, "Single {0} Link game configured!",
                LinkTypeFactory.Text(tiles.front()->Tile()->Game->LinkType));
    }
    // The tiles are children of this object and go with it. Nothing has been subscribed up to
    // here.
    return Owner().Destroy();
  }

  std::vector<Ref<IJackpotGameDecorator>> jackpots;
  for (const auto& tile : tiles) {
    const auto place = dynamic_pointer_cast<GameTileDecorator>(tile->Tile())->LinkPosition;
    tile->InitializeJackpot(place == LinkPosition::Left    ? Prefab()->LeftPrefab
                            : place == LinkPosition::Right ? Prefab()->RightPrefab
                                                           : nullptr);
    jackpots.push_back(tile->Tile()->Jackpot);
  }
  // The view listens before the jackpots are handed over, so that no removal goes unheard.
  Presenter()->JackpotRemoved.Add(this, &LinkedTileContainerView::DestroySharedJackpot);
  Presenter()->InitializeJackpots(std::move(jackpots));
  if (!Prefab()->SharedTierPrefab) return;
  // The description is run when the frame is first seen and reads the shared jackpot only then. If
  // a jackpot ends earlier, DestroySharedJackpot drops the description and no block is built.
  sharedJackpot_.Add([this] {
    return TileJackpots::Block{.Original = Prefab()->SharedTierPrefab,
                               .Place = &Prefab()->SharedJackpotContainer->Owner(),
                               .Jackpot = Presenter()->SharedJackpot(),
                               .Tiers = SharedTiers,
                               .Locale = Presenter()->Get<Norvik::ILocaleModel>()};
  });
}

}  // namespace Veltro
