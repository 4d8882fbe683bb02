#pragma once

#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// What the player's balance makes of her.
class IBalanceLevelModel : public virtual IModel {
 public:
  virtual Ref<Promise<>> UpdateBalanceLevelList() = 0;
};

}  // namespace Veltro
