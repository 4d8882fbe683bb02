/*
 * Answers the Facebook interface from an account that is already connected, so login state follows
 * from the stored user alone. Calls that would start or end a login fail their promise or do
 * nothing.
 */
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
  // Knows no earlier logins, so this turns false again once the account is gone.
  bool HasLoggedInBefore() const override { return IsLoggedIn(); }
  bool IsLoggedIn() const override { return static_cast<bool>(user_.Value()); }
  bool IsLogoutSupported() const override { return false; }
  Ref<Promise<>> InitializeFacebook() override { return Refuse(); }
  Ref<Promise<bool>> Login() override { return Refuse<bool>(); }
  Ref<Promise<>> LogoutCurrentUser() override { return Refuse(); }
  void RefreshUser() override {}
  void Logout() override {}
  void ShareToWall(const Ref<IFacebookPost>&) override {}
  IBindableProperty<Ref<IFacebookUser>>& User() override { return user_; }
  IBindableProperty<Ref<Lumen::Texture>>& UserImage() override;

 private:
  // With no type argument this yields Promise<>, with bool Promise<bool>, so one message serves
  // every refusal.
  template <class... T>
  static Ref<Promise<T...>> Refuse() {
    return PromiseFactory::CreateFailedPromise<T...>("Accounts are connected by ISocialSignInModel");
  }
  void OnAccountsUpdated(bool);

  // Null means not logged in. OnAccountsUpdated is its only writer here.
  MutableBindableProperty<Ref<IFacebookUser>> user_;
};

}  // namespace Veltro
