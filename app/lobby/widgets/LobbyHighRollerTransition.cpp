/*
 * Runs a closing and an opening animation for each way across the curtain, both directions through
 * the shared Close and Open. Close blocks input at once and hands out the promise in closing_,
 * which WhenClosed settles when the animation reports its complete state. Open returns a promise
 * already kept, and the block goes only when WhenOpened hears the end of that animation. Disabling
 * the view aborts a closing still pending.
 */
#include "app/lobby/widgets/LobbyHighRollerTransition.h"

#include "base/Classes.h"
#include "core/promises/PromiseFactory.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::LobbyHighRollerTransitionProperties, (PrefabBehaviour),
         (TransitionAnimation, TransitionAudio, InputBlocker))
DESCRIBE(LobbyHighRollerTransitionPresenter, (PresenterBehaviour), ())
DESCRIBE(LobbyHoFTransitionPresenter, (PresenterBehaviour), ())
DESCRIBE(LobbyHighRollerTransitionView, (LobbyHighRollerTransitionView::Base), ())

Ref<Promise<>> LobbyHighRollerTransitionView::LobbyToHighRollerIn() {
  return Close(State::LobbyToHighRollerIn, State::LobbyToHighRollerInComplete);
}
Ref<Promise<>> LobbyHighRollerTransitionView::LobbyToHighRollerOut() {
  return Open(State::LobbyToHighRollerOut, State::LobbyToHighRollerOutComplete);
}
Ref<Promise<>> LobbyHighRollerTransitionView::HighRollerToLobbyIn() {
  return Close(State::HighRollerToLobbyIn, State::HighRollerToLobbyInComplete);
}
Ref<Promise<>> LobbyHighRollerTransitionView::HighRollerToLobbyOut() {
  return Open(State::HighRollerToLobbyOut, State::HighRollerToLobbyOutComplete);
}

Ref<Promise<>> LobbyHighRollerTransitionView::Close(State in, State complete) {
  const auto animation = Prefab()->TransitionAnimation;
  // Set before the animation starts, so presses are held back from its first frame. In this class
  // only WhenOpened clears it.
  Prefab()->InputBlocker->BlocksHits = true;
  animation->AddListener(complete, this, [this, complete] { WhenClosed(complete); });
  animation->AddListener(State::PlayTransitionAudio, this,
                         &LobbyHighRollerTransitionView::PlayTransitionAudio);
  if (!closing_) closing_ = MakeRef<Promise<>>();  // whoever asks twice waits for the same end
  // Played last, so the listeners and the promise are in place before completion can be reported.
  animation->PlayAnimation(in);
  return closing_;
}

void LobbyHighRollerTransitionView::WhenClosed(State complete) {
  Prefab()->TransitionAnimation->RemoveListener(complete);
  Prefab()->TransitionAnimation->RemoveListener(State::PlayTransitionAudio);
  // closing_ is emptied before Dispatch, so a listener that closes the curtain again gets a fresh
  // promise instead of the finished one.
  if (const auto closing = std::exchange(closing_, nullptr)) closing->Dispatch();
}

Ref<Promise<>> LobbyHighRollerTransitionView::Open(State out, State complete) {
  const auto animation = Prefab()->TransitionAnimation;
  animation->AddListener(complete, this, [this, complete] { WhenOpened(complete); });
  animation->PlayAnimation(out);
  return PromiseFactory::CreateFulfilledPromise();
}

void LobbyHighRollerTransitionView::WhenOpened(State complete) {
  Prefab()->TransitionAnimation->RemoveListener(complete);
  Prefab()->InputBlocker->BlocksHits = false;
}

void LobbyHighRollerTransitionView::PlayTransitionAudio() { Prefab()->TransitionAudio->Play(); }

// Its animation stands still from now on.
void LobbyHighRollerTransitionView::WhenDisabled() {
  if (const auto closing = std::exchange(closing_, nullptr)) closing->Abort("The curtain has gone");
}

}  // namespace Veltro
