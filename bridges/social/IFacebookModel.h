/*
 * Defines what the game can ask of a social network login: state to read, values to bind to and
 * actions that end in promises or events.
 */
#pragma once

#include "bridges/social/FacebookPost.h"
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
  // They carry no arguments, so listeners read the details from the model.
  Event<> LoggingIn, LoginSucceeded, LoginFailed;
  Event<> UpdateSucceeded, UpdateFailed;  // of the user

  virtual bool IsAttemptingLogin() const = 0;
  virtual bool HasLoggedInBefore() const = 0;
  virtual bool IsLoggedIn() const = 0;
  virtual bool IsLogoutSupported() const = 0;
  virtual IBindableProperty<Ref<IFacebookUser>>& User() = 0;  // none while nobody is logged in
  // Can lag behind User, because the picture is downloaded after the user is known.
  virtual IBindableProperty<Ref<Lumen::Texture>>& UserImage() = 0;

  virtual Ref<Promise<>> InitializeFacebook() = 0;
  virtual Ref<Promise<bool>> Login() = 0;  // whether two game accounts became one
  // Gives a promise to wait for, which Logout doesn't.
  virtual Ref<Promise<>> LogoutCurrentUser() = 0;
  virtual void RefreshUser() = 0;
  virtual void Logout() = 0;
  virtual void ShareToWall(const Ref<IFacebookPost>& post) = 0;
};

}  // namespace Veltro
