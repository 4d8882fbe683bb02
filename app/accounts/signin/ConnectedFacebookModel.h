#pragma once

#include "bridges/social/IFacebookModel.h"
#include "core/promises/PromiseFactory.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// The Facebook account that the player has connected. It is connected and cut off elsewhere.
class ConnectedFacebookModel final : public Model, public virtual IFacebookModel {
 public:
  void Initialize() override;

  bool IsAttemptingLogin() const override { return false; }
  bool IsLoggedIn() const override { return static_cast<bool>(user_.Value()); }
  Ref<Promise<bool>> Login() override {
    return PromiseFactory::CreateFailedPromise<bool>("Accounts are connected by ISocialSignInModel");
  }
  void Logout() override {}
  IBindableProperty<Ref<IFacebookUser>>& User() override { return user_; }
  IBindableProperty<Ref<Lumen::Texture>>& UserImage() override;

 private:
  void OnAccountsUpdated(bool);

  MutableBindableProperty<Ref<IFacebookUser>> user_;
};

}  // namespace Veltro
