/*
 * Mutes a mixer by setting its volume to silence and remembers the old volume for Unmute. A mute
 * that comes before the mixer is kept as a flag and carried out in SetMixer.
 */
#include "framework/app/AudioMixerDecorator.h"

#include <utility>

namespace Veltro {
namespace {

constexpr std::string_view VolumeKey = "Volume";

}  // namespace

void AudioMixerDecorator::Mute() {
  isMuted_ = true;
  const auto volume = mixer_ ? mixer_->Value(VolumeKey) : std::nullopt;
  // Without this check a second Mute would store silence as the volume to return to.
  if (!volume || *volume <= Lumen::AudioMixer::Silence) return;
  defaultVolume_ = *volume;
  mixer_->SetValue(VolumeKey, Lumen::AudioMixer::Silence);
}

void AudioMixerDecorator::Unmute() {
  if (std::exchange(isMuted_, false) && mixer_) mixer_->SetValue(VolumeKey, defaultVolume_);
}

void AudioMixerDecorator::SetMixer(Ref<Lumen::AudioMixer> mixer) {
  mixer_ = std::move(mixer);
  if (isMuted_) Mute();
}

}  // namespace Veltro
