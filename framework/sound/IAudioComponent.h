/*
 * Hands out the clip, mixer and scheme of one sound as read-only references, so that an audio
 * manager can play it without knowing the class behind it.
 */
#pragma once

#include "framework/ui/sound/AudioScheme.h"
#include "lumen/sound/AudioClip.h"
#include "lumen/sound/AudioMixer.h"

namespace Veltro {

// What is played, and how.
class IAudioComponent {
 public:
  virtual ~IAudioComponent() = default;
  virtual const Ref<Lumen::AudioClip>& Clip() const = 0;
  virtual const Ref<Lumen::AudioMixer>& Mixer() const = 0;
  virtual const AudioScheme& Scheme() const = 0;
};

}  // namespace Veltro
