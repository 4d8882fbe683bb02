/*
 * Declares a popup with two answers, of which only one is a trigger: Dismiss fires Closed for a
 * listener to act on, while QuitApplication calls the application model. No payload is needed, as
 * the texts are fixed keys.
 */
#pragma once

#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Popups {

class ExitApplicationProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Message, YesText, NoText;
  Lumen::Handle<Lumen::Button> YesButton, NoButton;
};

}  // namespace Veltro::Prefabs::Popups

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
