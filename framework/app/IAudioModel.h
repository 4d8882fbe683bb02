/*
 * Makes the audio manager's interface available as a model and adds an event about muting all
 * audio.
 */
#pragma once

#include "framework/app/IAudioManager.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

class IAudioModel : public virtual IModel, public virtual IAudioManager {
 public:
  Event<bool> MuteAllAudioToggled;
};

}  // namespace Veltro
