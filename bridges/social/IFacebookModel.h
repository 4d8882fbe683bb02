#pragma once

#include "contracts/accounts/FacebookUser.h"
#include "core/promises/Promise.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/IModelLocator.h"

namespace Lumen {
class Texture;
}

namespace Veltro {

class IFacebookModel : public virtual IModel {
 public:
  virtual bool IsAttemptingLogin() const = 0;
  virtual bool IsLoggedIn() const = 0;
  virtual Ref<Promise<bool>> Login() = 0;  // whether two game accounts became one
  virtual void Logout() = 0;
  virtual IBindableProperty<Ref<IFacebookUser>>& User() = 0;  // none while nobody is logged in
  virtual IBindableProperty<Ref<Lumen::Texture>>& UserImage() = 0;
};

}  // namespace Veltro
