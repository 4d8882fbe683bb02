/*
 * Plays sounds on sources that it adds to one runtime object, and mutes them through their mixers
 * instead of stopping them. Callers hand in the source they got before; for persistent sounds,
 * Find falls back on the one shared by clip name. Fades run as tweens, while faded_ keeps the
 * volume to return to. The stored mute and the passing silence are separate states, and
 * PrepareMixer brings both to a mixer before it is played through.
 */
#include "framework/sound/AudioModel.h"

#include <algorithm>

#include "base/Format.h"
#include "base/TypeName.h"
#include "framework/app/IPersistentStoreModel.h"
#include "lumen/device/EngineLog.h"
#include "lumen/motion/Tween.h"

namespace Veltro {

using Source = IAudioManager::Source;

namespace {

constexpr std::string_view AllAudioMutedKey = "AllAudioMuted";
constexpr double SmartMuteCutoffLength = 5;  // seconds

// Serves as the key of sources_ and names the sound in warnings.
std::string NameOf(const IAudioComponent& component) {
  return component.Clip() ? component.Clip()->Name() : "null";
}

// A short sound isn't even started while nobody hears it.
bool IsShort(const IAudioComponent& component) {
  return !component.Scheme().Looping &&
         (!component.Clip() || component.Clip()->Length() < SmartMuteCutoffLength);
}

}  // namespace

void AudioModel::Initialize() {
  instance_ = Lumen::Object::Make("Audio (Runtime)");
  Text muted;
  allMuted_ = Get<IPersistentStoreModel>()->GetValueWithKey(AllAudioMutedKey, muted) && muted == "true";
}

// The mixers are kept, because only their decorators know the volume to return to once a mute
// ends.
void AudioModel::Reset() {
  sources_.clear();
  orphans_.clear();
  if (instance_) instance_->Destroy();
  Initialize();
}

Source AudioModel::Play(const IAudioComponent& component, const Source& existing) {
  PrepareMixer(component);
  Purge();
  const bool persistent = component.Scheme().Persistent;
  Source source = Find(component, existing);
  if (!source) {
    // Only a new source is spared. One that exists already is played on, even if nobody hears it.
    if ((allMuted_ || isSilent_) && !persistent && IsShort(component)) return nullptr;
    source = instance_->Add<Lumen::AudioSource>();
    if (persistent) sources_[NameOf(component)] = source;
  }
  // Ends a running fade first, or its end would stop the sound that is played now. A source that
  // was fading from 1 and is at 0.5 goes back to 1.
  source->SetVolume(EndFade(*source));
  // An ordinary sound that still plays is stopped, so that it begins again. A persistent one, or
  // one that was paused midway, has a position above 0 and just goes on.
  if (!persistent && source->Playing()) source->Stop();
  if (source->Position() > 0) {
    source->Unpause();
  } else {
    Start(component, *source);
  }
  return source;
}

Source AudioModel::PlayOneShot(const IAudioComponent& component, const Source& existing) {
  PrepareMixer(component);
  // Sounds on top of whatever the source is playing. Unlike Play, this has no shortcut for short
  // sounds: under a mute, only the mixer keeps them quiet.
  if (existing) {
    existing->PlayOnce(component.Clip(), existing->Volume());
    return existing;
  }
  const Source source = instance_->Add<Lumen::AudioSource>();
  Start(component, *source);
  return source;
}

Source AudioModel::Pause(const IAudioComponent& component, const Source& existing) {
  const Source source = FindOrWarn(component, existing, "paused");
  if (source) source->Pause();
  return source;
}

Source AudioModel::Stop(const IAudioComponent& component, const Source& existing) {
  const Source source = FindOrWarn(component, existing, "stopped");
  if (source) source->Stop();
  return source;
}

Source AudioModel::FadeIn(float targetVolume, float seconds, const IAudioComponent& component,
                          const Source& existing) {
  const Source source = FindOrWarn(component, existing, "fadded");
  if (!source) return nullptr;
  // Has to come before the new entry is added, as it removes all entries of this source. The old
  // volume isn't needed, since the target is now the one to return to.
  EndFade(*source);
  faded_.push_back({source, targetVolume});
  source->SetVolume(0);
  Lumen::Tween::Make(source.Get(), 0, targetVolume, seconds, &Lumen::AudioSource::SetVolume)->Start();
  return source;
}

Source AudioModel::FadeOut(float targetVolume, float seconds, const IAudioComponent& component,
                           const Source& existing) {
  const Source source = FindOrWarn(component, existing, component.Scheme().Persistent ? "fade out" : "faded");
  if (!source) return nullptr;
  // The present volume is where the fade begins, not what is restored later. Halfway through a
  // fade-in to 0.4 it is 0.2: the sound fades from 0.2, but 0.4 is remembered.
  const float now = source->Volume();
  faded_.push_back({source, EndFade(*source)});
  // The last step runs only when the fade gets to its end. Play or another fade stops the tween
  // before that, through EndFade.
  Lumen::Tween::Make(source.Get(), now, targetVolume, seconds, &Lumen::AudioSource::SetVolume)
      ->Then(this,
             [this, source] {
               source->Stop();
               source->SetVolume(EndFade(*source));  // else nobody would hear it the next time
             })
      ->Start();
  return source;
}

void AudioModel::OrphanAudioSource(const Source& source) {
  Purge();
  if (!source) return;
  source->Loop = false;  // nobody is left who could stop it
  orphans_.push_back(source);
}

// Sets everything but the volume anew, so a shared source takes on the settings of the component
// that starts it.
void AudioModel::Start(const IAudioComponent& component, Lumen::AudioSource& source) {
  source.Mixer = component.Mixer();
  source.Group = "Master";
  source.Clip = component.Clip();
  source.Loop = component.Scheme().Looping;
  source.Play();
}

Source AudioModel::Find(const IAudioComponent& component, const Source& existing) const {
  if (existing || !component.Scheme().Persistent) return existing;
  const auto known = sources_.find(NameOf(component));
  return known == sources_.end() ? nullptr : known->second;
}

Source AudioModel::FindOrWarn(const IAudioComponent& component, const Source& existing,
                              std::string_view whatFails) {
  Purge();
  const Source source = Find(component, existing);
  if (!source) {
    Lumen::EngineLog::Warning(Format("{0} AudioSource ({1}) cannot be {2} as it is null",
                                     TypeName(typeid(*this)), NameOf(component), whatFails));
  }
  return source;
}

// The search through faded_ also picks out the remembered volume as it drops the entry, along with
// entries whose source is gone. Without an entry, the present volume is the answer.
float AudioModel::EndFade(Lumen::AudioSource& source) {
  Lumen::Tween::StopAll(&source);
  float volume = source.Volume();
  std::erase_if(faded_, [&](const Faded& faded) {
    if (faded.Sound == &source) volume = faded.Volume;
    return !faded.Sound || faded.Sound == &source;
  });
  return volume;
}

// No timer calls this. A finished orphan stays until the next Play, Pause, Stop, fade or
// orphaning.
void AudioModel::Purge() {
  std::erase_if(orphans_, [](const Source& orphan) {
    if (!orphan) return true;
    if (orphan->Playing()) return false;
    orphan->Destroy();
    return true;
  });
}

void AudioModel::PrepareMixer(const IAudioComponent& component) {
  const auto& mixer = component.Mixer();
  if (!mixer) return;
  // Finds the decorator by name or makes it. MuteMixer may have made it already, before the mixer
  // itself was known.
  AudioMixerDecorator& decorator = mixers_[mixer->Name()];
  decorator.SetMixer(mixer);
  // There is no Unmute for the other case, as it would end a mute that was set for this mixer
  // alone.
  if (allMuted_) decorator.Mute();
  decorator.SetSilent(isSilent_);
}

void AudioModel::MuteAll(bool muted) {
  allMuted_ = muted;
  // A decorator has a single mute flag, so unmuting all also ends what MuteMixer began.
  for (auto& [_, mixer] : mixers_) muted ? mixer.Mute() : mixer.Unmute();
  Get<IPersistentStoreModel>()->AddOrUpdateKeyAndValue(AllAudioMutedKey, muted ? "true" : "false");
  MuteAllAudioToggled.Raise(muted);
}

// Neither stored nor announced, and AreAllMixersMuted doesn't count it.
void AudioModel::SetSilent(bool isSilent) {
  isSilent_ = isSilent;
  for (auto& [_, mixer] : mixers_) mixer.SetSilent(isSilent);
}

bool AudioModel::IsMixerMuted(std::string_view mixer) {
  const auto known = mixers_.find(mixer);
  return allMuted_ || (known != mixers_.end() && known->second.IsMuted());
}

void AudioModel::MuteMixer(std::string_view mixer) { mixers_[std::string(mixer)].Mute(); }

void AudioModel::UnmuteMixer(std::string_view mixer) {
  if (const auto known = mixers_.find(mixer); known != mixers_.end()) known->second.Unmute();
}

}  // namespace Veltro
