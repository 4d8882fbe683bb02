/*
 * Declares the pool of sound nodes: Init fills it below a given object, and Process and EachFrame
 * then work on the same vector.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "games/engineclient/render/Sound.h"
#include "lumen/scene/Component.h"
#include "lumen/scene/Object.h"

namespace Veltro {

// Plays the sounds of the page.
class TovianSoundManager final : public Lumen::Component {
 public:
  // What Init makes at the start, not a limit: a 17th sound at once adds a node.
  static constexpr int NUM_SOUNDS = 16;

  void Init(const Lumen::Handle<Lumen::Object>& soundRoot);
  void Process(const SoundCommand& command);
  void SetMasterMute(bool on);
  void HandleAudioClipUnload(std::uint32_t hash);
  void Dispose();

 private:
  void EachFrame() override;
  Sound& FindInactiveSound();

  Lumen::Handle<Lumen::Object> soundRoot_;
  std::vector<Sound> soundNodes_;
  bool masterMute_ = false;
};

}  // namespace Veltro
