#pragma once

#include "app/holders/Popups.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"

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
