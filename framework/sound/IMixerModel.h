#pragma once

#include "framework/mvp/IModelLocator.h"
#include "framework/sound/IMixerManager.h"

namespace Veltro {

class IMixerModel : public virtual IModel, public virtual IMixerManager {
 public:
  // Silence that the player hasn't asked for, as during an advert. It isn't stored, and changes no mute.
  virtual void SetSilent(bool isSilent) = 0;
};

}  // namespace Veltro
