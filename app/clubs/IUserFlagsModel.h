#pragma once

#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// What the backend remembers of the player's life in clubs.
class IUserFlagsModel : public virtual IModel {
 public:
  virtual bool UserRemovedFromClub() const = 0;
};

}  // namespace Veltro
