/*
 * Turns the input of a frame into pointer events on objects. In the input phase the current system
 * takes one happening after the other: it finds the pointer, updates what lies under it, then
 * presses, moves, releases or turns the wheel. Hits come from graphics, front to back, and from
 * colliders whose caster outranks the canvas that was hit. Handlers may destroy objects or disable
 * the system in the middle of this, so objects are held by handles, and a pointer's state is
 * cleared before its release is told.
 */
#include "lumen/ui/EventSystem.h"

#include <algorithm>
#include <limits>
#include <ranges>
#include <utility>

#include "base/Classes.h"
#include "lumen/motion/Collider.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/ClipRect.h"
#include "lumen/ui/Graphic.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

DESCRIBE(EventSystem, (Component), ())

namespace {

// Disabling leaves this set, so users have to ask Running as well.
Handle<EventSystem> current;

template <class Handler>
std::vector<Handle<Handler>> HandlersOn(const Handle<Object>& object) {
  auto handlers = object->GetAll<Handler>();
  // Handler interfaces are no components themselves, hence the cast across. The reference form
  // throws if a handler's object is not a component.
  std::erase_if(handlers, [](const auto& one) { return !dynamic_cast<const Component&>(*one).Running(); });
  return handlers;
}

// The nearest object upwards that handles that kind of event.
template <class Handler>
Handle<Object> Handling(Handle<Object> object) {
  while (object && HandlersOn<Handler>(object).empty()) object = object->Parent();
  return object;
}

// Any handler may destroy whatever it likes.
template <class Handler, class... More>
void Tell(const Handle<Object>& object, PointerEvent event,
          void (Handler::*call)(const PointerEvent&, More...), More... more) {
  if (!object) return;
  // The list is made before the first call, so an earlier handler may have destroyed a later one;
  // the null check skips it.
  for (const auto& handler : HandlersOn<Handler>(object)) {
    if (!handler) continue;
    Frames::Guard(dynamic_cast<const Component*>(handler.Get()), [&] { ((*handler).*call)(event, more...); });
  }
}

Handle<Object> GraphicAt(Vector2 point) {
  Handle<Object> parent;
  Vector3 within = point;  // of the parent: siblings come together
  // Backwards from the last drawn, so the first graphic that passes the tests is the topmost.
  for (const auto& graphic : Canvas::Graphics() | std::views::reverse) {
    if (!graphic->TakesHits) continue;
    Object& object = graphic->Owner();
    const RectTransform& rectangle = object.Rectangle();
    if (object.Parent() != parent) {
      parent = object.Parent();
      within = parent ? parent->Transform().ToLocal(point) : point;
    }
    if (!rectangle.Rect().Contains(rectangle.FromParent(within).Flat())) continue;
    const Vector3 scale = rectangle.Scale();
    if (scale.X == 0 || scale.Y == 0) continue;  // every point leads into what has shrunk to none
    if (CanvasGroup::BlocksHitsAt(object) && ClipRect::Shows(object, point)) return &object;
  }
  return nullptr;
}

// The order comes from the nearest canvas that sorts for itself, or from the root; without a
// canvas it is 0.
int OrderOf(const Object& object) {
  auto canvas = object.GetAbove<Canvas>();
  while (canvas && !canvas->IsRoot() && !canvas->OverrideSorting) {
    canvas = canvas->Owner().Parent()->GetAbove<Canvas>();
  }
  return canvas ? canvas->Order : 0;
}

}  // namespace

Handle<EventSystem> EventSystem::Current() { return current; }

Handle<Object> EventSystem::HitAt(Vector2 point) {
  Handle<Object> top = GraphicAt(point);
  std::int32_t priority = top ? OrderOf(*top) : std::numeric_limits<std::int32_t>::min();
  for (const auto& caster : ColliderCaster::AllRunning()) {
    // A tie keeps what was found before: a graphic on a canvas of order 0 stays ahead of a caster
    // of priority 0, but not of one of priority 5.
    if (top && caster->Priority() <= priority) continue;
    if (const auto hit = caster->HitAt(point)) {
      top = hit;
      priority = caster->Priority();
    }
  }
  return top;
}

void EventSystem::WhenEnabled() { current = this; }

// Whoever holds a pointer would wait for its release for ever.
void EventSystem::WhenDisabled() {
  // Emptied before anyone is told, so a handler that enables the system again starts with no old
  // pointers.
  const auto pointers = std::exchange(pointers_, {});
  if (Enabled()) return;  // the scene goes, and they with it
  for (const auto& pointer : pointers) {
    // Without this the release would count as a click.
    pointer->Clicks = nullptr;
    Release(*pointer);
    Hover(*pointer, nullptr);
  }
}

const FrameWork EventSystem::takeInput_(Phase::Input, 10, [] {
  const auto& frame = Input::Frame();
  // Asked anew each time, as a handler may disable or replace the system. Only a move directly
  // followed by another of the same finger is dropped, so the last one before an up is kept.
  for (std::size_t i = 0; i < frame.size() && current && current->Running(); ++i) {
    // Of many moves in a row the last one says it all.
    const bool outdated = frame[i].What == Input::Happening::Kind::Move && i + 1 < frame.size() &&
                          frame[i + 1].What == frame[i].What && frame[i + 1].Finger == frame[i].Finger;
    if (!outdated) current->Take(frame[i]);
  }
});

void EventSystem::Take(const Input::Happening& happening) {
  using Kind = Input::Happening::Kind;
  if (happening.What == Kind::Key || happening.What == Kind::Text) return;
  // Shared, because a handler that disables the system empties pointers_ while this one is still
  // in use.
  const std::shared_ptr<Pointer> pointer = Find(happening);
  if (!pointer) return;
  const bool moved = std::exchange(pointer->Event.Position, happening.Position) != happening.Position;
  Hover(*pointer, HitAt(happening.Position));
  // Hover has called handlers, and one of them may have disabled the system.
  if (!Running()) return;
  if (happening.What == Kind::Scroll) {
    const auto under = Handling<IWheelHandler>(pointer->Event.Under);
    return Tell(under, pointer->Event, &IWheelHandler::WhenWheelTurned, happening.Notches);
  }
  if (happening.What == Kind::Down) return Press(*pointer);
  // An up at a new place counts as a move first, so a drag gets its final position before it ends.
  if (moved) Move(*pointer);
  if (happening.What != Kind::Up) return;
  Release(*pointer);
  // The mouse goes on hovering after a release; a finger is gone, so it leaves what it had entered
  // and is forgotten.
  if (happening.Finger == Input::Mouse) return;
  Hover(*pointer, nullptr);
  std::erase(pointers_, pointer);
}

// A finger is known from going down to going up. One that was down before this object cared stays unknown.
std::shared_ptr<EventSystem::Pointer> EventSystem::Find(const Input::Happening& happening) {
  const auto known =
      std::ranges::find(pointers_, happening.Finger, [](const auto& one) { return one->Event.Id; });
  if (known != pointers_.end()) return *known;
  if (happening.What != Input::Happening::Kind::Down && happening.Finger != Input::Mouse) return nullptr;
  pointers_.push_back(std::make_shared<Pointer>());
  pointers_.back()->Event.Id = happening.Finger;
  return pointers_.back();
}

void EventSystem::Hover(Pointer& pointer, const Handle<Object>& hit) {
  // A null hit must go on: a destroyed Under reads as null too, while its parents still have to
  // hear that they were left.
  if (hit && hit == pointer.Event.Under) return;
  pointer.Event.Under = hit;
  std::vector<Handle<Object>> now;
  for (auto object = hit; object; object = object->Parent()) now.push_back(object);
  const auto before = std::exchange(pointer.Entered, now);
  const auto isIn = [](const auto& objects, const auto& one) {
    return std::ranges::find(objects, one) != objects.end();
  };
  // Moving from one child to its sibling tells just these two, as the parent is in both lists.
  // Leaving goes from the inside out, entering from the outside in.
  for (const auto& object : before) {
    if (!isIn(now, object)) Tell(object, pointer.Event, &IPointerExitHandler::WhenPointerLeft);
  }
  for (const auto& object : now | std::views::reverse) {
    if (!isIn(before, object)) Tell(object, pointer.Event, &IPointerEnterHandler::WhenPointerEntered);
  }
}

void EventSystem::Press(Pointer& pointer) {
  const auto under = pointer.Event.Under;
  pointer.Start = pointer.Event.Position;
  pointer.Pressed = under;
  // Click and drag receivers are settled before any handler runs, and may be different objects,
  // such as a button on a scrolling strip.
  pointer.Clicks = Handling<IPointerClickHandler>(under);
  pointer.Drags = Handling<IDragHandler>(under);
  pointer.Dragging = false;
  Tell(Handling<IPointerDownHandler>(under), pointer.Event, &IPointerDownHandler::WhenPointerDown);
  Tell(pointer.Drags, pointer.Event, &IDragHandler::WhenGripped);
}

void EventSystem::Move(Pointer& pointer) {
  if (!pointer.Drags) return;
  if (!pointer.Dragging) {
    // Measured from the press, not from the last move: 9 pixels are still a press, 10 begin a
    // drag.
    if ((pointer.Event.Position - pointer.Start).Length() < DragDistance) return;
    pointer.Dragging = true;
    pointer.Clicks = nullptr;
    const auto holding = Handling<IPointerUpHandler>(pointer.Pressed);
    // Where the same object holds and drags, Pressed stays, and it hears of the release at the
    // end.
    if (holding != pointer.Drags) {  // a button on something that moves lets go
      pointer.Pressed = nullptr;
      Tell(holding, pointer.Event, &IPointerUpHandler::WhenPointerUp);
    }
    Tell(pointer.Drags, pointer.Event, &IDragHandler::WhenDragBegins);
  }
  Tell(pointer.Drags, pointer.Event, &IDragHandler::WhenDragged);
}

void EventSystem::Release(Pointer& pointer) {
  // If a handler disables the system, Release runs again for this pointer; fields emptied
  // beforehand keep anyone from being told twice.
  const auto pressed = std::exchange(pointer.Pressed, nullptr);
  Tell(Handling<IPointerUpHandler>(pressed), pointer.Event, &IPointerUpHandler::WhenPointerUp);
  const auto clicked = std::exchange(pointer.Clicks, nullptr);
  // The handler has to be the same, not the object hit: down on an icon and up elsewhere on its
  // panel still clicks the panel.
  if (clicked && clicked == Handling<IPointerClickHandler>(pointer.Event.Under)) {
    Tell(clicked, pointer.Event, &IPointerClickHandler::WhenClicked);
  }
  const auto dragged = std::exchange(pointer.Drags, nullptr);
  if (std::exchange(pointer.Dragging, false)) Tell(dragged, pointer.Event, &IDragHandler::WhenDragEnds);
}

}  // namespace Lumen
