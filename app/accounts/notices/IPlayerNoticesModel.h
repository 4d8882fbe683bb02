#pragma once

#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// What the house has to tell the player before she plays.
class IPlayerNoticesModel : public virtual IModel {
 public:
  virtual Ref<Promise<>> GetPendingNotices() = 0;
};

}  // namespace Veltro
