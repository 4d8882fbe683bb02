/*
 * Plays the closing animation and gives its callers a promise for the end, which is dispatched on
 * completion or aborted if the view is disabled first.
 */
#include "app/competitions/views/LobbyHoFTransition.h"

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::LobbyHoFTransitionProperties, (PrefabBehaviour),
         (TransitionAnimation, InputBlocker))
DESCRIBE(LobbyHoFTransitionView, (LobbyHoFTransitionView::Base), ())

Ref<Promise<>> LobbyHoFTransitionView::LobbyToHoFIn() {
  Prefab()->InputBlocker->BlocksHits = true;
  if (!closing_) closing_ = MakeRef<Promise<>>();  // whoever asks twice waits for the same end
  // A copy of its own, as closing_ may already be empty again when PlayAnimation returns.
  const Ref<Promise<>> closing = closing_;
  const auto animation = Prefab()->TransitionAnimation;
  // Added before the animation starts, so that its end can't be missed.
  animation->AddListener(State::LobbyToHoFInComplete, this, &LobbyHoFTransitionView::LobbyToHoFInComplete);
  animation->PlayAnimation(State::LobbyToHoFIn);
  return closing;
}

void LobbyHoFTransitionView::LobbyToHoFInComplete() {
  Prefab()->TransitionAnimation->RemoveListener(State::LobbyToHoFInComplete);
  // Emptied before the dispatch, so whoever asks again from there gets a new promise.
  if (const auto closing = std::exchange(closing_, nullptr)) closing->Dispatch();
}

// Its animation stands still from now on.
void LobbyHoFTransitionView::WhenDisabled() {
  if (const auto closing = std::exchange(closing_, nullptr)) closing->Abort("The curtain has gone");
}

}  // namespace Veltro
