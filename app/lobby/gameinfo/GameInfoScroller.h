#pragma once

#include "app/lobby/gameinfo/GameInfoPage.h"
#include "framework/statemachine/Overlay.h"
#include "framework/statemachine/Trigger.h"
#include "framework/ui/scrolling/ScrollSnap.h"
#include "framework/ui/transitions/TransitionViews.h"
#include "lumen/scene/Transform.h"
#include "lumen/ui/Button.h"

namespace Veltro::Prefabs::Popups {

class GameInfoScrollerProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> GameInfoPrefab;
  Lumen::Handle<ScrollSnap> Scroller;
  Lumen::Handle<Lumen::Transform> ScrollerContents;
  Lumen::Handle<Lumen::Button> CloseButton;
};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro {

class IGameSession;

// The games of the chosen one's category in a ring, and the way into each.
class GameInfoScrollerPresenter final : public PresenterBehaviour,
                                        public IStateComponentWithPayload<Ref<IGameTile>> {
 public:
  Trigger<Ref<IGameSession>> PlayGame;
  Trigger<> Closed;

  void SetPayload(const Ref<IGameTile>& chosen) override { selectedGameTile_ = chosen; }
  void Initialize() override;

  // None if no game of the category has a page.
  Ref<GameInfoDecorator> PreviousGameInfoDecorator() { return GameAfter(-1); }
  Ref<GameInfoDecorator> CurrentGameInfoDecorator() { return GameAfter(0); }
  Ref<GameInfoDecorator> NextGameInfoDecorator() { return GameAfter(1); }
  void PreviousItem() { currentIndex_ = IndexAfter(-1); }
  void NextItem() { currentIndex_ = IndexAfter(1); }

  void SelectGame(const Ref<IGameTile>& tile, const Ref<ICoinDenomination>& denomination);
  void Close() { Closed.Fire(); }

 private:
  struct Item {
    Ref<IGameTile> Tile;
    Ref<GameInfoDecorator> Decorator;  // none until its page is near: the pictures are large
  };

  // So many steps from the current item.
  std::size_t IndexAfter(int steps) const;
  Ref<GameInfoDecorator> GameAfter(int steps);
  void SetupGameInfoScroller();
  Ref<GameInfoDecorator> TryCreateGameInfoDecorator(const Ref<IGameTile>& tile);
  void OnJackpotsUpdated();
  std::int32_t UserLevel();

  Ref<IGameTile> selectedGameTile_;
  bool isHighRollerCategory_ = false;
  std::vector<Item> items_;
  std::size_t currentIndex_ = 0;
};

// Three pages that take turns: whichever way the player goes, the one that is left behind comes round to the
// other side.
class GameInfoScrollerView final
    : public ViewBehaviour<GameInfoScrollerPresenter, Prefabs::Popups::GameInfoScrollerProperties>,
      public IGameInfoScrollerView,
      public IOverlay {
 public:
  void Initialize() override;
  void OnEnterState() override;
  void Dispose() override;

  void SetImage(const Lumen::Handle<Lumen::Image>& image) override;

  Ref<Promise<>> HideCurrentView() override;
  Ref<Promise<>> LoadCurrentView() override;

 private:
  void DecorateViews();
  void ToggleViewsEnabled(bool on);
  void OnScrollEnded();
  void OnPlayGamePressed(const Ref<GameInfoDecorator>& game, const Ref<ICoinDenomination>& denomination);

  std::vector<Lumen::Handle<GameInfoView>> views_;  // from left to right
  Lumen::Handle<Lumen::Image> overlay_;
  bool isLeaving_ = false;
};

}  // namespace Veltro
