/*
 * Joins the audio manager's calls with a model and adds an event about the muting of all audio.
 */
#pragma once

#include "framework/mvp/IModelLocator.h"
#include "framework/sound/IAudioManager.h"

namespace Veltro {

// Both bases are virtual, so a class that also inherits them by another path still holds one of
// each.
class IAudioModel : public virtual IModel, public virtual IAudioManager {
 public:
  Event<bool> MuteAllAudioToggled;
};

}  // namespace Veltro
