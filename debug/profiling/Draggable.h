#pragma once

#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"
#include "lumen/ui/PointerEvent.h"

namespace Lumen {
class RectTransform;
}

namespace Veltro {

// Whoever drags its object moves a rectangle, which stays on the screen.
class Draggable final : public Lumen::Component, public Lumen::IDragHandler {
 public:
  Lumen::Handle<Lumen::RectTransform> _draggingRectTransform;
  Lumen::Vector2 _dragPositionOffset;  // from the finger to the rectangle's pivot, in units of the canvas

  void Drag(const Lumen::PointerEvent& event);
  void WhenDragged(const Lumen::PointerEvent& event) override { Drag(event); }

 private:
  void WhenStarted() override;

  Lumen::Handle<Lumen::RectTransform> canvasRectTransform_;
};

}  // namespace Veltro
