#pragma once

#include "framework/sound/IAudioComponent.h"
#include "lumen/sound/AudioSource.h"

namespace Veltro {

// Plays the sounds of audio components. Each call gets the source that the component had from the one before,
// if any, and returns the one that it used.
class IAudioManager {
 public:
  using Source = Lumen::Handle<Lumen::AudioSource>;

  virtual ~IAudioManager() = default;
  virtual Source Play(const IAudioComponent& component, const Source& existing) = 0;
  virtual Source PlayOneShot(const IAudioComponent& component, const Source& existing) = 0;
  virtual Source Pause(const IAudioComponent& component, const Source& existing) = 0;
  virtual Source Stop(const IAudioComponent& component, const Source& existing) = 0;
  virtual Source FadeIn(float targetVolume, float seconds, const IAudioComponent& component,
                        const Source& existing) = 0;
  virtual Source FadeOut(float targetVolume, float seconds, const IAudioComponent& component,
                         const Source& existing) = 0;

  // Takes over a source whose component has gone, until its sound has ended.
  virtual void OrphanAudioSource(const Source& source) = 0;
};

}  // namespace Veltro
