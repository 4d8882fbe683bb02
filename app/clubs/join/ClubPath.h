#pragma once

#include "app/holders/Views.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// Lets a player without a club choose whether to join one or to found one.
class ClubChooseYourPathPresenter final : public PresenterBehaviour {
 public:
  Trigger<> BackToLobby;
  Trigger<> ShowJoinClub;
  Trigger<> CreateClub;

  void JoinSelected(bool isSelected) { isSelectedJoin_ = isSelected; }
  void TriggerContinue() { (isSelectedJoin_ ? ShowJoinClub : CreateClub).Fire(); }
  void GoToLobby() { BackToLobby.Fire(); }

 private:
  bool isSelectedJoin_ = false;
};

class ClubChooseYourPathView final
    : public ViewBehaviour<ClubChooseYourPathPresenter, Prefabs::Views::ClubChooseYourPathProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void SelectJoin(bool isJoin);
};

}  // namespace Veltro
