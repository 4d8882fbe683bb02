#pragma once

#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

class IFacebookModel : public virtual IModel {
 public:
  virtual bool IsAttemptingLogin() const = 0;
  virtual bool IsLoggedIn() const = 0;
  virtual Ref<Promise<bool>> Login() = 0;  // whether two game accounts became one
  virtual void Logout() = 0;
};

}  // namespace Veltro
