#pragma once

#include "app/holders/GenericProperties.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Popups {

class LowOnCoinsProperties : public GenericProperties {
 public:
  Lumen::Handle<Lumen::Label> Title, SubTitle, Header, Message, ConfirmationButtonText;
  Lumen::Handle<Lumen::Button> ConfirmationButton;
};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro {

// The balance doesn't cover the bet. The player goes back to her game or to the shop.
class LowOnCoinsPresenter : public PresenterBehaviour {
 public:
  Trigger<> Closed;
  Trigger<> OpenShop;

  void TriggerClosed() { Closed.Fire(); }
  void TriggerOpenShop() { OpenShop.Fire(); }
};

class LowOnCoinsView : public ViewBehaviour<LowOnCoinsPresenter, Prefabs::Popups::LowOnCoinsProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
};

}  // namespace Veltro
