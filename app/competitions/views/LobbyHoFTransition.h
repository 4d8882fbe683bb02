#pragma once

#include "app/lobby/widgets/LobbyHighRollerTransition.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "lumen/ui/CanvasGroup.h"

namespace Veltro::Prefabs::Components {

class LobbyHoFTransitionProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<AnimationBehaviour> TransitionAnimation;
  Lumen::Handle<Lumen::CanvasGroup> InputBlocker;
};

}  // namespace Veltro::Prefabs::Components

namespace Veltro {

// The golden curtain before the hall of fame. It never opens: the lobby goes with it, and no press gets
// through until then.
class LobbyHoFTransitionView final
    : public ViewBehaviour<LobbyHoFTransitionPresenter, Prefabs::Components::LobbyHoFTransitionProperties>,
      public ILobbyHoFTransitionView {
 public:
  Ref<Promise<>> LobbyToHoFIn() override;

 private:
  using State = LobbyHoFTransitionAnimationState;

  void WhenDisabled() override;
  void LobbyToHoFInComplete();

  Ref<Promise<>> closing_;  // none while it isn't
};

}  // namespace Veltro
