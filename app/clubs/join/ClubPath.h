/*
 * Declares the choice between joining and founding a club. The view reports each selection to the
 * presenter, which keeps it as one flag and turns it into a trigger only when the player
 * continues.
 */
#pragma once

#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "lumen/motion/Animator.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Views {

class ClubChooseYourPathProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> TitleText1, TitleText2, JoinText, JoinDescriptionText, OrText, CreateText,
      CreateDescriptionText, ContinueText;
  Lumen::Handle<Lumen::Object> JoinSelected, CreateSelected;
  Lumen::Handle<Lumen::Button> BackLobbyButton, JoinButton, CreateButton, ContinueButton;
  Lumen::Handle<Lumen::Animator> ContinueAnimator;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// Lets a player without a club choose whether to join one or to found one.
class ClubChooseYourPathPresenter final : public PresenterBehaviour {
 public:
  Trigger<> BackToLobby;
  Trigger<> ShowJoinClub;
  Trigger<> CreateClub;

  void JoinSelected(bool isSelected) { isSelectedJoin_ = isSelected; }
  // Both operands are members of the same type, so the conditional yields the member itself and
  // not a copy. Fire therefore reaches the listeners of the chosen trigger.
  void TriggerContinue() { (isSelectedJoin_ ? ShowJoinClub : CreateClub).Fire(); }
  void GoToLobby() { BackToLobby.Fire(); }

 private:
  // Until a selection is reported, continuing would found a club. The view reports joining at the
  // end of its Initialize.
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
