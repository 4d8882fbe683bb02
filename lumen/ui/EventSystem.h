#pragma once

#include <memory>
#include <vector>

#include "lumen/device/Input.h"
#include "lumen/scene/Component.h"
#include "lumen/ui/PointerEvent.h"

namespace Lumen {

class FrameWork;

// Turns fingers and mouse into events on objects. A scene holds one; without it, or while it is disabled, no
// pointer event comes.
class EventSystem : public Component {
 public:
  static constexpr float DragDistance = 10;  // pixels of movement that make a press a drag

  // The one that was enabled last.
  static Handle<EventSystem> Current();

  // The topmost object that takes hits at that point of the screen. Colliders do too, where a caster finds
  // them.
  static Handle<Object> HitAt(Vector2 point);

 protected:
  void WhenEnabled() override;
  void WhenDisabled() override;

 private:
  struct Pointer {
    PointerEvent Event;
    std::vector<Handle<Object>> Entered;  // from what lies under it upwards
    Vector2 Start;
    Handle<Object> Pressed;  // where it went down
    Handle<Object> Clicks;   // who will be clicked, if nothing comes between
    Handle<Object> Drags;    // who will be dragged, or is
    bool Dragging = false;
  };

  void Take(const Input::Happening& happening);
  std::shared_ptr<Pointer> Find(const Input::Happening& happening);
  static void Hover(Pointer& pointer, const Handle<Object>& hit);
  static void Press(Pointer& pointer);
  static void Move(Pointer& pointer);
  static void Release(Pointer& pointer);

  static const FrameWork takeInput_;

  std::vector<std::shared_ptr<Pointer>> pointers_;  // the fingers that are down, and the mouse
};

}  // namespace Lumen
