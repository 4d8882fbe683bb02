/*
 * Declares a lobby game tile in two forms that share one behaviour. Callers work with
 * IGameTileView, and GameTileViewOf implements it once over whichever prefab holder supplies the
 * button and the jackpot container. The presenter keeps the tile and the view reads it through
 * Tile(), which is null until Initialize has been given one. Clicks and jackpot removals travel
 * the other way, as events that carry the view itself.
 */
#pragma once

#include "app/lobby/tiles/TileDecorators.h"
#include "app/lobby/tiles/TileJackpots.h"
#include "core/promises/Promise.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/widgets/ImageVariants.h"
#include "framework/ui/widgets/ScalableImageAnchor.h"
#include "framework/ui/widgets/UITileAutoSizer.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {
class CanvasGroup;
}

namespace Veltro::Prefabs::Components {

// GameTileViewOf reaches Button, JackpotContainer and HighRollerJackpotTickerYOffset by name, so
// both holders must keep those names.
class GameTileProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> GameImage, FrameImage, GameLogo;
  Lumen::Handle<ScalableImageAnchor> FrameScaler;
  Lumen::Handle<ImageVariantString> Topper, Footer;
  Lumen::Handle<Lumen::RectTransform> JackpotContainer;
  Lumen::Handle<UITileAutoSizer> Sizer;
  Lumen::Handle<Lumen::Button> Button;
  // Added to the Y of the jackpot area's OffsetMax for high roller games; 0 leaves the area as it
  // is.
  float HighRollerJackpotTickerYOffset = 0;
};

// Has the same fields as the still holder except the three images and the frame scaler.
class AnimatedGameTileProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<ImageVariantString> Topper, Footer;
  Lumen::Handle<Lumen::RectTransform> JackpotContainer;
  Lumen::Handle<UITileAutoSizer> Sizer;
  Lumen::Handle<Lumen::Button> Button;
  float HighRollerJackpotTickerYOffset = 0;
};

}  // namespace Veltro::Prefabs::Components

namespace Veltro {

class GameTilePresenter final : public PresenterBehaviour {
 public:
  void Init(Ref<LobbyGameTile> tile) { tile_ = std::move(tile); }

  // Returns a reference to the member, so copy the Ref if it must outlast the presenter or another
  // Init.
  const Ref<LobbyGameTile>& Tile() const { return tile_; }
  std::int64_t HighestQualifyingLineBet();  // at the player's level
  void RemoveJackpot();

 private:
  // Clears the jackpot in the tile object itself, so whoever else holds that tile sees it gone
  // too.
  void WhenDestroyed() override { RemoveJackpot(); }

  Ref<LobbyGameTile> tile_;
};

// A game's place in the strip, still or animated.
class IGameTileView : public virtual IStateComponent {
 public:
  // Passing the view lets one handler serve many tiles.
  Event<IGameTileView&> Pressed;
  Event<IGameTileView&> JackpotRemoved;  // the tile has forgotten its jackpot by then

  using IStateComponent::Initialize;
  virtual void Initialize(const Ref<LobbyGameTile>& tile) = 0;
  // Adds a block for the game's jackpot, if it has one.
  virtual void InitializeJackpot(const Lumen::Handle<Lumen::Object>& original) = 0;

  virtual const Ref<LobbyGameTile>& Tile() const = 0;
  // Switches the whole object on or off, whereas Hide leaves it active.
  void ToggleVisibility(bool isVisible) { gameObject()->SetActive(isVisible); }

  // Makes it transparent; it keeps its place and takes presses.
  virtual void Hide() = 0;
  // Does nothing if the tile was not hidden.
  virtual void Show() = 0;

  // For transitions to a game's page.
  virtual Lumen::Handle<IGameTileView> Copy(const Lumen::Handle<Lumen::Object>& parent) = 0;
  virtual Ref<Promise<>> MoveToMiddleOfScreen() = 0;
  virtual Ref<Promise<>> Flip() = 0;  // until only its edge is seen
};

// Holder is the prefab class with the bound parts. The code that depends on it is written once
// here, and the concrete views below only pick the holder.
template <class Holder>
class GameTileViewOf : public ViewBehaviour<GameTilePresenter, Holder>, public IGameTileView, public ISeen {
 public:
  static constexpr double MoveToMiddleOfScreenTransitionTime = .3;
  static constexpr double FlipTransitionTime = .3;

  using IGameTileView::Initialize;
  // Empty because setting up needs a tile; the overload below does the work.
  void Initialize() override {}
  void Initialize(const Ref<LobbyGameTile>& tile) override;
  void InitializeJackpot(const Lumen::Handle<Lumen::Object>& original) override;
  const Ref<LobbyGameTile>& Tile() const override { return this->Presenter()->Tile(); }
  void SetSeen(bool seen) override { jackpots_.SetSeen(seen); }

  void Hide() override;
  void Show() override;
  Lumen::Handle<IGameTileView> Copy(const Lumen::Handle<Lumen::Object>& parent) override;
  Ref<Promise<>> MoveToMiddleOfScreen() override;
  Ref<Promise<>> Flip() override;

 private:
  // Ends the blocks with the view, even if the jackpot was never removed.
  void WhenDestroyed() override { jackpots_.End(); }
  void OnButtonPressed() { Pressed.Raise(*this); }
  void OnJackpotRemoved();

  TileJackpots jackpots_;
  // Set by the first InitializeJackpot that finds a jackpot, so later blocks do not subscribe
  // again.
  bool followsJackpot_ = false;
  Lumen::Handle<Lumen::CanvasGroup> hiding_;  // there while it is hidden
};

class GameTileView final : public GameTileViewOf<Prefabs::Components::GameTileProperties> {};
class AnimatedGameTileView final : public GameTileViewOf<Prefabs::Components::AnimatedGameTileProperties> {};

}  // namespace Veltro
