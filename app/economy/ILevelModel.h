#pragma once

#include <vector>

#include "contracts/progress/Level.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The levels that players can reach, as far as the backend has told them.
class ILevelModel : public virtual IModel {
 public:
  // Those from one number to the other, as far as they are known. Throws a std::out_of_range while none is.
  virtual std::vector<Ref<ILevel>> GetLevels(std::int64_t startLevelNumber,
                                             std::int64_t endLevelNumber) const = 0;
  virtual Ref<ILevel> TryGetLevel(std::int64_t levelNumber) const = 0;  // none where it is unknown
  virtual bool HasLevel(std::int64_t levelNumber) const = 0;
  virtual List<Ref<ILevel>> GetLevelsAsReadOnly() const = 0;  // by number
};

}  // namespace Veltro
