/*
 * Declares the views of the club button and of the bonus label, each with the prefab properties
 * that hold its widgets. ViewBehaviour ties a view to its presenter and to such a set of
 * properties.
 */
#pragma once

#include "app/lobby/widgets/ClubWidgets.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Components {

class ClubRoomButtonProperties : public PrefabBehaviour {
 public:
  // Both buttons share one handler, so either opens the club's home.
  Lumen::Handle<Lumen::Button> Button, JoinButton;
  Lumen::Handle<Lumen::Object> JoinButtonContainer, ClubSeal, ClubLogo, ClubBackground, ClubPhoenix,
      ClubDragon, ClubTiger;
  Lumen::Handle<Lumen::Label> BottomText, TopText;
  Lumen::Handle<ClubButtonAnimation> TransitionToClubsAnimation;
  Lumen::Handle<Lumen::Image> GameLogo;
};

class JoiningBonusLabelProperties : public PrefabBehaviour {
 public:
  // Chooses the text. If set, the full amount goes into JoiningBonusAmount and JoiningBonusText is
  // left alone; if not, the amount is shortened and both labels are written.
  bool IsPlayerProfile = false;
  Lumen::Handle<Lumen::Label> JoiningBonusAmount, JoiningBonusText;
};

}  // namespace Veltro::Prefabs::Components

namespace Veltro {

// The lobby's way to the club's home. Who has no club is invited to join one.
class ClubRoomButtonView final
    : public ViewBehaviour<ClubRoomButtonPresenter, Prefabs::Components::ClubRoomButtonProperties>,
      public ITransitionComponent {
 public:
  void Initialize() override;
  void OnEnterState() override;

  void OnTransitionComplete() { Presenter()->ShowClubHome(); }

 private:
  void ShowClub();
  void OnUIEnabledChanged(bool enabled);
  void OnButtonPressed();
};

// Names the bonus for joining a first club.
class JoiningBonusLabelView final
    : public ViewBehaviour<JoiningBonusLabelPresenter, Prefabs::Components::JoiningBonusLabelProperties>,
      public ITransitionComponent {
 public:
  void Initialize() override;
};

}  // namespace Veltro
