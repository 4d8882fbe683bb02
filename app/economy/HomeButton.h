/*
 * Declares a button that leads out of a game, with a presenter that decides what a tap does and a
 * view that connects it to the prefab.
 */
#pragma once

#include "app/holders/ComponentsTopBar.h"
#include "contracts/games/GameTypes.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

class IApplicationModel;

// Leads from a game back to the lobby.
class HomeButtonPresenter : public PresenterBehaviour {
 public:
  Trigger<GameCategory> Home;  // and what the lobby then shows

  void Initialize() override;
  // To be called only after Initialize, which sets the model that this reads.
  IBindableProperty<bool>& UIEnabled();
  void TriggerClosed();

 private:
  Lumen::Handle<IApplicationModel> applicationModel_;
};

class HomeButtonView
    : public ViewBehaviour<HomeButtonPresenter, Prefabs::Components::TopBar::HomeButtonProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
  void OnExitState() override;
  void Dispose() override;

 private:
  void Enable(bool enabled);
};

}  // namespace Veltro
