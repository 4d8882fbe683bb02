#pragma once

#include "lumen/scene/Handle.h"
#include "lumen/scene/Values.h"

namespace Lumen {

class Object;

struct PointerEvent {
  int Id = 0;            // fingers count from 0, the mouse is -1
  Vector2 Position;      // in pixels from the bottom left
  Handle<Object> Under;  // what lies under the pointer now
};

// A component hears of fingers and mouse by implementing one of these. An event starts at the topmost graphic
// that takes hits and goes to the nearest object upwards that has a handler of its kind.
class IPointerDownHandler {
 public:
  virtual ~IPointerDownHandler() = default;
  virtual void WhenPointerDown(const PointerEvent& event) = 0;
};

// Wherever the pointer has gone since: the object is the one that it went down on.
class IPointerUpHandler {
 public:
  virtual ~IPointerUpHandler() = default;
  virtual void WhenPointerUp(const PointerEvent& event) = 0;
};

// Up and down on the same handler, without a drag in between.
class IPointerClickHandler {
 public:
  virtual ~IPointerClickHandler() = default;
  virtual void WhenClicked(const PointerEvent& event) = 0;
};

// A pointer on an object is on all those above it too, so these go to every handler upwards.
class IPointerEnterHandler {
 public:
  virtual ~IPointerEnterHandler() = default;
  virtual void WhenPointerEntered(const PointerEvent& event) = 0;
};
class IPointerExitHandler {
 public:
  virtual ~IPointerExitHandler() = default;
  virtual void WhenPointerLeft(const PointerEvent& event) = 0;
};

class IDragHandler {
 public:
  virtual ~IDragHandler() = default;
  virtual void WhenGripped(const PointerEvent&) {}  // the pointer is down: a drag may follow
  virtual void WhenDragBegins(const PointerEvent&) {}
  virtual void WhenDragged(const PointerEvent& event) = 0;
  virtual void WhenDragEnds(const PointerEvent&) {}
};

class IWheelHandler {
 public:
  virtual ~IWheelHandler() = default;
  virtual void WhenWheelTurned(const PointerEvent& event, Vector2 notches) = 0;
};

}  // namespace Lumen
