/*
 * Plays a page's sounds on a pool of Sound nodes. Process gives a Play to an idle node and passes
 * the other operations to the active node with the same number; a number that isn't playing is
 * ignored. EachFrame stops what has ended and tells the page. The mute is kept apart from the
 * nodes, so it outlasts Init and also reaches sounds that start later.
 */
#include "games/engineclient/render/TovianSoundManager.h"

#include <algorithm>

#include "base/Classes.h"
#include "base/Format.h"
#include "games/engineclient/host/CallbackInterface.h"
#include "games/engineclient/packs/MaterialsFactory.h"

namespace Veltro {

DESCRIBE(TovianSoundManager, (Lumen::Component), ())

void TovianSoundManager::Init(const Lumen::Handle<Lumen::Object>& soundRoot) {
  Dispose();
  soundRoot_ = soundRoot;
  for (int i = 0; i < NUM_SOUNDS; ++i) soundNodes_.emplace_back(soundRoot_);
}

void TovianSoundManager::Process(const SoundCommand& command) {
  if (command.Operation == SoundOp::Play) {
    const auto clip = Owner().Get<MaterialsFactory>()->GetAudioClip(command.AudioClipHash);
    return FindInactiveSound().Play(command, clip, masterMute_);
  }
  // Should two active sounds share a number, the first in the pool gets the operation.
  const auto sound = std::ranges::find_if(soundNodes_, [&](const Sound& candidate) {
    return candidate.Active() && candidate.Id() == command.InstanceId;
  });
  if (sound == soundNodes_.end()) return;
  switch (command.Operation) {
    case SoundOp::Stop:
      return sound->Stop();
    case SoundOp::Volume:
      return sound->SetVolume(command.Volume);
    case SoundOp::Pause:
      return sound->Pause();
    case SoundOp::Resume:
      return sound->Resume();
    default:
      return;
  }
}

Sound& TovianSoundManager::FindInactiveSound() {
  const auto free = std::ranges::find(soundNodes_, false, &Sound::Active);
  // The pool grows when all its nodes are busy. That can move the vector's elements, so the
  // reference must be used before another node is added.
  return free == soundNodes_.end() ? soundNodes_.emplace_back(soundRoot_) : *free;
}

void TovianSoundManager::SetMasterMute(bool on) {
  masterMute_ = on;
  for (Sound& sound : soundNodes_) {
    // Idle nodes are left out, as Process hands them the mute when they next play.
    if (sound.Active()) sound.SetMute(on);
  }
}

void TovianSoundManager::HandleAudioClipUnload(std::uint32_t hash) {
  for (Sound& sound : soundNodes_) {
    if (sound.MaterialId() == hash) sound.UnregisterAudioClip();
  }
}

void TovianSoundManager::Dispose() {
  for (Sound& sound : soundNodes_) sound.Dispose();
  soundNodes_.clear();
}

void TovianSoundManager::EachFrame() {
  for (Sound& sound : soundNodes_) {
    if (!sound.Active() || !sound.IsDone()) continue;
    // It is stopped first, so that the next frame skips it and the page hears of it once. Stop has
    // to leave the id in place, since the message reads it afterwards.
    sound.Stop();
    if (CallbackInterface* page = CallbackInterface::Instance()) {
      page->SendCommandToTovian("audio", Format(R"({"op":0,"playbackId":{0}})", sound.Id()));
    }
  }
}

}  // namespace Veltro
