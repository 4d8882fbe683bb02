#pragma once

#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/sound/AudioComponent.h"
#include "framework/ui/transitions/TransitionViews.h"
#include "lumen/ui/CanvasGroup.h"

namespace Veltro::Prefabs::Components {

class LobbyHighRollerTransitionProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<AnimationBehaviour> TransitionAnimation;
  Lumen::Handle<AudioComponent> TransitionAudio;
  Lumen::Handle<Lumen::CanvasGroup> InputBlocker;
};

}  // namespace Veltro::Prefabs::Components

namespace Veltro {

// Transition views need a presenter, too.
class LobbyHighRollerTransitionPresenter final : public PresenterBehaviour {};
class LobbyHoFTransitionPresenter final : public PresenterBehaviour {};

// The curtain between the lobby and the high-roller room. No press gets through while it is closed. Its
// promises are kept when it has closed, and as soon as it starts to open.
class LobbyHighRollerTransitionView final
    : public ViewBehaviour<LobbyHighRollerTransitionPresenter,
                           Prefabs::Components::LobbyHighRollerTransitionProperties>,
      public ILobbyHighRollerTransitionView {
 public:
  Ref<Promise<>> LobbyToHighRollerIn() override;
  Ref<Promise<>> LobbyToHighRollerOut() override;
  Ref<Promise<>> HighRollerToLobbyIn() override;
  Ref<Promise<>> HighRollerToLobbyOut() override;

 private:
  using State = LobbyHighRollerTransitionAnimationState;

  void WhenDisabled() override;

  Ref<Promise<>> Close(State in, State complete);
  Ref<Promise<>> Open(State out, State complete);
  void WhenClosed(State complete);
  void WhenOpened(State complete);
  void PlayTransitionAudio();

  Ref<Promise<>> closing_;  // none while it isn't
};

}  // namespace Veltro
