#pragma once

#include "bridges/social/IFacebookModel.h"
#include "core/promises/PromiseFactory.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// Nobody is logged in there, and nobody can.
class FacebookModel final : public Model, public virtual IFacebookModel {
 public:
  bool IsAttemptingLogin() const override { return false; }
  bool IsLoggedIn() const override { return false; }
  Ref<Promise<bool>> Login() override {
    return PromiseFactory::CreateFailedPromise<bool>("The network isn't supported");
  }
  void Logout() override {}
  IBindableProperty<Ref<IFacebookUser>>& User() override { return user_; }
  IBindableProperty<Ref<Lumen::Texture>>& UserImage() override { return image_; }

 private:
  MutableBindableProperty<Ref<IFacebookUser>> user_;
  MutableBindableProperty<Ref<Lumen::Texture>> image_;
};

}  // namespace Veltro
