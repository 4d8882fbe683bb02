/*
 * Runs a list of steps, each of which may make a tween. Continue calls steps until one gives a
 * tween, then hands itself to that tween's Completed and returns; steps without a tween follow at
 * once. A run number tells the present run from those that were stopped or started over.
 */
#include "lumen/motion/Sequence.h"

#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Frames.h"

namespace Lumen {

Veltro::Ref<Sequence> Sequence::Make(const Veltro::Tracked* owner) {
  return std::make_shared<Sequence>(owner);
}

Sequence::Sequence(const Veltro::Tracked* owner) : owner_(owner), life_(owner->Life()) {}

Veltro::Ref<Sequence> Sequence::Add(std::function<Veltro::Ref<Tween>()> make) {
  steps_.push_back(std::move(make));
  return shared_from_this();
}

Veltro::Ref<Sequence> Sequence::Call(std::function<void()> call) {
  return Add([call = std::move(call)]() -> Veltro::Ref<Tween> {
    call();
    return nullptr;
  });
}

Veltro::Ref<Sequence> Sequence::Wait(double seconds) {
  return Add([owner = owner_, seconds] {
    return Veltro::MakeRef<Tween>(owner, seconds, Easing::Linear, [](double) {});
  });
}

Veltro::Ref<Sequence> Sequence::Start() {
  const auto self = shared_from_this();
  Stop();
  next_ = 0;
  running_ = true;
  Continue(FrameTime::Elapsed(), run_);
  return self;
}

void Sequence::Stop() {
  running_ = false;
  // From here on, a Continue that belongs to the old run finds its number out of date and does
  // nothing.
  ++run_;
  if (const auto tween = present_.lock()) tween->Stop();
}

void Sequence::Continue(Veltro::TimeSpan at, int run) {
  const auto self = shared_from_this();
  while (run == run_ && !life_.Ended()) {
    if (next_ == steps_.size()) {
      running_ = false;
      ++run_;
      return Completed.Raise();
    }
    const auto step = steps_[next_++];  // it may change the list
    Veltro::Ref<Tween> tween;
    // The step may stop or restart the sequence, which is why the run is compared again below.
    Frames::Guard(nullptr, [&] { tween = step(); });  // those behind it still come
    if (!tween || run != run_) continue;
    present_ = tween.Shared();
    // The next step counts from the time at which this tween should end, not from the frame that
    // notices it. A tween of .5 seconds seen at .75 leaves its successor .25 seconds in.
    const Veltro::TimeSpan end = at + tween->Length();
    // This reference keeps the sequence alive while the tween runs; present_ is weak so that the
    // two don't hold each other.
    tween->Completed.Add([self, end, run] { self->Continue(end, run); });
    tween->Start(at);
    return;
  }
}

}  // namespace Lumen
