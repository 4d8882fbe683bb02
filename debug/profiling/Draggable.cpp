/*
 * Moves a rectangle with the pointer and keeps it within the canvas above it. WhenStarted finds
 * that canvas, which Drag needs for its measures; without one the component warns and destroys
 * itself.
 */
#include "debug/profiling/Draggable.h"

#include <algorithm>

#include "base/Classes.h"
#include "base/Format.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/CanvasScaler.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(Draggable, (Lumen::Component), (_draggingRectTransform, _dragPositionOffset))

void Draggable::WhenStarted() {
  if (const auto scaler = Owner().GetAbove<Lumen::CanvasScaler>()) {
    canvasRectTransform_ = &scaler->Owner().Rectangle();
    return;
  }
  Lumen::EngineLog::Warning(
      Format("Draggable object {0} failed to find a related Canvas Scaler", Owner().Name()));
  Destroy();
}

void Draggable::Drag(const Lumen::PointerEvent& event) {
  const Lumen::Vector2 size = canvasRectTransform_->Rect().Size();
  const Lumen::Vector2 offset = _dragPositionOffset;
  // From screen pixels to canvas units: at pixel 400 of 1600, on a canvas 800 wide, with an offset
  // of -50, x is 200 - 50 = 150.
  const float x = event.Position.X / static_cast<float>(Lumen::Screen::Width()) * size.X + offset.X;
  const float y = event.Position.Y / static_cast<float>(Lumen::Screen::Height()) * size.Y + offset.Y;
  const float scale = canvasRectTransform_->LocalScale().X;
  // In that example x is held to 0..700. std::clamp needs its bounds in order, so 2 * offset.X
  // must not be below -size.X, nor 2 * offset.Y above size.Y.
  _draggingRectTransform->SetPosition(
      {scale * std::clamp(x, 0.f, size.X + 2 * offset.X), scale * std::clamp(y, 2 * offset.Y, size.Y), 0});
}

}  // namespace Veltro
