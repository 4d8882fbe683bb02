/*
 * Shows a number through a listener and counts upwards with a tween; value_ moves only in JumpTo,
 * not during a count.
 */
#include "app/economy/topbar/CountUp.h"

namespace Veltro {

void CountUp::JumpTo(std::int64_t value) {
  value_ = value;
  show_(value);
}

bool CountUp::ChangeTo(std::int64_t value) {
  // Finishing the old count first brings value_ to its goal, which the comparison below relies on.
  if (const auto count = std::exchange(count_, nullptr)) count->Finish();
  if (value <= value_) {
    JumpTo(value);
    return false;
  }
  count_ = Lumen::Tween::Make(this, value_, value, TweenTime, show_);
  count_->Then(this, [this, value] { JumpTo(value); })->Start();
  return true;
}

}  // namespace Veltro
