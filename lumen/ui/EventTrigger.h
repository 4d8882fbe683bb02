/*
 * Turns five pointer callbacks into events that others can bind to. Each override raises the one
 * member that belongs to it and hands on the pointer event it was given, so the component holds no
 * state besides those events.
 */
#pragma once

#include "lumen/scene/BoundEvent.h"
#include "lumen/scene/Component.h"
#include "lumen/ui/PointerEvent.h"

namespace Lumen {

// Lets templates and code attach methods to what fingers do with an object.
class EventTrigger : public Component,
                     public IPointerDownHandler,
                     public IPointerUpHandler,
                     public IPointerClickHandler,
                     public IPointerEnterHandler,
                     public IPointerExitHandler {
 public:
  BoundEvent<PointerEvent> Down;
  BoundEvent<PointerEvent> Up;
  BoundEvent<PointerEvent> Clicked;
  BoundEvent<PointerEvent> Entered;
  BoundEvent<PointerEvent> Left;

  // Nothing here pairs a press with its release; callbacks are raised as they come.
  void WhenPointerDown(const PointerEvent& event) override { Down.Raise(event); }
  void WhenPointerUp(const PointerEvent& event) override { Up.Raise(event); }
  void WhenClicked(const PointerEvent& event) override { Clicked.Raise(event); }
  void WhenPointerEntered(const PointerEvent& event) override { Entered.Raise(event); }
  void WhenPointerLeft(const PointerEvent& event) override { Left.Raise(event); }
};

}  // namespace Lumen
