#pragma once

#include "contracts/player/UserFlags.h"
#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// What the backend remembers of the player's life in clubs.
class IUserFlagsModel : public virtual IModel {
 public:
  virtual Ref<UserFlagsApi::IUserFlags> UserFlags() const = 0;  // as last read; none before that
  virtual bool UserParticipatedInClubs() const = 0;
  virtual bool UserRemovedFromClub() const = 0;  // and hasn't been told yet
  virtual Ref<Promise<>> InitialiseUserFlags() = 0;
  virtual Ref<Promise<>> SetUserParticipatedInClubs(bool participated) = 0;
  virtual Ref<Promise<>> SetUserRemovedFromClub(bool removed) = 0;
};

}  // namespace Veltro
