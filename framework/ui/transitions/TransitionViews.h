#pragma once

#include "core/promises/Promise.h"
#include "framework/statemachine/IStateComponent.h"

// What visual transitions ask of the views that they move. The view does the moving; the promise tells when
// the transition can go on.
namespace Veltro {

class ILobbyHighRollerTransitionView : public virtual ITransitionComponent {
 public:
  // In covers the screen, Out uncovers it.
  virtual Ref<Promise<>> LobbyToHighRollerIn() = 0;
  virtual Ref<Promise<>> LobbyToHighRollerOut() = 0;
  virtual Ref<Promise<>> HighRollerToLobbyIn() = 0;
  virtual Ref<Promise<>> HighRollerToLobbyOut() = 0;
};

class ILobbyHoFTransitionView : public virtual ITransitionComponent {
 public:
  virtual Ref<Promise<>> LobbyToHoFIn() = 0;
};

class IGameScrollerView : public virtual ITransitionComponent {
 public:
  virtual Ref<Promise<>> FadeTilesIn() = 0;
  virtual Ref<Promise<>> FadeTilesOut() = 0;
};

class IGameInfoScrollerView : public virtual ITransitionComponent {
 public:
  virtual Ref<Promise<>> HideCurrentView() = 0;
  virtual Ref<Promise<>> LoadCurrentView() = 0;
};

}  // namespace Veltro
