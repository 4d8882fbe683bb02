/*
 * Passes what a sound is asked for on to the audio manager. Play, Pause and their like go through
 * Ask, which finds the manager, gives it this component and the source used last, and keeps the
 * source that it returns for the next request. Without a manager the request is dropped.
 */
#include "framework/ui/sound/AudioComponent.h"

#include "base/Classes.h"
#include "framework/sound/AudioManager.h"
#include "lumen/scene/Object.h"

namespace Veltro {

DESCRIBE(AudioComponent, (Lumen::Component),
         (_clip, _mixer, _scheme, Play, PlayOneShot, Pause, Stop, FadeOut, FadeIn))

namespace {

// The manager is looked for below the root of the asking object and then kept for all components.
// A search that finds none leaves nothing behind, so the next request looks again.
const Lumen::Handle<IAudioManager>& FindManager(const Lumen::Object& asking) {
  auto& manager = AudioManager::Current;
  if (!manager) manager = asking.Root()->GetBelow<IAudioManager>();
  return manager;
}

}  // namespace

template <class Request, class... Values>
void AudioComponent::Ask(Request request, Values... values) {
  if (const auto& manager = FindManager(Owner())) {
    audioSource_ = ((*manager).*request)(values..., *this, audioSource_);
  }
}

void AudioComponent::Play() { Ask(&IAudioManager::Play); }
void AudioComponent::PlayOneShot() { Ask(&IAudioManager::PlayOneShot); }
void AudioComponent::Pause() { Ask(&IAudioManager::Pause); }
void AudioComponent::Stop() { Ask(&IAudioManager::Stop); }
void AudioComponent::FadeOut() {
  Ask(&IAudioManager::FadeOut, _scheme.fadeOutTargetVolume, _scheme.fadeOutTime);
}
void AudioComponent::FadeIn() { Ask(&IAudioManager::FadeIn, _scheme.fadeInTargetVolume, _scheme.fadeInTime); }

void AudioComponent::WhenCreated() {
  if (_scheme.Autorun) Run(_scheme.AutorunState);
}

void AudioComponent::WhenEnabled() {
  if (_scheme.AutorunOnEnable) Run(_scheme.AutorunState);
}

void AudioComponent::WhenDestroyed() {
  // A persistent source stays as it is, a silent one goes with the component, and one that still
  // plays is handed to the manager so that its sound isn't cut off here.
  if (_scheme.Persistent || !audioSource_) return;
  if (!audioSource_->Playing()) return audioSource_->Destroy();
  if (const auto& manager = FindManager(Owner())) manager->OrphanAudioSource(audioSource_);
}

void AudioComponent::Run(AudioState state) {
  switch (state) {
    case AudioState::Play:
      return Play();
    case AudioState::Pause:
      return Pause();
    case AudioState::Stop:
      return Stop();
  }
}

}  // namespace Veltro
