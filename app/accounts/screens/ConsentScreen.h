#pragma once

#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Popups {

class GDPRProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Title, Message, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro {

// A state that lasts until the player's consent is settled, or nobody can tell. Meanwhile the app doesn't
// start anew.
class ConsentPresenter : public PresenterBehaviour {
 public:
  Trigger<> Complete;

  void Initialize() override;

 protected:
  void WaitForAnswer();

 private:
  void LeaveAfter(const Lumen::Wait& wait);
  Lumen::Routine Leave(Lumen::Wait wait);
};

class GDPRCheckPresenter final : public ConsentPresenter, public IStateComponentWithStartState {
 public:
  Trigger<> ShowPopUp;

  void Initialize() override;
  void OnStartState() override;
};

class GDPRPresenter final : public ConsentPresenter {
 public:
  std::string GDPRMessage();
  void ShowBrowser();
};

class GDPRView final : public ViewBehaviour<GDPRPresenter, Prefabs::Popups::GDPRProperties> {
 public:
  void Initialize() override;
};

}  // namespace Veltro
