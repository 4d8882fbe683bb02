/*
 * Ties each transition class to one view interface: it looks up the first fitting view on the side
 * that exits or enters and hands the work to it. The view's promise is returned as it is, except
 * where two steps are chained. The classes are described, so they can be created by name.
 */
#include "base/Classes.h"
#include "core/promises/PromiseChain.h"
#include "framework/ui/transitions/AbstractTransition.h"
#include "framework/ui/transitions/TransitionViews.h"

// A transition whose view isn't there throws, which fails the change of state.
namespace Veltro {

class GameTileTransition final : public AbstractTransition {
  Ref<Promise<>> ExecuteTransition() override {
    const auto view = GetEnterComponent<IGameInfoScrollerView>();
    // Loading starts only when the promise of the hiding is fulfilled. The view is copied into
    // both steps, as the second may run after this method has returned.
    return PromiseChain::Make()
        ->Chain([view] { return view->HideCurrentView(); })
        ->Chain([view] { return view->LoadCurrentView(); })
        ->Do();
  }
};
DESCRIBE(GameTileTransition, (), ())

namespace Kelvane::Norvik::Transitions {

// The exiting view does the In half and covers the screen; the Out half below belongs to the
// entering view.
class TransitionLobbyToHighRollerIn final : public AbstractTransition {
  Ref<Promise<>> ExecuteTransition() override {
    return GetExitComponent<ILobbyHighRollerTransitionView>()->LobbyToHighRollerIn();
  }
};
class TransitionLobbyToHighRollerOut final : public AbstractTransition {
  Ref<Promise<>> ExecuteTransition() override {
    return GetEnterComponent<ILobbyHighRollerTransitionView>()->LobbyToHighRollerOut();
  }
};
// The way back is split in the same manner, with the exiting view going first.
class TransitionHighRollerToLobbyIn final : public AbstractTransition {
  Ref<Promise<>> ExecuteTransition() override {
    return GetExitComponent<ILobbyHighRollerTransitionView>()->HighRollerToLobbyIn();
  }
};
class TransitionHighRollerToLobbyOut final : public AbstractTransition {
  Ref<Promise<>> ExecuteTransition() override {
    return GetEnterComponent<ILobbyHighRollerTransitionView>()->HighRollerToLobbyOut();
  }
};
// This way has only an In half, done by the exiting view.
class TransitionLobbyToHoFIn final : public AbstractTransition {
  Ref<Promise<>> ExecuteTransition() override {
    return GetExitComponent<ILobbyHoFTransitionView>()->LobbyToHoFIn();
  }
};
DESCRIBE(TransitionLobbyToHighRollerIn, (), ())
DESCRIBE(TransitionLobbyToHighRollerOut, (), ())
DESCRIBE(TransitionHighRollerToLobbyIn, (), ())
DESCRIBE(TransitionHighRollerToLobbyOut, (), ())
DESCRIBE(TransitionLobbyToHoFIn, (), ())

namespace Tiles {

// Tiles fade in on the side that enters and out on the side that exits, the reverse of the In and
// Out above.
class TransitionTilesIn final : public AbstractTransition {
  Ref<Promise<>> ExecuteTransition() override {
    return GetEnterComponent<IGameScrollerView>()->FadeTilesIn();
  }
};
class TransitionTilesOut final : public AbstractTransition {
  Ref<Promise<>> ExecuteTransition() override {
    return GetExitComponent<IGameScrollerView>()->FadeTilesOut();
  }
};
DESCRIBE(TransitionTilesIn, (), ())
DESCRIBE(TransitionTilesOut, (), ())

}  // namespace Tiles
}  // namespace Kelvane::Norvik::Transitions
}  // namespace Veltro
