#pragma once

#include "framework/sound/IAudioComponent.h"
#include "lumen/scene/Component.h"
#include "lumen/sound/AudioSource.h"

namespace Veltro {

// A sound of a template: a click, a jingle, some music. The audio manager plays it.
class AudioComponent : public Lumen::Component, public IAudioComponent {
 public:
  Ref<Lumen::AudioClip> _clip;
  Ref<Lumen::AudioMixer> _mixer;
  AudioScheme _scheme;

  const Ref<Lumen::AudioClip>& Clip() const override { return _clip; }
  const Ref<Lumen::AudioMixer>& Mixer() const override { return _mixer; }
  const AudioScheme& Scheme() const override { return _scheme; }

  void Play();
  void PlayOneShot();
  void Pause();
  void Stop();
  void FadeOut();
  void FadeIn();

 protected:
  void WhenCreated() override;
  void WhenEnabled() override;
  void WhenDestroyed() override;

 private:
  void Run(AudioState state);
  template <class Request, class... Values>
  void Ask(Request request, Values... values);

  Lumen::Handle<Lumen::AudioSource> audioSource_;  // that the manager used last
};

}  // namespace Veltro
