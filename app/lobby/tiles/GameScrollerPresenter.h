#pragma once

#include "app/lobby/tiles/TileDecorators.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

class IApplicationModel;
class IGameModel;
class AnimatedGameTiles;

namespace Framework {

// The tiles of the lobby's current category, and the way to the page of a game.
class GameScrollerPresenter : public PresenterBehaviour {
 public:
  Trigger<Ref<IGameTile>> GameSelected;
  Event<Ref<IGameConfiguration>> GameUnlocked;

  Ref<IGameConfiguration> SelectedGame;  // none until a tile is pressed

  void Initialize() override;

  IBindableProperty<bool>& UIEnabled();
  IBindableProperty<Ref<ICategory>>& CurrentCategory();
  bool CurrentCategoryHasTiles();
  virtual std::vector<Ref<ITileConfiguration>> CurrentTiles();

  void TriggerGameSelected(const Ref<IGameTile>& tile) { GameSelected.Fire(tile); }
  // What the player has seen last may lead to a game. Its page opens if the category has that game.
  void HandleGameEndLocation();

 protected:
  Lumen::Handle<IGameModel> gameModel_;
  Lumen::Handle<IApplicationModel> applicationModel_;

 private:
  void OnGameUnlocked(const Ref<IGameConfiguration>& game) { GameUnlocked.Raise(game); }
  void RestartApplication();
};

}  // namespace Framework

namespace Norvik {

// Decorates the tiles, and puts those of the rooms between them.
class GameScrollerPresenter final : public Framework::GameScrollerPresenter,
                                    public IStateComponentWithStartState,
                                    public IStateComponentWithPayload<Ref<IGameTile>> {
 public:
  Trigger<GameCategory> SwitchRoom;
  Trigger<> ShowHallOfFame;

  // Each call makes new decorators. A game without pictures has none.
  std::vector<Ref<ITileConfiguration>> CurrentTiles() override;
  bool IsLinkTypeSupported(LinkType type);

  void ChangeCategory(GameCategory category) { SwitchRoom.Fire(category); }
  void TransitionToHallOfFame() { ShowHallOfFame.Fire(); }

  void SetPayload(const Ref<IGameTile>& tile) override { payload_ = tile; }
  void OnStartState() override;

 private:
  bool IsHighRollerRoom();
  bool AllowsAnimatedTiles();
  Ref<AnimatedGameTileDecorator> DecorateAnimated(IGameTile& tile, const AnimatedGameTiles& templates);
  Ref<GameTileDecorator> Decorate(IGameTile& tile);
  void Describe(LobbyGameTile& tile);

  Ref<IGameTile> payload_;  // its page opens with the lobby
};

}  // namespace Norvik
}  // namespace Veltro
