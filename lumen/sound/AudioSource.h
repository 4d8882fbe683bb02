#pragma once

#include <string>
#include <vector>

#include "lumen/scene/Listed.h"
#include "lumen/sound/AudioClip.h"
#include "lumen/sound/AudioMixer.h"

namespace Lumen {

class FrameWork;

// Plays sounds. They advance with the frames, whether or not anybody hears them; in the background they stand
// still. Disabling it stops them.
class AudioSource : public Listed<AudioSource> {
 public:
  AudioSource();
  ~AudioSource() override;

  Veltro::Ref<AudioClip> Clip;
  Veltro::Ref<AudioMixer> Mixer;  // none: straight to the speaker
  std::string Group;              // of the mixer
  bool Loop = false;
  bool PlaysAtOnce = false;  // as soon as it is enabled

  float Volume() const { return volume_; }
  void SetVolume(float volume);  // held in 0..1

  void Play();  // from the start
  // Over whatever plays, and beyond its end.
  void PlayOnce(const Veltro::Ref<AudioClip>& clip, float volume = 1);
  void Pause();
  void Unpause();  // does nothing where nothing was paused
  void Stop();

  // Whether anything sounds. Paused is not playing, with the position kept.
  bool Playing() const;
  double Position() const;  // in seconds; what has ended or was stopped is back at 0

 protected:
  void WhenEnabled() override;
  void WhenDisabled() override;

 private:
  struct Sound;

  void Add(const Veltro::Ref<AudioClip>& clip, float volume, bool own);
  void Advance(double seconds);

  static const FrameWork advance_;

  std::vector<Sound> sounds_;  // its own clip and those over it
  float volume_ = 1;
};

}  // namespace Lumen
