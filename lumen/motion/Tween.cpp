/*
 * Runs tweens in game time. Start puts a tween on a shared list, StepAll advances those listed in
 * the motion phase, and Stop, which completion also uses, takes them off. Progress is worked out
 * from the start moment, not added up by steps, so uneven frames don't make it drift.
 */
#include "lumen/motion/Tween.h"

#include <algorithm>
#include <vector>

#include "base/ProcessState.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

std::vector<std::shared_ptr<Tween>> running;

const Veltro::ProcessState freshTween([] { running.clear(); });

double Eased(Easing easing, double part) {
  switch (easing) {
    case Easing::Linear:
      return part;
    case Easing::CubicOut:
      return 1 - std::pow(1 - part, 3);
    case Easing::QuarticOut:
      return 1 - std::pow(1 - part, 4);
  }
  return part;
}

}  // namespace

Tween::Tween(const Veltro::Tracked* owner, double seconds, Easing easing, std::function<void(double)> show)
    : owner_(owner),
      life_(owner->Life()),
      length_(Veltro::TimeSpan::FromSeconds(std::max(seconds, 0.0))),
      easing_(easing),
      show_(std::move(show)) {}

Veltro::Ref<Tween> Tween::Start() { return Start(FrameTime::Elapsed()); }

Veltro::Ref<Tween> Tween::Start(Veltro::TimeSpan at) {
  const auto self = shared_from_this();
  // A tween that is started again must not stand in the list twice.
  Stop();
  if (life_.Ended()) return self;
  running_ = true;
  start_ = at;
  running.push_back(self);
  Started.Raise();
  // A start in the past catches up at once, and a tween of 0 seconds finishes here because 0 >= 0.
  if (const auto passed = FrameTime::Elapsed() - at; passed > Veltro::TimeSpan() || passed >= length_)
    Advance();
  return self;
}

void Tween::Stop() {
  if (std::exchange(running_, false)) std::erase(running, shared_from_this());
}

void Tween::Finish() {
  Frames::Guard(nullptr, [this] { Show(1); });  // others wait for the end
  Complete();
}

void Tween::StopAll(const Veltro::Tracked* owner) {
  // A copy, since Stop erases from running.
  for (const auto& tween : std::vector(running)) {
    if (tween->owner_ == owner) tween->Stop();
  }
}

void Tween::Advance() {
  const Veltro::TimeSpan passed = FrameTime::Elapsed() - start_;
  if (passed >= length_) return Finish();
  Show(passed.TotalSeconds() / length_.TotalSeconds());
}

void Tween::Show(double part) {
  if (!running_ || life_.Ended()) return;
  show_(Eased(easing_, part));
  Stepped.Raise();
}

void Tween::Complete() {
  if (!running_ || life_.Ended()) return;
  const auto self = shared_from_this();  // a listener may let go of it
  Stop();
  Completed.Raise();
}

const FrameWork Tween::stepping_(Phase::Motion, 0, &StepAll);

void Tween::StepAll() {
  // Setters and listeners may change running, hence the copy. A tween started meanwhile waits for
  // the next frame; one stopped meanwhile fails the checks of running_.
  for (const auto& tween : std::vector(running)) {
    Frames::Guard(nullptr, [&tween] { tween->Advance(); });
    if (tween->life_.Ended()) tween->Stop();
  }
}

}  // namespace Lumen
