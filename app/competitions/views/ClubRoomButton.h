#pragma once

#include "app/holders/Components.h"
#include "app/lobby/widgets/ClubWidgets.h"
#include "framework/mvp/ViewBehaviour.h"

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
