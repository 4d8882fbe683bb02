/*
 * Declares the scene component through which sounds and mixers are controlled. On its creation it
 * puts itself into the static Current, where audio components find it, so it has to exist before
 * the first of them plays. The calls themselves are answered by the models.
 */
#pragma once

#include "framework/mvp/ModelLocatorBehaviour.h"
#include "framework/sound/IAudioManager.h"
#include "framework/sound/IMixerManager.h"

namespace Veltro {

// Brings the scene's sounds to the audio model.
class AudioManager : public ModelLocatorBehaviour, public IAudioManager, public IMixerManager {
 public:
  static constexpr int CreationOrder = -10;  // components that wake with it may play at once

  // The one that all audio components use.
  static inline Lumen::Handle<IAudioManager> Current;

  // The caller passes the source it got earlier, or null if it has none, and gets back the one
  // that is now in use.
  Source Play(const IAudioComponent& component, const Source& existing) override;
  Source PlayOneShot(const IAudioComponent& component, const Source& existing) override;
  Source Pause(const IAudioComponent& component, const Source& existing) override;
  Source Stop(const IAudioComponent& component, const Source& existing) override;
  Source FadeIn(float targetVolume, float seconds, const IAudioComponent& component,
                const Source& existing) override;
  Source FadeOut(float targetVolume, float seconds, const IAudioComponent& component,
                 const Source& existing) override;
  void OrphanAudioSource(const Source& source) override;

  bool AreAllMixersMuted() override;
  void MuteAllMixers() override;
  void UnmuteAllMixers() override;
  bool IsMixerMuted(std::string_view mixer) override;
  void MuteMixer(std::string_view mixer) override;
  void UnmuteMixer(std::string_view mixer) override;

 protected:
  // There is one Current for the whole program, so the manager created last takes the place of an
  // earlier one.
  void WhenCreated() override { Current = this; }
};

}  // namespace Veltro
