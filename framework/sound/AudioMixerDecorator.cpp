/*
 * Turns a mixer down while at least one of two flags, muted and silent, is set, and back to its
 * remembered volume when both are off.
 */
#include "framework/sound/AudioMixerDecorator.h"

#include <utility>

namespace Veltro {
namespace {

constexpr std::string_view VolumeKey = "Volume";

}  // namespace

void AudioMixerDecorator::Mute() {
  isMuted_ = true;
  TurnDown();
}

void AudioMixerDecorator::Unmute() {
  if (std::exchange(isMuted_, false) && !isSilent_) TurnUp();
}

void AudioMixerDecorator::SetSilent(bool isSilent) {
  // Nothing to do if the state is the same, or if the mute keeps the mixer down anyway.
  if (std::exchange(isSilent_, isSilent) == isSilent || isMuted_) return;
  isSilent ? TurnDown() : TurnUp();
}

void AudioMixerDecorator::TurnDown() {
  const auto volume = mixer_ ? mixer_->Value(VolumeKey) : std::nullopt;
  // A mixer that is down already must not overwrite the remembered volume: muted twice at -6, it
  // still returns to -6.
  if (!volume || *volume <= Lumen::AudioMixer::Silence) return;
  defaultVolume_ = *volume;
  mixer_->SetValue(VolumeKey, Lumen::AudioMixer::Silence);
}

void AudioMixerDecorator::TurnUp() {
  if (mixer_) mixer_->SetValue(VolumeKey, defaultVolume_);
}

void AudioMixerDecorator::SetMixer(Ref<Lumen::AudioMixer> mixer) {
  mixer_ = std::move(mixer);
  if (isMuted_ || isSilent_) TurnDown();
}

}  // namespace Veltro
