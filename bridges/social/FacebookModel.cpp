/*
 * Keeps the player's user and picture in step with the social network service, which is looked up
 * afresh for each call. A refresh sets the user, asks for the picture if its address is new and
 * raises UpdateSucceeded without waiting for the download. A failure or a null user clears the
 * user and raises UpdateFailed. Login starts a refresh of its own and reports its end through
 * separate events.
 */
#include "bridges/social/FacebookModel.h"

#include "bridges/analytics/IAnalyticsModel.h"
#include "bridges/social/IFacebookService.h"
#include "core/promises/PromiseFactory.h"
#include "games/packages/pictures/DownloadImageModel.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

template <class... T>
Ref<Promise<T...>> FacebookModel::Ask(Ref<Promise<T...>> (IFacebookService::*question)()) const {
  // Without a service the promise has already failed, so callers can chain handlers without a null
  // check.
  const auto service = VeltroContext()->Facebook();
  return service ? ((*service).*question)()
                 : PromiseFactory::CreateFailedPromise<T...>("There is no social network");
}

bool FacebookModel::IsLoggedIn() const {
  const auto service = VeltroContext()->Facebook();
  return service && service->IsSignedIn();
}
bool FacebookModel::IsLogoutSupported() const {
  const auto service = VeltroContext()->Facebook();
  return service && service->IsFacebookLogoutSupported();
}

Ref<Promise<>> FacebookModel::InitializeFacebook() { return Ask(&IFacebookService::Initialized); }

Ref<Promise<bool>> FacebookModel::Login() {
  RefreshUser();
  LoggingIn.Raise();
  // Set before the service is asked: a promise that has already failed runs Finally at once, and a
  // later assignment would leave the flag true for good.
  isAttemptingLogin_ = true;
  const auto login = Ask(&IFacebookService::Login);
  // The value isn't looked at: false only says that no game accounts were merged, so it is still a
  // success.
  login->Then(this, [this](bool) { LoginSucceeded.Raise(); })
      ->Fail(this, [this](const Failure&) { LoginFailed.Raise(); })
      ->Finally(this, [this] { isAttemptingLogin_ = false; });
  return login;
}

Ref<Promise<>> FacebookModel::LogoutCurrentUser() { return Ask(&IFacebookService::LogoutCurrentUser); }

void FacebookModel::Logout() {
  if (const auto service = VeltroContext()->Facebook()) service->Logout();
  user_.SetValue(nullptr);
}

void FacebookModel::RefreshUser() {
  Ask(&IFacebookService::Me)->Then(this, &FacebookModel::WhenRefreshed)->Fail(this, [this](const Failure&) {
    WhenNotRefreshed();
  });
}

void FacebookModel::WhenRefreshed(const Ref<IFacebookUser>& user) {
  if (!user) return WhenNotRefreshed();
  // Read before SetValue, or the new user would be compared with itself and no picture would be
  // asked for.
  const auto before = user_.Value();
  user_.SetValue(user);
  if (!before || before->ProfileImageUrl != user->ProfileImageUrl) {
    Get<IDownloadImageModel>()
        ->DownloadImageWithUrl(user->ProfileImageUrl)
        ->Then(this, [this, user](const Ref<Lumen::Texture>& picture) {
          // The user may have changed during the download. If a.png arrives while the current user
          // has b.png, it is dropped; a mere change of name lets it through.
          const auto now = user_.Value();
          if (picture && now && now->ProfileImageUrl == user->ProfileImageUrl) userImage_.SetValue(picture);
        });
  }
  UpdateSucceeded.Raise();
}

void FacebookModel::WhenNotRefreshed() {
  user_.SetValue(nullptr);
  UpdateFailed.Raise();
}

void FacebookModel::ShareToWall(const Ref<IFacebookPost>& post) {
  const auto service = VeltroContext()->Facebook();
  if (!service) return;
  // Only a fulfilled promise is logged, so a cancelled dialog leaves no trace in the analytics.
  service->ShowFacebookShareDialog(post->ClickUrl, post->Title, post->Description, post->ImageUrl)
      ->Then(this, [this, post](const std::string&) {
        Get<Framework::Analytics::IAnalyticsModel>()->LogFacebookShare(post->EventType.value_or(""));
      });
}

}  // namespace Veltro
