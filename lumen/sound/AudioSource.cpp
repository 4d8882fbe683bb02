/*
 * Starts, steers and ends the sounds of a component. Each sound has a Voice that is shared with
 * the speaker, and the source steers it by setting its flags and loudness. Positions are counted
 * from the time of the frames, not from what the device has played, so they move on without a
 * device too. Advance runs once a frame for each running source, passes on the current settings
 * and drops what is over.
 */
#include "lumen/sound/AudioSource.h"

#include <algorithm>
#include <memory>

#include "base/Classes.h"
#include "base/DateTime.h"
#include "lumen/device/App.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/World.h"
#include "lumen/sound/Speaker.h"

namespace Lumen {

DESCRIBE(AudioSource, (Component),
         (Clip, Mixer, Group, Loop, PlaysAtOnce, Volume, SetVolume, Play, Pause, Unpause, Stop))

struct AudioSource::Sound {
  std::shared_ptr<Lumen::Voice> Voice;
  Veltro::TimeSpan Length;
  float Volume;
  bool Own;
  std::int64_t Since;  // the frame in which it began
  Veltro::TimeSpan Position;
};

AudioSource::AudioSource() = default;
AudioSource::~AudioSource() = default;

void AudioSource::SetVolume(float volume) { volume_ = std::clamp(volume, 0.f, 1.f); }

void AudioSource::Play() {
  // Just the source's own clip starts anew; sounds from PlayOnce go on. The voice must be told to
  // end, since the speaker holds it too and would play on after it is erased here.
  std::erase_if(sounds_, [](const Sound& sound) {
    if (sound.Own) sound.Voice->Ended = true;
    return sound.Own;
  });
  Add(Clip, 1, true);
}

void AudioSource::PlayOnce(const Veltro::Ref<AudioClip>& clip, float volume) { Add(clip, volume, false); }

void AudioSource::Add(const Veltro::Ref<AudioClip>& clip, float volume, bool own) {
  if (!Running()) return EngineLog::Warning("A sound can't start on an inactive object", this);
  if (!clip) return;
  const auto length = Veltro::TimeSpan::FromSeconds(clip->Length());
  sounds_.push_back({std::make_shared<Voice>(clip), length, volume, own, FrameTime::Count(), {}});
  // Also sets whether it loops, before the sound thread gets to see the voice. The new sound began
  // in this frame, so Advance can't drop it and back() is still the right one.
  Advance(0);  // so that it begins as loud as it is to be
  Speaker::Play(sounds_.back().Voice);
}

void AudioSource::Pause() {
  for (const Sound& sound : sounds_) sound.Voice->Paused = true;
}

void AudioSource::Unpause() {
  for (const Sound& sound : sounds_) sound.Voice->Paused = false;
}

void AudioSource::Stop() {
  for (const Sound& sound : sounds_) sound.Voice->Ended = true;
  sounds_.clear();
}

bool AudioSource::Playing() const {
  return std::ranges::any_of(sounds_, [](const Sound& sound) { return !sound.Voice->Paused; });
}

double AudioSource::Position() const {
  // There is one at most, as Play removes the last one before it adds another.
  const auto own = std::ranges::find(sounds_, true, &Sound::Own);
  return own == sounds_.end() ? 0 : own->Position.TotalSeconds();
}

void AudioSource::WhenEnabled() {
  Listed::WhenEnabled();
  if (PlaysAtOnce) Play();
}

void AudioSource::WhenDisabled() {
  Listed::WhenDisabled();
  Stop();
}

void AudioSource::Advance(double seconds) {
  if (sounds_.empty()) return;
  const float loudness = volume_ * (Mixer ? Mixer->Loudness() : 1);
  std::erase_if(sounds_, [&](Sound& sound) {
    const bool loops = sound.Own && Loop;
    sound.Voice->Loudness = loudness * sound.Volume;
    sound.Voice->Loops = loops;
    // The settings above reach paused sounds too, but their time stands still. A sound that began
    // in this frame counts from the next one on.
    if (sound.Voice->Paused || sound.Since == FrameTime::Count()) return false;
    sound.Position += Veltro::TimeSpan::FromSeconds(seconds);
    // Keeps the remainder: 5 seconds into a clip of 2 the position is 1. It is thus below the
    // length, and a loop isn't dropped.
    if (loops) sound.Position = Veltro::TimeSpan::FromTicks(sound.Position.Ticks() % sound.Length.Ticks());
    // What is over is dropped without setting Ended, so that its voice may play its last samples.
    return sound.Position >= sound.Length;
  });
}

const FrameWork AudioSource::advance_(Phase::Motion, 10, [] {
  if (App::InBackground()) return;
  // Real time, so that slowing or stopping the game's time doesn't hold up the sounds.
  for (const auto& source : AllRunning()) source->Advance(FrameTime::RealDelta());
});

}  // namespace Lumen
