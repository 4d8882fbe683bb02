#pragma once

#include "lumen/sound/AudioMixer.h"

namespace Veltro {

// Mutes a mixer, and knows how loud it was. The mixer itself may come later. Silence is a second mute beside
// the first: the mixer is heard once both have ended.
class AudioMixerDecorator {
 public:
  bool IsMuted() const { return isMuted_; }
  void Mute();
  void Unmute();  // does nothing where nothing was muted
  void SetSilent(bool isSilent);
  void SetMixer(Ref<Lumen::AudioMixer> mixer);

 private:
  void TurnDown();
  void TurnUp();

  Ref<Lumen::AudioMixer> mixer_;
  bool isMuted_ = false;
  bool isSilent_ = false;
  float defaultVolume_ = 0;  // in decibels
};

}  // namespace Veltro
