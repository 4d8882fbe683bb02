/*
 * Follows one pointer from press to release and passes it to the current game as touches. Its id
 * is kept in currentPointerId_, and events with another id are dropped. A release elsewhere or a
 * departure ends the touch by moving it off the screen.
 */
#include "app/ingame/GameInputHandler.h"

#include "base/Classes.h"
#include "games/kit/game/IPavexGame.h"
#include "games/kit/host/IPavexModel.h"

namespace Veltro {

using Lumen::PointerEvent;
using Lumen::TouchPhase;

DESCRIBE(Prefabs::Components::InGame::GameInputHandlerProperties, (PrefabBehaviour), ())
DESCRIBE(GameInputHandlerPresenter, (PresenterBehaviour), ())
DESCRIBE(GameInputHandlerView, (GameInputHandlerView::Base), ())

void GameInputHandlerPresenter::Initialize() { pavexModel_ = Get<IPavexModel>(); }

void GameInputHandlerPresenter::SetPointerDown(const PointerEvent& event) {
  if (currentPointerId_ != DefaultId) return;
  currentPointerId_ = event.Id;
  Touch(ConvertPointerEventToPavexTouch(event, TouchPhase::Began));
}

void GameInputHandlerPresenter::SetPointerMove(const PointerEvent& event) {
  if (event.Id == currentPointerId_) Touch(ConvertPointerEventToPavexTouch(event, TouchPhase::Moved));
}

void GameInputHandlerPresenter::SetPointerUp(const PointerEvent& event) {
  if (event.Id != currentPointerId_) return;
  // Handed over while the id is still set, or SetPointerExit would ignore the event.
  if (event.Under != &Owner()) return SetPointerExit(event);
  currentPointerId_ = DefaultId;
  Touch(ConvertPointerEventToPavexTouch(event, TouchPhase::Ended));
}

void GameInputHandlerPresenter::SetPointerExit(const PointerEvent& event) {
  if (event.Id != currentPointerId_) return;
  // Once cleared, a later release of the same finger does nothing.
  currentPointerId_ = DefaultId;
  Touch(CreateCancellationTouch(event));
}

PavexTouch GameInputHandlerPresenter::ConvertPointerEventToPavexTouch(const PointerEvent& event,
                                                                      TouchPhase phase) const {
  const auto width = static_cast<float>(Lumen::Screen::Width());
  const auto height = static_cast<float>(Lumen::Screen::Height());
  // Scales to the starting size and flips Y. Started at 800x600 and now 1600x1200, the point (400,
  // 900) becomes (200, 150).
  return {event.Id, originalScreenWidth_ / width * event.Position.X,
          originalScreenHeight_ / height * (height - event.Position.Y), phase};
}

PavexTouch GameInputHandlerPresenter::CreateCancellationTouch(const PointerEvent& event) const {
  return {event.Id, OutOfScreenPosition, OutOfScreenPosition, TouchPhase::Moved};
}

void GameInputHandlerPresenter::Touch(const PavexTouch& touch) {
  // Without a game the touch is dropped, but the pointer is still tracked.
  if (const auto game = pavexModel_->CurrentGame()) game->ProcessInput(touch);
}

}  // namespace Veltro
