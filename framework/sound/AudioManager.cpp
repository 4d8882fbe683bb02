/*
 * Passes the calls of components on to the models: sounds go to IAudioModel, muting goes to
 * IMixerModel. The manager keeps no sources or mute states of its own, and asks for the model anew
 * on each call. What comes back is the model's answer, unchanged.
 */
#include "framework/sound/AudioManager.h"

#include "base/Classes.h"
#include "framework/sound/IAudioModel.h"
#include "framework/sound/IMixerModel.h"

namespace Veltro {

DESCRIBE(AudioManager, (ModelLocatorBehaviour), ())

using Source = IAudioManager::Source;

// May give null: AudioModel doesn't start a short sound while all is muted or silent.
Source AudioManager::Play(const IAudioComponent& component, const Source& existing) {
  return Get<IAudioModel>()->Play(component, existing);
}
Source AudioManager::PlayOneShot(const IAudioComponent& component, const Source& existing) {
  return Get<IAudioModel>()->PlayOneShot(component, existing);
}
Source AudioManager::Pause(const IAudioComponent& component, const Source& existing) {
  return Get<IAudioModel>()->Pause(component, existing);
}
Source AudioManager::Stop(const IAudioComponent& component, const Source& existing) {
  return Get<IAudioModel>()->Stop(component, existing);
}
// A fade starts no sound. Without a source to work on, AudioModel logs a warning and gives null.
Source AudioManager::FadeIn(float targetVolume, float seconds, const IAudioComponent& component,
                            const Source& existing) {
  return Get<IAudioModel>()->FadeIn(targetVolume, seconds, component, existing);
}
Source AudioManager::FadeOut(float targetVolume, float seconds, const IAudioComponent& component,
                             const Source& existing) {
  return Get<IAudioModel>()->FadeOut(targetVolume, seconds, component, existing);
}
// Gives the source up for good: AudioModel ends its looping and destroys it once it has played
// out.
void AudioManager::OrphanAudioSource(const Source& source) { Get<IAudioModel>()->OrphanAudioSource(source); }

bool AudioManager::AreAllMixersMuted() { return Get<IMixerModel>()->AreAllMixersMuted(); }
void AudioManager::MuteAllMixers() { Get<IMixerModel>()->MuteAllMixers(); }
void AudioManager::UnmuteAllMixers() { Get<IMixerModel>()->UnmuteAllMixers(); }
// Also true while everything is muted, even for a mixer that was never muted by itself.
bool AudioManager::IsMixerMuted(std::string_view mixer) { return Get<IMixerModel>()->IsMixerMuted(mixer); }
void AudioManager::MuteMixer(std::string_view mixer) { Get<IMixerModel>()->MuteMixer(mixer); }
void AudioManager::UnmuteMixer(std::string_view mixer) { Get<IMixerModel>()->UnmuteMixer(mixer); }

}  // namespace Veltro
