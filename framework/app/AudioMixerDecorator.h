#pragma once

#include "lumen/sound/AudioMixer.h"

namespace Veltro {

// Mutes a mixer, and knows how loud it was. The mixer itself may come later.
class AudioMixerDecorator {
 public:
  bool IsMuted() const { return isMuted_; }
  void Mute();
  void Unmute();  // does nothing where nothing was muted
  void SetMixer(Ref<Lumen::AudioMixer> mixer);

 private:
  Ref<Lumen::AudioMixer> mixer_;
  bool isMuted_ = false;
  float defaultVolume_ = 0;  // in decibels
};

}  // namespace Veltro
