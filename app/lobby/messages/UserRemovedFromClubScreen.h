#pragma once

#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Popups {

class UserRemovedFromClubProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> TitleText, MessageText, ButtonText;
  Lumen::Handle<Lumen::Object> ButtonArea;
  Lumen::Handle<Lumen::Button> CloseButton;
};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro {

// Tells the player once that her club has removed her.
class UserRemovedFromClubPresenter : public PresenterBehaviour {
 public:
  Trigger<> Completed;

  void RemoveUser();  // from those who are still to be told
};

class UserRemovedFromClubView
    : public ViewBehaviour<UserRemovedFromClubPresenter, Prefabs::Popups::UserRemovedFromClubProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void Press();
};

}  // namespace Veltro
