#pragma once

#include "app/holders/Popups.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// Asks whether the player really wants to leave.
class ExitApplicationPresenter : public PresenterBehaviour {
 public:
  Trigger<> Closed;

  void QuitApplication();
  void Dismiss() { Closed.Fire(); }
};

class ExitApplicationView
    : public ViewBehaviour<ExitApplicationPresenter, Prefabs::Popups::ExitApplicationProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
};

}  // namespace Veltro
