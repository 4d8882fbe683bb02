/*
 * Turns a value and a size, both held in 0..1, into the anchors of a handle, and a finger on the
 * bar back into a value. Gripping notes where on the handle the finger lies, and dragging keeps
 * that spot under it. Both ways to change the value go through SetValue, which moves the handle
 * and tells listeners.
 */
#include "lumen/ui/Scrollbar.h"

#include <algorithm>
#include <utility>

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/RectTransform.h"

namespace Lumen {

DESCRIBE(Scrollbar, (Selectable), (Handle, Changed, Direction, SetDirection, Value, SetValue, Size, SetSize))

namespace {

float Vector2::*Along(BarDirection direction) {
  return direction == BarDirection::LeftToRight ? &Vector2::X : &Vector2::Y;
}

}  // namespace

void Scrollbar::SetDirection(BarDirection direction) {
  direction_ = direction;
  PlaceHandle();
}

void Scrollbar::SetValue(float value) {
  value = std::clamp(value, 0.f, 1.f);
  // The new value is stored before anyone hears of it, so a listener that sets the same value
  // again ends here.
  if (std::exchange(value_, value) == value) return;
  PlaceHandle();
  if (Woken()) Changed.Raise(value);
}

void Scrollbar::SetSize(float size) {
  size = std::clamp(size, 0.f, 1.f);
  if (std::exchange(size_, size) != size) PlaceHandle();
}

void Scrollbar::WhenEnabled() {
  Selectable::WhenEnabled();
  PlaceHandle();
}

void Scrollbar::PlaceHandle() {
  // What is set before waking is only stored; WhenEnabled then places the handle for it.
  if (!Handle || !Woken()) return;
  const auto part = Along(direction_);
  // The handle travels only through the part it leaves free: value .5 and size .25 give .5 * .75 =
  // .375, so it reaches from .375 to .625.
  const float start = value_ * (1 - size_);
  const auto change = [part](Vector2 vector, float to) {
    vector.*part = to;
    return vector;
  };
  Handle->SetAnchorMin(change(Handle->AnchorMin(), start));
  Handle->SetAnchorMax(change(Handle->AnchorMax(), start + size_));
  Handle->SetOffsetMin(change(Handle->OffsetMin(), 0));
  Handle->SetOffsetMax(change(Handle->OffsetMax(), 0));
}

float Scrollbar::ShareAt(const PointerEvent& event) const {
  const auto part = Along(direction_);
  const RectTransform& rectangle = Owner().Rectangle();
  const Rect bar = rectangle.Rect();
  const float length = bar.Size().*part;
  return length > 0 ? (rectangle.ToLocal(event.Position).Flat() - bar.Min()).*part / length : 0;
}

// Beside the handle it takes hold of its middle, which comes to the finger.
void Scrollbar::WhenGripped(const PointerEvent& event) {
  grip_ = ShareAt(event) - value_ * (1 - size_);
  if (grip_ >= 0 && grip_ <= size_) return;
  grip_ = size_ / 2;
  WhenDragged(event);
}

void Scrollbar::WhenDragged(const PointerEvent& event) {
  // A handle as long as the bar cannot move, and the division would be by zero.
  if (TakesInput() && size_ < 1) SetValue((ShareAt(event) - grip_) / (1 - size_));
}

}  // namespace Lumen
