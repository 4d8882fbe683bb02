/*
 * Fills the lobby's scroller with tiles and keeps them in step with the category, unlocked games,
 * jackpots and the window. A change of category destroys the old tiles and runs CreateTiles, which
 * has each decorator built into the strip, a shared column or a link frame. The column and frame
 * still open are kept in members from one AddTile to the next, so tiles must come in order. parts_
 * then lists what lies directly in the strip, and RefreshSeen tells those parts whether they are
 * in sight; it has to run after whatever moves, shows or resizes them.
 */
#include "app/lobby/tiles/GameScrollerView.h"

#include <algorithm>

#include "app/lobby/tiles/CrmTile.h"
#include "app/lobby/tiles/GameTileView.h"
#include "app/lobby/tiles/LinkedTileContainer.h"
#include "app/lobby/tiles/RoomTileView.h"
#include "core/promises/PromiseFactory.h"
#include "core/promises/PromiseOf.h"
#include "framework/statemachine/PrefabObject.h"
#include "games/catalogue/GameConfigurationExtension.h"
#include "lumen/scene/Frames.h"

namespace Veltro::Prefabs::Components {

DESCRIBE(SmallTileContainerProperties, (Lumen::Component), ())

void SmallTileContainerProperties::RefreshVisibility() {
  // Asks the tiles for their own flag. ActiveInHierarchy would depend on this column as well, and
  // one that is switched off could not come back.
  const auto tiles = Owner().Children();
  Owner().SetActive(std::ranges::any_of(tiles, [](const auto& tile) { return tile->Active(); }));
}

}  // namespace Veltro::Prefabs::Components

namespace Veltro {

DESCRIBE(Prefabs::Views::GameScrollerProperties, (PrefabBehaviour),
         (BorderLibrary, JackpotLibrary, HRRTilePrefab, GameTilePrefab, HallOfFameTilePrefab, CrmTilePrefab,
          PaginationIndicatorPrefab, SmallTileContainerPrefab, TarnwickContainerPrefab,
          RavelinLinkContainerPrefab, BramcoteLinkContainerPrefab, PallowLinkContainerPrefab, Scroller,
          CanvasGroup, ScrollerContent))
DESCRIBE(GameScrollerView, (GameScrollerView::Base), ())

void GameScrollerView::Initialize() {
  const auto presenter = Presenter();
  presenter->CurrentCategory().OnChange.Add(this, &GameScrollerView::OnCurrentCategoryChanged);
  presenter->GameUnlocked.Add(this, &GameScrollerView::OnGameUnlocked);
  Prefab()->Scroller->Changed.Add(this, [this](Lumen::Vector2) { RefreshSeen(); });
  // The category may have been set before the view listened, so it is handled once by hand.
  // UIEnabled does the same through its own call.
  OnCurrentCategoryChanged(presenter->CurrentCategory().Value());
  presenter->UIEnabled().AddListenerAndCallIt(this, &GameScrollerView::OnUIEnabledChanged);
}

void GameScrollerView::OnEnterState() {
  // Brings back a tile that Rebuild hid while its game's page was open. Clearing SelectedGame
  // afterwards keeps later rebuilt tiles visible.
  for (const auto& tile : gameTiles_) {
    if (tile) tile->Show();
  }
  Presenter()->SelectedGame = nullptr;
}

void GameScrollerView::Dispose() { DestroyTiles(); }

Lumen::Handle<Lumen::Object> GameScrollerView::Strip() const { return &Prefab()->ScrollerContent->Owner(); }

// ---- What happens

void GameScrollerView::OnCurrentCategoryChanged(const Ref<ICategory>&) {
  DestroyTiles();
  Prefab()->Scroller->SetHorizontalPosition(0);
  Prefab()->Scroller->SetVelocity({});  // it may still glide
  // A null or empty category leaves the strip empty, already scrolled back to its start.
  if (Presenter()->CurrentCategoryHasTiles()) CreateTiles();
}

void GameScrollerView::OnUIEnabledChanged(bool isEnabled) {
  Prefab()->CanvasGroup->SetInteractable(isEnabled);
  Prefab()->CanvasGroup->BlocksHits = isEnabled;
}

void GameScrollerView::OnGameUnlocked(const Ref<IGameConfiguration>& game) {
  for (const auto& tile : gameTiles_) {
    if (!tile || tile->Tile()->Game != game) continue;
    // Set in the decorator as well as in the view: Rebuild makes a new view from the same
    // decorator, and the game would vanish again if only the old view knew.
    tile->Tile()->IsVisible = true;
    tile->ToggleVisibility(true);
  }
  // Has to follow the loop, as a column looks at its tiles, and precede RefreshSeen, which passes
  // over parts that aren't active.
  RefreshSmallTileContainers();
  for (Part& part : parts_) part.IsSeen = false;  // a tile that has just appeared in one hasn't heard of it
  RefreshSeen();
}

void GameScrollerView::OnTilePressed(IGameTileView& view) {
  const auto tile = view.Tile();
  // Set before the trigger fires. SelectedTile goes by it until OnEnterState clears it.
  Presenter()->SelectedGame = tile->Game;
  Presenter()->TriggerGameSelected(tile);
}

void GameScrollerView::OnRoomTilePressed(RoomTileView& view) {
  if (view.RoomType() == RoomType::HallOfFame) {
    Presenter()->TransitionToHallOfFame();
  } else {
    Presenter()->ChangeCategory(view.Category());
  }
}

// Others hear of the same jackpot, whatever becomes of the tile.
void GameScrollerView::OnJackpotRemoved(IGameTileView& view) {
  // If the new tile can't be made, the attempt ends here and the old one stays in its place.
  Lumen::Frames::Attempt(this, [&] { Rebuild(view); });
}

void GameScrollerView::Rebuild(IGameTileView& view) {
  const auto old = view.gameObject();
  const bool isSelected = SelectedTile() == &view;
  // Built while the old tile is still whole, since building may throw. It gets the old one's
  // parent, so a tile in a column or frame stays in it.
  const auto fresh = AddGameTile(view.Tile(), old->Parent());
  if (isSelected) fresh->Hide();
  const int place = old->Transform().SiblingIndex();
  std::erase(gameTiles_, &view);
  old->Destroy();
  // The new tile was added behind its siblings. With a, b, c and b made anew, it moves back to
  // index 1.
  fresh->gameObject()->Transform().SetSiblingIndex(place);
}

// An animated tile is never hidden.
Lumen::Handle<IGameTileView> GameScrollerView::SelectedTile() const {
  const auto selected = Presenter()->SelectedGame;
  // Dereferences the selected game, so it may run only when there is one; the search below is
  // skipped otherwise.
  const auto shows = [&](const auto& tile) {
    return tile && dynamic_cast<GameTileView*>(tile.Get()) &&
           GameConfigurationExtension::Compare(*tile->Tile()->Game, *selected);
  };
  const auto found = selected ? std::ranges::find_if(gameTiles_, shows) : gameTiles_.end();
  return found == gameTiles_.end() ? nullptr : *found;
}

// ---- The tiles

void GameScrollerView::DestroyTiles() {
  parts_.clear();
  gameTiles_.clear();
  smallTileContainers_.clear();
  // The open column and frame must be forgotten too, or the next category's tiles could be put
  // into objects that are being destroyed. A frame dropped here doesn't get its InitializeTiles.
  smallTileContainer_ = nullptr;
  linkContainer_ = nullptr;
  linkTileContainerView_ = nullptr;
  for (const auto& part : Strip()->Children()) part->Destroy();
}

void GameScrollerView::CreateTiles() {
  builder_.emplace(Prefab(),
                   [presenter = Presenter()](LinkType type) { return presenter->IsLinkTypeSupported(type); });
  for (const auto& tile : Presenter()->CurrentTiles()) {
    // Each tile has an attempt of its own, so one that fails to build doesn't keep the rest from
    // the strip.
    Lumen::Frames::Attempt(this, [&] { AddTile(tile); });
  }
  RefreshSmallTileContainers();
  // A frame is otherwise closed by the next Left tile, and the last one has none after it.
  EndLink();
  // Taken only now, when the strip has its final children. A column or frame counts as one part,
  // whatever it holds.
  for (const auto& part : Strip()->Children()) parts_.push_back({part});
  RefreshSeen();  // a strip as long as the one before is no news to the scroller
}

void GameScrollerView::AddTile(const Ref<ITileConfiguration>& tile) {
  if (const auto room = dynamic_pointer_cast<RoomTileDecorator>(tile)) {
    builder_->Build(room)->Pressed.Add(this, &GameScrollerView::OnRoomTilePressed);
  } else if (const auto game = dynamic_pointer_cast<GameTileDecorator>(tile)) {
    AddGameTile(game, GetParent(*game));
  } else if (const auto animated = dynamic_pointer_cast<AnimatedGameTileDecorator>(tile)) {
    // Leaves the open column alone. For a1, moving, c2 the strip becomes a column with a and c,
    // then the animated tile.
    AddGameTile(animated, Strip());
  } else if (const auto campaigns = dynamic_pointer_cast<CrmTileDecorator>(tile)) {
    smallTileContainer_ = nullptr;  // it has none itself, and what follows it doesn't go in front of it
    builder_->Build(campaigns);
  } else {
    Log::Warn(this, "Attempted to add tile ({0}) which isn't a supported type!", TypeName(typeid(*tile)));
  }
}

Lumen::Handle<IGameTileView> GameScrollerView::AddGameTile(const Ref<LobbyGameTile>& tile,
                                                           const Lumen::Handle<Lumen::Object>& parent) {
  const auto view = builder_->Build(tile, parent);
  view->Pressed.Add(this, &GameScrollerView::OnTilePressed);
  view->JackpotRemoved.Add(this, &GameScrollerView::OnJackpotRemoved);
  // Comes last, so a tile whose building throws leaves no entry.
  gameTiles_.push_back(view);
  return view;
}

Lumen::Handle<Lumen::Object> GameScrollerView::GetParent(const GameTileDecorator& tile) {
  if (tile.LinkPosition == LinkPosition::Left) EndLink();
  if (tile.SmallTilePosition) {
    // A second tile may find no open column: after small news, which took the first place, the
    // next small game is Second and needs a column of its own.
    if (tile.SmallTilePosition == SmallTilePosition::First || !smallTileContainer_) {
      smallTileContainer_ = Lumen::Instantiate(Prefab()->SmallTileContainerPrefab, Strip());
      smallTileContainers_.push_back(
          smallTileContainer_->Get<Prefabs::Components::SmallTileContainerProperties>());
    }
    // Being small goes before being linked, so a small linked tile starts no frame.
    return smallTileContainer_;
  }
  if (!tile.LinkPosition) return Strip();
  if (tile.LinkPosition == LinkPosition::Left) BeginLink(tile);
  // A Right tile joins the frame its Left one began. If that one began none, both lie in the
  // strip.
  return linkContainer_ ? linkContainer_ : Strip();
}

// A family without a frame of its own has its tiles straight in the strip.
void GameScrollerView::BeginLink(const GameTileDecorator& tile) {
  const LinkType type = tile.Game->LinkType;
  // Both this and a missing prefab leave linkContainer_ null, but only the unsupported type is
  // logged.
  if (!Presenter()->IsLinkTypeSupported(type)) {
    return Log::Warn(this, "Unsupported LinkType {0} {1} {2}", LinkTypeFactory.Text(type),
                     tile.Game->DisplayName, tile.GameId());
  }
  const auto& strip = *Prefab();
  const auto original = type == LinkType::Tarnwick   ? strip.TarnwickContainerPrefab
                        : type == LinkType::Ravelin  ? strip.RavelinLinkContainerPrefab
                        : type == LinkType::Bramcote ? strip.BramcoteLinkContainerPrefab
                        : type == LinkType::Pallow   ? strip.PallowLinkContainerPrefab
                                                     : nullptr;
  if (!original) return;
  linkTileContainerView_ = PrefabObject::Instantiate<LinkedTileContainerView>(original, Strip());
  linkContainer_ = &linkTileContainerView_->Prefab()->TilesContainer->Owner();
}

void GameScrollerView::EndLink() {
  linkContainer_ = nullptr;
  // Taken out of the member first, so a second call does nothing and a failing frame isn't tried
  // again. InitializeTiles has to wait until the frame has its tiles.
  const auto view = std::exchange(linkTileContainerView_, nullptr);
  if (view) Lumen::Frames::Attempt(this, [&] { view->InitializeTiles(); });
}

// The tiles keep their shape when the window changes its own.
void GameScrollerView::AfterUpdates() {
  // There is no builder until a category with tiles has been shown. New widths move the parts
  // against the window, so their sight is worked out again.
  if (builder_ && builder_->FollowHeight()) RefreshSeen();
}

void GameScrollerView::RefreshSmallTileContainers() {
  for (const auto& column : smallTileContainers_) column->RefreshVisibility();
}

// Tells those parts that have come into the window or left it.
void GameScrollerView::RefreshSeen() {
  const Lumen::ScrollView& scroller = *Prefab()->Scroller;
  const Lumen::RectTransform& window = scroller.Viewport ? *scroller.Viewport : scroller.Owner().Rectangle();
  const Lumen::RectTransform& strip = *Prefab()->ScrollerContent;
  // The window's edges are brought into the strip's own space, where the parts have their
  // positions. A window 1000 wide, scrolled by 300, gives left 300 and right 1300.
  const float left = strip.ToLocal(window.ToWorld(window.Rect().Min())).X;
  const float right = strip.ToLocal(window.ToWorld(window.Rect().Max())).X;
  for (Part& part : parts_) {
    if (!part.Object) continue;
    const Lumen::RectTransform& place = part.Object->Rectangle();
    const Lumen::Rect area = place.Rect();
    const float start = place.LocalPosition().X + area.X;
    // Touching an edge is not enough: with those edges, a part from 100 to 300 is out of sight,
    // and so is one that starts at 1300.
    const bool isSeen = part.Object->ActiveInHierarchy() && start < right && start + area.Width > left;
    // Stores the new state and goes on only if it differs from the old one, so scrolling within a
    // part costs no calls.
    if (isSeen == std::exchange(part.IsSeen, isSeen)) continue;
    for (const auto& shown : part.Object->GetAllBelow<ISeen>()) {
      Lumen::Frames::Attempt(this, [&] { shown->SetSeen(isSeen); });
    }
  }
}

// ---- Transitions

void GameScrollerView::StopFading() {
  if (fading_ && fading_->Running()) fading_->Finish();  // somebody waits for its end
}

Ref<Promise<>> GameScrollerView::FadeTilesIn() {
  StopFading();
  // Must follow StopFading, which brings the old tween to its end and with it Alpha to 1.
  Prefab()->CanvasGroup->Alpha = 0;
  fading_ = Lumen::Tween::Make(this, 0, 1, TileFadeTime,
                               [this](float alpha) { Prefab()->CanvasGroup->Alpha = alpha; });
  return PromiseOf(fading_);
}

Ref<Promise<>> GameScrollerView::FadeTilesOut() {
  // Otherwise a tween still running would raise Alpha again in the next frame.
  StopFading();
  Prefab()->CanvasGroup->Alpha = 0;
  return PromiseFactory::CreateFulfilledPromise();
}

}  // namespace Veltro
