/*
 * Moves an object by a constant step in each fixed step and sets it back once it has passed a
 * limit. Play notes the place that both the reset and Stop return to.
 */
#include "framework/ui/widgets/UIBasicMovement.h"

#include "base/Classes.h"
#include "core/log/Log.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Transform.h"

namespace Veltro {

DESCRIBE(UIBasicMovement, (Lumen::Component), (AnimateOnLoad, Direction, ResetPositionAt, Speed, Play, Stop))

void UIBasicMovement::WhenEnabled() {
  if (AnimateOnLoad) Play();
}

void UIBasicMovement::Play() {
  // A second call while moving must not take the current place for the start.
  if (std::exchange(animating_, true)) return;
  start_ = Owner().Transform().LocalPosition();
}

void UIBasicMovement::Stop() {
  // Without a Play before it, the object stays where it is.
  if (std::exchange(animating_, false)) Owner().Transform().SetLocalPosition(start_);
}

bool UIBasicMovement::IsHorizontalMovement() const {
  return Direction == MovementType::Left || Direction == MovementType::Right;
}

void UIBasicMovement::EachFixedStep() {
  if (!animating_) return;
  if (Speed < 0) {
    Speed = 0;
    Log::Warn(this, "Speed should not be negative!");
  }
  Lumen::Transform& transform = Owner().Transform();
  const Lumen::Vector3 position = transform.LocalPosition();
  const float place = IsHorizontalMovement() ? position.X : position.Y;
  const float way = Direction == MovementType::Left || Direction == MovementType::Up ? -1 : 1;
  // The sign makes one comparison serve both ways: going left with a limit of 97, 98 moves on, but
  // 96 gives -96 > -97 and starts anew.
  if (place * way > ResetPositionAt * way) {
    transform.SetLocalPosition(start_);
  } else {
    const float step = way * Speed;
    transform.Move(IsHorizontalMovement() ? Lumen::Vector3(step, 0) : Lumen::Vector3(0, step));
  }
}

}  // namespace Veltro
