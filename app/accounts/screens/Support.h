#pragma once

#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro::Prefabs::Popups {

class ZendeskProperties : public PrefabBehaviour {};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro {

// Opens the help center, which then lies over the app by itself.
class ZendeskPresenter final : public PresenterBehaviour, public IStateComponentWithStartState {
 public:
  Trigger<> ZendeskClosed;

  void OnStartState() override;
};

class ZendeskView final : public ViewBehaviour<ZendeskPresenter, Prefabs::Popups::ZendeskProperties> {};

// Shows the messenger's launcher as long as its screen can be used.
class IntercomPresenter final : public PresenterBehaviour, public IStateComponentWithStartState {
 public:
  void OnStartState() override;
  void OnExitState() override { HideWhile(true); }

 private:
  void HideWhile(bool isHidden);
};

}  // namespace Veltro
