#pragma once

#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// Fills up while the player plays, and pays prizes.
class IThermometerModel : public virtual IModel {
 public:
  virtual Ref<Promise<>> InitThermometer() = 0;
};

}  // namespace Veltro
