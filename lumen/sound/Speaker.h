#pragma once

#include <atomic>
#include <memory>
#include <span>

#include "lumen/sound/AudioClip.h"

namespace Lumen {

// A clip on its way to the speaker. Its source steers it, the sound thread takes it from sample to sample.
class Voice {
 public:
  explicit Voice(Veltro::Ref<AudioClip> clip) : clip_(std::move(clip)) {}

  std::atomic<float> Loudness = 0;
  std::atomic<bool> Loops = false;
  std::atomic<bool> Paused = false;
  std::atomic<bool> Ended = false;

  // Adds its next samples to those of the others, left and right in turn. False: it has no more.
  bool Mix(std::span<float> stereo, int rate);

 private:
  float SampleAt(std::size_t frame, std::size_t side) const;

  const Veltro::Ref<AudioClip> clip_;
  double next_ = 0;     // in frames of the clip
  float reached_ = -1;  // the present loudness; none before its first sample
};

class Speaker {
 public:
  // Does nothing where there is no window or no sound device.
  static void Play(const std::shared_ptr<Voice>& voice);
};

}  // namespace Lumen
