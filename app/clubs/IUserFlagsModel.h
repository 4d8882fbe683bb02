#pragma once

#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// What the backend remembers of the player's life in clubs.
class IUserFlagsModel : public virtual IModel {
 public:
  virtual Ref<Promise<>> InitialiseUserFlags() = 0;

  virtual bool UserParticipatedInClubs() const = 0;
  virtual bool UserRemovedFromClub() const = 0;  // and hasn't been told yet
  virtual Ref<Promise<>> SetUserRemovedFromClub(bool removed) = 0;
};

}  // namespace Veltro
