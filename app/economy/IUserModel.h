#pragma once

#include "contracts/player/Player.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

class IUserModel : public virtual IModel {
 public:
  virtual IBindableProperty<Ref<IPlayerExperience>>& UserExperience() = 0;  // none before the first player
  virtual Text PlatformAccountId() const = 0;
  virtual void ResetUser() = 0;  // has the backend deactivate the account; nobody waits for its answer
};

}  // namespace Veltro
