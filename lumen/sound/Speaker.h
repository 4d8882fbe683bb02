#pragma once

#include <array>
#include <atomic>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "lumen/sound/AudioClip.h"

namespace Lumen {

// A clip on its way to the speaker. Its source steers it, the sound thread takes it from sample to sample.
class Voice {
 public:
  explicit Voice(Veltro::Ref<AudioClip> clip);

  std::atomic<float> Loudness = 0;
  std::atomic<bool> Loops = false;
  std::atomic<bool> Paused = false;
  std::atomic<bool> Ended = false;

  // Adds its next samples to those of the others, left and right in turn. False: it has no more.
  bool Mix(std::span<float> stereo, int rate);

 private:
  using Stereo = std::array<float, 2>;

  Stereo Read(std::size_t frame);
  const float* Streamed(std::size_t frame);

  const Veltro::Ref<AudioClip> clip_;
  double next_ = 0;     // in frames of the clip
  float reached_ = -1;  // the present loudness; none before its first sample

  // The frames around that place, so that each is read once and in its turn.
  std::size_t before_ = SIZE_MAX;
  std::size_t behind_ = SIZE_MAX;
  Stereo soundBefore_{};
  Stereo soundBehind_{};

  // What a streamed clip has given last: the frames from the first one on to before the end.
  std::vector<float> block_;
  std::size_t blockFirst_ = SIZE_MAX;
  std::size_t blockEnd_ = 0;
};

class Speaker {
 public:
  // Does nothing where there is no window or no sound device.
  static void Play(const std::shared_ptr<Voice>& voice);
};

}  // namespace Lumen
