#pragma once

#include "framework/mvp/IModelLocator.h"

namespace Veltro {

class IOrientationModel : public virtual IModel {
 public:
  // The screen turns with the device, but stays upright or lying.
  virtual void SetOrientationPortrait(bool isPortrait) = 0;
};

}  // namespace Veltro
