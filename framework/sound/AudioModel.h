#pragma once

#include <map>
#include <string>
#include <vector>

#include "framework/mvp/Model.h"
#include "framework/sound/AudioMixerDecorator.h"
#include "framework/sound/IAudioModel.h"
#include "framework/sound/IMixerModel.h"
#include "lumen/scene/Object.h"

namespace Veltro {

// Plays the app's sounds, and keeps over restarts whether the player wants to hear any.
class AudioModel : public Model, public virtual IAudioModel, public virtual IMixerModel {
 public:
  void Initialize() override;
  void Reset() override;

  Source Play(const IAudioComponent& component, const Source& existing) override;
  Source PlayOneShot(const IAudioComponent& component, const Source& existing) override;
  Source Pause(const IAudioComponent& component, const Source& existing) override;
  Source Stop(const IAudioComponent& component, const Source& existing) override;
  Source FadeIn(float targetVolume, float seconds, const IAudioComponent& component,
                const Source& existing) override;
  Source FadeOut(float targetVolume, float seconds, const IAudioComponent& component,
                 const Source& existing) override;
  void OrphanAudioSource(const Source& source) override;

  bool AreAllMixersMuted() override { return allMuted_; }
  void MuteAllMixers() override { MuteAll(true); }
  void UnmuteAllMixers() override { MuteAll(false); }
  bool IsMixerMuted(std::string_view mixer) override;
  void MuteMixer(std::string_view mixer) override;
  void UnmuteMixer(std::string_view mixer) override;
  void SetSilent(bool isSilent) override;

 private:
  struct Faded {
    Source Sound;
    float Volume;  // that it has when nothing fades it
  };

  void Start(const IAudioComponent& component, Lumen::AudioSource& source);
  Source Find(const IAudioComponent& component, const Source& existing) const;
  Source FindOrWarn(const IAudioComponent& component, const Source& existing, std::string_view whatFails);
  // Tells how loud the sound is without it.
  float EndFade(Lumen::AudioSource& source);
  void Purge();
  void PrepareMixer(const IAudioComponent& component);
  void MuteAll(bool muted);

  Lumen::Handle<Lumen::Object> instance_;               // bears every source that is made here
  std::map<std::string, Source, std::less<>> sources_;  // those of persistent sounds, by clip
  std::vector<Source> orphans_;
  std::vector<Faded> faded_;
  std::map<std::string, AudioMixerDecorator, std::less<>> mixers_;
  bool allMuted_ = false;
  bool isSilent_ = false;
};

}  // namespace Veltro
