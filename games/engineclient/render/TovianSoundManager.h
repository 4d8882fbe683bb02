#pragma once

#include <cstdint>

#include "lumen/scene/Component.h"
#include "lumen/scene/Object.h"

namespace Veltro {

struct SoundCommand;

// Plays the sounds of the page.
class TovianSoundManager final : public Lumen::Component {
 public:
  static constexpr int NUM_SOUNDS = 16;

  void Init(const Lumen::Handle<Lumen::Object>& soundRoot);
  void Process(const SoundCommand& command);
  void SetMasterMute(bool on);
  void HandleAudioClipUnload(std::uint32_t hash);
  void Dispose();
};

}  // namespace Veltro
