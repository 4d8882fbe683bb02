#pragma once

#include <cstdint>

#include "games/engineclient/packs/AudioClipMaterial.h"
#include "games/engineclient/render/RenderCommands.h"
#include "lumen/scene/Object.h"
#include "lumen/sound/AudioSource.h"

namespace Veltro {

// An object that plays one sound after the other. It is active from a play until that has ended or is
// stopped.
class Sound {
 public:
  static constexpr const char* UNASSIGNED_NAME = "Sound_unassigned";

  explicit Sound(const Lumen::Handle<Lumen::Object>& root);

  bool Active() const { return active_; }
  std::uint32_t Id() const { return id_; }                  // of the last play
  std::uint32_t MaterialId() const { return materialId_; }  // its clip's hash
  // The play has come to its end by itself, or its object is gone.
  bool IsDone() const;

  // Without a clip it is silent.
  void Play(const SoundCommand& command, const Ref<AudioClipMaterial>& clip, bool masterMute);
  void Stop() { SetActive(false); }
  void SetVolume(float volume);
  void SetMute(bool muted);
  void Pause();
  void Resume();

  void UnregisterAudioClip();
  void Dispose();

 private:
  void SetActive(bool active);
  void SetEffectiveVolume();

  Lumen::Handle<Lumen::Object> object_;
  Lumen::Handle<Lumen::AudioSource> source_;
  std::uint32_t id_ = 0;
  std::uint32_t materialId_ = 0;
  float volume_ = 0;
  bool active_ = false;
  bool muted_ = false;
  bool isPaused_ = false;
};

}  // namespace Veltro
