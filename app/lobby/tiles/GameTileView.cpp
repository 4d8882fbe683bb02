/*
 * Connects a lobby tile to its game: wires the button, hangs jackpot blocks on the tile and runs
 * the tweens for transitions. Initialize hands the tile to the presenter and InitializeJackpot
 * reads it back from there, so Initialize must come first. When the jackpot is removed, the view
 * ends its blocks, has the presenter clear the tile's jackpot, then tells its listeners. The
 * view's methods are templates over the prefab holder, instantiated at the end for the still and
 * the animated one.
 */
#include "app/lobby/tiles/GameTileView.h"

#include "app/economy/IUserModel.h"
#include "base/Classes.h"
#include "core/promises/PromiseOf.h"
#include "games/catalogue/GameConfigurationExtension.h"
#include "games/locale/ILocaleModel.h"
#include "lumen/assets/Template.h"
#include "lumen/device/Screen.h"
#include "lumen/motion/Tween.h"
#include "lumen/ui/CanvasGroup.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::GameTileProperties, (PrefabBehaviour),
         (GameImage, FrameImage, GameLogo, FrameScaler, Topper, Footer, JackpotContainer, Sizer, Button,
          HighRollerJackpotTickerYOffset))
DESCRIBE(Prefabs::Components::AnimatedGameTileProperties, (PrefabBehaviour),
         (Topper, Footer, JackpotContainer, Sizer, Button, HighRollerJackpotTickerYOffset))
DESCRIBE(GameTilePresenter, (PresenterBehaviour), ())
DESCRIBE(GameTileView, (GameTileView::Base), ())
DESCRIBE(AnimatedGameTileView, (AnimatedGameTileView::Base), ())

namespace {

// The highest tier of a linked jackpot stands above the whole group.
const std::set<std::string> JackpotsToDisplay{"major", "bonus", "maxi"};

}  // namespace

// A user without experience data counts as level 0. Init must have run first, because tile_ is
// dereferenced unchecked.
std::int64_t GameTilePresenter::HighestQualifyingLineBet() {
  const auto& experience = Get<IUserModel>()->UserExperience().Value();
  const std::int32_t level = experience ? experience->Level : 0;
  return GameConfigurationExtension::GetHighestQualifyingBet(*tile_->Game, level)->Amount;
}

void GameTilePresenter::RemoveJackpot() {
  // The tile is still null when the presenter is destroyed before Init.
  if (tile_) tile_->Jackpot = nullptr;
}

template <class Holder>
void GameTileViewOf<Holder>::Initialize(const Ref<LobbyGameTile>& tile) {
  // Each call adds another handler, so a view is to be initialized once.
  this->Prefab()->Button->Clicked.Add(this, &GameTileViewOf::OnButtonPressed);
  this->Owner().SetName(tile->Game->DisplayName.value_or(""));
  this->Presenter()->Init(tile);
}

template <class Holder>
void GameTileViewOf<Holder>::InitializeJackpot(const Lumen::Handle<Lumen::Object>& original) {
  const LobbyGameTile& tile = *Tile();
  if (!original || !tile.Jackpot) return;
  const Holder& holder = *this->Prefab();
  if (tile.IsHighRollerGame) {
    // Only Y changes: an OffsetMax of (0, 10) with an offset of 24 becomes (0, 34).
    Lumen::RectTransform& area = holder.JackpotContainer->Owner().Parent()->Rectangle();
    area.SetOffsetMax(area.OffsetMax() + Lumen::Vector2{0, holder.HighRollerJackpotTickerYOffset});
  }
  // The exchange yields false on the first call only, so several blocks still share one
  // subscription and a removal is reported once.
  if (!std::exchange(followsJackpot_, true)) {
    tile.Jackpot->JackpotRemoved.Add(this, &GameTileViewOf::OnJackpotRemoved);
  }
  // Only the original is captured by value; the tile, the line bet and the container are read when
  // the function runs, so it needs a live view.
  jackpots_.Add([this, original] {
    GameTilePresenter& presenter = *this->Presenter();
    // A linked jackpot is limited to the tiers in JackpotsToDisplay and gets no locale; others
    // pass an empty tier set and the locale model.
    const bool isLinked = Tile()->IsLinkedGame;
    return TileJackpots::Block{
        .Original = original,
        .Place = &this->Prefab()->JackpotContainer->Owner(),
        .Jackpot = Tile()->Jackpot,
        .LineBet = presenter.HighestQualifyingLineBet(),
        .Tiers = isLinked ? JackpotView::TierNames(JackpotsToDisplay) : JackpotView::TierNames(),
        .Locale = isLinked ? nullptr : presenter.template Get<Norvik::ILocaleModel>()};
  });
}

template <class Holder>
void GameTileViewOf<Holder>::OnJackpotRemoved() {
  // Blocks end while the tile still has its jackpot. Raising the event last means this method
  // touches nothing of the view after the listeners have run.
  jackpots_.End();
  this->Presenter()->RemoveJackpot();
  JackpotRemoved.Raise(*this);
}

template <class Holder>
void GameTileViewOf<Holder>::Hide() {
  if (hiding_) return;
  // The guard above keeps a repeated Hide from adding a second group.
  hiding_ = this->Owner().template Add<Lumen::CanvasGroup>();
  hiding_->Alpha = 0;
}

template <class Holder>
void GameTileViewOf<Holder>::Show() {
  // hiding_ is not reset here, so a later Hide relies on the handle testing false once its group
  // is destroyed.
  if (hiding_) hiding_->Destroy();
}

template <class Holder>
Lumen::Handle<IGameTileView> GameTileViewOf<Holder>::Copy(const Lumen::Handle<Lumen::Object>& parent) {
  return Lumen::Instantiate(&this->Owner(), parent)->template Get<IGameTileView>();
}

template <class Holder>
Ref<Promise<>> GameTileViewOf<Holder>::MoveToMiddleOfScreen() {
  Lumen::Transform& transform = this->Owner().Transform();
  // A 1920 by 1080 screen gives (960, 540, 0).
  const Lumen::Vector3 middle{Lumen::Screen::Width() / 2.f, Lumen::Screen::Height() / 2.f, 0};
  return PromiseOf(Lumen::Tween::Make(this, transform.Position(), middle, MoveToMiddleOfScreenTransitionTime,
                                      [&transform](Lumen::Vector3 to) { transform.SetPosition(to); }));
}

template <class Holder>
Ref<Promise<>> GameTileViewOf<Holder>::Flip() {
  Lumen::Transform& transform = this->Owner().Transform();
  return PromiseOf(
      Lumen::Tween::Make(this, transform.LocalScale().X, 0, FlipTransitionTime, [&transform](float width) {
        // Reading the scale afresh at each step keeps Y and Z as they are at that moment; only X
        // runs down to 0.
        const Lumen::Vector3 scale = transform.LocalScale();
        transform.SetLocalScale({width, scale.Y, scale.Z});
      }));
}

// The bodies live in this source file, so a further holder type needs its own line here to link.
template class GameTileViewOf<Prefabs::Components::GameTileProperties>;
template class GameTileViewOf<Prefabs::Components::AnimatedGameTileProperties>;

}  // namespace Veltro
