/*
 * Declares the lobby's strip of tiles as a view on GameScrollerPresenter, and the prefab classes
 * it is put together from. The view holds its tiles by handles, which are tested before use
 * because a tile may be gone. Its members fall into two groups: those that describe the strip as
 * built, and the open column and frame, which matter while CreateTiles runs. DestroyTiles resets
 * both.
 */
#pragma once

#include <optional>

#include "app/lobby/tiles/GameScrollerPresenter.h"
#include "app/lobby/tiles/TileBuilder.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/transitions/TransitionViews.h"
#include "games/assets/Libraries.h"
#include "lumen/motion/Tween.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/ScrollView.h"

namespace Veltro::Prefabs::Components {

// Sits on the column that two small tiles share. It doesn't watch them, so RefreshVisibility must
// be called whenever one is shown or hidden.
class SmallTileContainerProperties : public Lumen::Component {
 public:
  // Without an active tile in it, it goes away.
  void RefreshVisibility();
};

}  // namespace Veltro::Prefabs::Components

namespace Veltro::Prefabs::Views {

class GameScrollerProperties : public PrefabBehaviour {
 public:
  Ref<TileBorderLibrary> BorderLibrary;
  Ref<Types::Jackpot> JackpotLibrary;
  // The link containers may be left null; tiles of that family then lie in the strip without a
  // frame.
  Lumen::Handle<Lumen::Object> HRRTilePrefab, GameTilePrefab, HallOfFameTilePrefab, CrmTilePrefab,
      PaginationIndicatorPrefab, SmallTileContainerPrefab, TarnwickContainerPrefab,
      RavelinLinkContainerPrefab, BramcoteLinkContainerPrefab, PallowLinkContainerPrefab;
  Lumen::Handle<Lumen::ScrollView> Scroller;
  Lumen::Handle<Lumen::CanvasGroup> CanvasGroup;
  Lumen::Handle<Lumen::RectTransform> ScrollerContent;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

namespace Prefabs::Components {
class SmallTileContainerProperties;
}
class LinkedTileContainerView;

// The lobby's strip of tiles.
class GameScrollerView final
    : public ViewBehaviour<Norvik::GameScrollerPresenter, Prefabs::Views::GameScrollerProperties>,
      public IGameScrollerView,
      public IStateComponentWithStartState {
 public:
  // How long FadeTilesIn takes. Fading out takes no time.
  static constexpr double TileFadeTime = .8;

  void Initialize() override;
  void OnEnterState() override;
  // May fire GameSelected at once, when an end location is waiting.
  void OnStartState() override { Presenter()->HandleGameEndLocation(); }
  void Dispose() override;

  Ref<Promise<>> FadeTilesIn() override;
  Ref<Promise<>> FadeTilesOut() override;

 private:
  // What lies in the strip itself: a tile, a column, a frame around several.
  struct Part {
    Lumen::Handle<Lumen::Object> Object;
    // Starts as false, so the first RefreshSeen speaks to the parts in the window and not to the
    // others.
    bool IsSeen = false;
  };

  Lumen::Handle<Lumen::Object> Strip() const;

  void OnCurrentCategoryChanged(const Ref<ICategory>& category);
  void OnUIEnabledChanged(bool isEnabled);
  void OnGameUnlocked(const Ref<IGameConfiguration>& game);
  void OnTilePressed(IGameTileView& view);
  void OnRoomTilePressed(RoomTileView& view);
  void OnJackpotRemoved(IGameTileView& view);

  void CreateTiles();
  void AddTile(const Ref<ITileConfiguration>& tile);
  Lumen::Handle<IGameTileView> AddGameTile(const Ref<LobbyGameTile>& tile,
                                           const Lumen::Handle<Lumen::Object>& parent);
  void DestroyTiles();
  // Replaces the view by a new one made from the same decorator. The view passed in is destroyed.
  void Rebuild(IGameTileView& view);

  // Where a tile goes.
  Lumen::Handle<Lumen::Object> GetParent(const GameTileDecorator& tile);
  void BeginLink(const GameTileDecorator& tile);
  // Does nothing if no frame is open.
  void EndLink();

  void AfterUpdates() override;
  void RefreshSmallTileContainers();
  void RefreshSeen();
  Lumen::Handle<IGameTileView> SelectedTile() const;
  void StopFading();

  // Made anew by each CreateTiles.
  std::optional<TileBuilder> builder_;
  std::vector<Part> parts_;
  std::vector<Lumen::Handle<IGameTileView>> gameTiles_;  // some may be destroyed
  std::vector<Lumen::Handle<Prefabs::Components::SmallTileContainerProperties>> smallTileContainers_;
  Lumen::Handle<Lumen::Object> smallTileContainer_;  // has room for a second tile
  // Null while linked tiles go straight into the strip.
  Lumen::Handle<Lumen::Object> linkContainer_;
  Lumen::Handle<LinkedTileContainerView> linkTileContainerView_;  // waits for its tiles
  // The latest fade in, which may have ended already.
  Ref<Lumen::Tween> fading_;
};

}  // namespace Veltro
