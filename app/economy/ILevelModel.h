#pragma once

#include "contracts/progress/Level.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The levels that players can reach.
class ILevelModel : public virtual IModel {
 public:
  virtual Ref<ILevel> TryGetLevel(std::int64_t levelNumber) const = 0;  // none where it is unknown
};

}  // namespace Veltro
