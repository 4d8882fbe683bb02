/*
 * Three independent components driven by time: one destroys its object after a delay, one repeats
 * a sound, one turns its object steadily.
 */
#include "framework/ui/effects/TimedEffects.h"

#include <utility>

#include "base/Classes.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Transform.h"
#include "lumen/sound/AudioSource.h"

namespace Veltro {

DESCRIBE(AutomaticallyDestroyAfter, (Lumen::Component), (Seconds, InvokeDestroy))
DESCRIBE(LoopAudioOverTime, (Lumen::Component), (LoopTime, AudioSource, PlayOnEnable, SetNextPlayTime))
DESCRIBE(RotateImage, (Lumen::Component), (Speed))

void AutomaticallyDestroyAfter::WhenStarted() { StartRoutine(DestroyLater()); }

void AutomaticallyDestroyAfter::InvokeDestroy() { Owner().Destroy(); }

Lumen::Routine AutomaticallyDestroyAfter::DestroyLater() {
  co_yield Lumen::Seconds{Seconds};
  InvokeDestroy();
}

void LoopAudioOverTime::WhenEnabled() {
  // Takes the flag as it reads it, so it works for one enabling only.
  if (!std::exchange(PlayOnEnable, false)) return;
  playing_ = true;
  SetNextPlayTime();
}

void LoopAudioOverTime::WhenStarted() {
  if (!AudioSource) AudioSource = Owner().Get<Lumen::AudioSource>();
  // A flag already taken by WhenEnabled reads false here, and the loop runs. One that is still set
  // keeps it silent until the next enabling takes it.
  playing_ = !PlayOnEnable;
  SetNextPlayTime();
}

void LoopAudioOverTime::SetNextPlayTime() { nextPlayTime_ = Lumen::FrameTime::Now() + LoopTime; }

void LoopAudioOverTime::EachFrame() {
  if (!playing_ || Lumen::FrameTime::Now() < nextPlayTime_) return;
  AudioSource->Play();
  // The next interval starts at this frame, so a late frame shifts all later sounds.
  SetNextPlayTime();
}

void RotateImage::EachFrame() {
  auto& transform = Owner().Transform();
  // Scaled by the frame's length: at 5 degrees a second, a frame of .02 seconds turns it by .1
  // degrees.
  transform.SetLocalAngle(transform.LocalAngle() + Speed * static_cast<float>(Lumen::FrameTime::Delta()));
}

}  // namespace Veltro
