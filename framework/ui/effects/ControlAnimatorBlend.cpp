/*
 * Feeds an animator parameter from the time passed since a run began. Each frame takes up a
 * pending Begin first, then writes the value, then decides whether to end or turn round.
 */
#include "framework/ui/effects/ControlAnimatorBlend.h"

#include <utility>

#include "base/Classes.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Values.h"

namespace Veltro {

DESCRIBE(ControlAnimatorBlend, (Lumen::Component),
         (AnimatorParameterName, AnimationSpeed, PingPong, Reverse, Begin))

void ControlAnimatorBlend::InitBlend(float start, float end) {
  start_ = start;
  end_ = end;
  startTime_ = Lumen::FrameTime::Now();
}

void ControlAnimatorBlend::WhenStarted() { animator_ = Owner().Get<Lumen::Animator>(); }

void ControlAnimatorBlend::EachFrame() {
  if (std::exchange(Begin, false)) {
    playing_ = true;
    InitBlend(Reverse ? 1 : 0, Reverse ? 0 : 1);
  }
  if (!playing_) return;
  // At a speed of 2, a quarter of a second gives .5.
  const auto part = static_cast<float>(Lumen::FrameTime::Now() - startTime_) * AnimationSpeed;
  animator_->SetValue(AnimatorParameterName, Lumen::Blend(start_, end_, part));
  if (part <= .9f) return;
  // Spending PingPong here limits the run to one return, which the next frame starts.
  if (std::exchange(PingPong, false)) {
    Reverse = Begin = true;
  } else {
    Reverse = playing_ = false;
  }
}

}  // namespace Veltro
