/*
 * Plays a whole login within one call: it raises LoggingIn, sets the flags and a fixed user, asks
 * for the picture and raises LoginSucceeded.
 */
#include "bridges/social/FakeFacebookModel.h"

#include "core/log/Log.h"
#include "core/promises/PromiseFactory.h"
#include "games/packages/pictures/DownloadImageModel.h"

namespace Veltro {

void FakeFacebookModel::Initialize() { Log::Warn(this, "Using FakeFacebookModel, Facebook will not work!"); }

Ref<Promise<>> FakeFacebookModel::InitializeFacebook() {
  // Overwrites what Login has set, so after a login this gives false while isLoggedIn_ stays true.
  hasLoggedInBefore_ = SimulateHasExistingToken;
  return PromiseFactory::CreateFulfilledPromise();
}

Ref<Promise<bool>> FakeFacebookModel::Login() {
  LoggingIn.Raise();
  // Comes after LoggingIn, whose listeners therefore still see the state from before the login.
  hasLoggedInBefore_ = isLoggedIn_ = true;
  const auto user = MakeRef<FacebookUser>();
  user->Id = "888888888888";
  user->FirstName = "Ann";
  user->LastName = "Harbour";
  user->Name = *user->FirstName + *user->LastName;
  user->Gender = "male";
  user->ProfileImageUrl = user->LargeProfileImageUrl = profileImageUrl_;
  user_.SetValue(user);
  Get<IDownloadImageModel>()
      ->DownloadImageWithUrl(user->ProfileImageUrl)
      ->Then(this, [this](const Ref<Lumen::Texture>& picture) { userImage_.SetValue(picture); });
  // The user is set by now, but the picture may still be on its way, so listeners can't count on
  // it.
  LoginSucceeded.Raise();
  return PromiseFactory::CreateFulfilledPromise(SimulateAccountMerge);
}

Ref<Promise<>> FakeFacebookModel::LogoutCurrentUser() {
  Logout();
  return PromiseFactory::CreateFulfilledPromise();
}

void FakeFacebookModel::ShareToWall(const Ref<IFacebookPost>& post) {
  Log::Debug(this, "Posting to wall: {0}", post->ToString());
}

}  // namespace Veltro
