#pragma once

#include "app/lobby/gameinfo/GameInfoPage.h"
#include "framework/statemachine/Overlay.h"
#include "framework/statemachine/Trigger.h"
#include "framework/ui/transitions/TransitionViews.h"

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
  Ref<GameInfoDecorator> PreviousGameInfoDecorator() const { return GameAt(PreviousIndex()); }
  Ref<GameInfoDecorator> CurrentGameInfoDecorator() const { return GameAt(currentIndex_); }
  Ref<GameInfoDecorator> NextGameInfoDecorator() const { return GameAt(NextIndex()); }
  void PreviousItem() { currentIndex_ = PreviousIndex(); }
  void NextItem() { currentIndex_ = NextIndex(); }

  void SelectGame(const Ref<IGameTile>& tile, const Ref<ICoinDenomination>& denomination);
  void Close() { Closed.Fire(); }

 private:
  std::size_t PreviousIndex() const;
  std::size_t NextIndex() const;
  Ref<GameInfoDecorator> GameAt(std::size_t index) const;
  void SetupGameInfoScroller();
  Ref<GameInfoDecorator> TryCreateGameInfoDecorator(const Ref<IGameTile>& tile, bool isHighRollerCategory);
  void OnJackpotsUpdated();
  std::int32_t UserLevel();

  Ref<IGameTile> selectedGameTile_;
  std::vector<Ref<GameInfoDecorator>> decorators_;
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
  void OnExitState() override;
  void Dispose() override;

  void SetImage(const Lumen::Handle<Lumen::Image>& image) override;

  Ref<Promise<>> HideCurrentView() override;
  Ref<Promise<>> LoadCurrentView() override;

 private:
  void DecorateViews();
  void ToggleViewsEnabled(bool on);
  void OnScrollEnded();
  void OnPlayGamePressed(const Ref<GameInfoDecorator>& game, const Ref<ICoinDenomination>& denomination);
  void OnClosePressed();

  std::vector<Lumen::Handle<GameInfoView>> views_;  // from left to right
  Lumen::Handle<Lumen::Image> overlay_;
  bool isLeaving_ = false;
};

}  // namespace Veltro
