/*
 * Declares the model that offers the current user and picture as bindable values and turns the
 * promises of the service into events.
 */
#pragma once

#include "bridges/social/IFacebookModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class IFacebookService;

// The player's session with the social network. Without one promises fail.
class FacebookModel final : public Model, public virtual IFacebookModel {
 public:
  void Initialize() override { RefreshUser(); }
  // A picture still on its way is dropped too, since its handler needs a current user.
  void Dispose() override { user_.SetValue(nullptr); }

  bool IsAttemptingLogin() const override { return isAttemptingLogin_; }
  // No record of earlier logins is kept; this tells whether the service is signed in now.
  bool HasLoggedInBefore() const override { return IsLoggedIn(); }
  bool IsLoggedIn() const override;
  bool IsLogoutSupported() const override;
  IBindableProperty<Ref<IFacebookUser>>& User() override { return user_; }
  IBindableProperty<Ref<Lumen::Texture>>& UserImage() override { return userImage_; }

  Ref<Promise<>> InitializeFacebook() override;
  Ref<Promise<bool>> Login() override;
  Ref<Promise<>> LogoutCurrentUser() override;
  void RefreshUser() override;
  void Logout() override;
  void ShareToWall(const Ref<IFacebookPost>& post) override;

 private:
  // Defined in the source file, so it can be used only there.
  template <class... T>
  Ref<Promise<T...>> Ask(Ref<Promise<T...>> (IFacebookService::*question)()) const;
  void WhenRefreshed(const Ref<IFacebookUser>& user);
  void WhenNotRefreshed();

  bool isAttemptingLogin_ = false;
  MutableBindableProperty<Ref<IFacebookUser>> user_;
  // Outlives the user: neither a logout nor a failed refresh clears it.
  MutableBindableProperty<Ref<Lumen::Texture>> userImage_;
};

}  // namespace Veltro
