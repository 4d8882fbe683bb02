/*
 * Turns the outcomes of sign-in, account migration and Facebook login into triggers, error popups
 * or a restart of the app. The presenters keep little state and ask the models each time; requests
 * answer through promises, whose listeners are mostly tied to the presenter. Listeners that must
 * work after the screen has gone capture no presenter. During a social sign-in the presenter holds
 * back restarts, so that the answer reaches its listeners before the app starts anew. A conflict
 * leads to the presenter that offers two accounts, and migrating to one of them restarts the app
 * as well.
 */
#include "app/accounts/signin/SignInPresenters.h"

#include "app/accounts/signin/SocialSignInAnalyticsModel.h"
#include "app/accounts/signin/SocialSignInError.h"
#include "app/economy/IBonusModel.h"
#include "app/economy/IProfileModel.h"
#include "app/economy/IUserAvatarModel.h"
#include "app/economy/IUserModel.h"
#include "backend/api/EbrixException.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "bridges/signin/SocialAccountError.h"
#include "bridges/social/FacebookException.h"
#include "bridges/social/IFacebookModel.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "core/log/Log.h"
#include "framework/app/IApplicationConfigurationModel.h"
#include "framework/app/IApplicationModel.h"
#include "framework/errors/AccountStatusException.h"
#include "games/locale/ILocaleModel.h"
#include "lumen/device/App.h"
#include "lumen/scene/World.h"
#include "platform/device/facts/LanguageUtil.h"

namespace Veltro {

// Each entry names the class, its base and the triggers that the class itself declares. Inherited
// triggers aren't repeated: the settings presenter lists none although it has Conflicted.
// SignInCancelled is missing because it is an Event and not a Trigger.
DESCRIBE(SocialSignInPresenter, (PresenterBehaviour), (Conflicted))
DESCRIBE(LandingSocialSignInPresenter, (SocialSignInPresenter), (Proceed))
DESCRIBE(SettingsSocialSignInPresenter, (SocialSignInPresenter), ())
DESCRIBE(SignedInCheckPresenter, (PresenterBehaviour), (SignedIn, NotSignedIn))
DESCRIBE(AccountConflictPresenter, (PresenterBehaviour), ())
DESCRIBE(FacebookPresenter, (PresenterBehaviour), ())
DESCRIBE(FacebookSignInPresenter, (FacebookPresenter), (Cancelled, UserBlocked))
DESCRIBE(SocialLoginPresenter, (FacebookPresenter), (UserBlocked, CompletedAndSignedIn, Completed))

namespace {

// A missing bonus and a bonus whose DisplayAmount is 0 give the same result, so a caller can't
// tell them apart.
template <class TBonus>
std::int64_t DisplayAmountOf(IBonusModel& bonuses) {
  const auto bonus = bonuses.TryGetBonus<TBonus>();
  return bonus ? bonus->DisplayAmount : 0;
}

using SignInListener = Listener<Ref<SocialSignIn::ISignInResponse>>;

// Whoever signs in may be somebody else then, whether the screen is still there or not. Whoever has left it
// and pressed again awaits the same answer, so this is one listener for all.
const SignInListener& StartAnew() {
  // Built on the first call and shared from then on. It captures nothing and looks for the models
  // when the answer comes, so it depends on no presenter and does nothing once the locator has
  // gone.
  static const SignInListener startAnew([](const Ref<SocialSignIn::ISignInResponse>& response) {
    const auto models = Lumen::World::Find<IModelLocator>();
    // A conflicted answer must not restart the app, because the player still has to choose an
    // account.
    if (models && !response->IsConflicted) models->Get<IApplicationModel>()->RestartApplication();
  });
  return startAnew;
}

}  // namespace

bool SocialSignInPresenter::IsSocialAccountSupported(AccountType type) {
  return Get<ISocialSignInModel>()->IsAccountSupported(type);
}
bool SocialSignInPresenter::IsSocialAccountConnected(AccountType type) {
  return Get<ISocialSignInModel>()->IsConnected(type);
}
void SocialSignInPresenter::Translate(Lumen::Image& image, bool embedded) {
  Get<Norvik::ILocaleModel>()->Translate(image, embedded);
}

// Throws for Unknown and returns silently for a type that is already connected; in both cases
// neither the flag nor the hold has been touched yet. Otherwise the answer goes first to
// StartAnew, then to the Conflicted trigger or OnSignInFailed, and at the end to EndHold.
void SocialSignInPresenter::SocialSignIn(AccountType type) {
  if (type == AccountType::Unknown) {
    throw ArgumentException(Format("Sign In Account Type {0} is unsupported", type));
  }
  if (IsSocialAccountConnected(type)) return;
  target_ = type;
  // Set before the request starts, since the landing presenter reads it to ignore list updates
  // while a sign-in is under way.
  isProcessOngoing_.Set(true);

  // The hold has to be taken before SignIn: StartAnew is the first listener and asks for the
  // restart while later ones still wait for their turn.
  Get<IApplicationModel>()->DisableRestart();  // until everybody has heard of the answer
  holdsRestart_ = true;
  Get<ISocialSignInModel>()
      ->SignIn(type)
      ->Then(StartAnew())
      ->Then(this,
             [this](const Ref<SocialSignIn::ISignInResponse>& response) {
               // The type goes along with the trigger and matches the payload that
               // AccountConflictPresenter takes.
               if (response->IsConflicted) Conflicted.Fire(target_);
             })
      ->Fail(this, &SocialSignInPresenter::OnSignInFailed)
      ->Finally(this, &SocialSignInPresenter::EndHold);
  Get<ISocialSignInAnalyticsModel>()->LogSocialConnectClicked(type);
}

// The hold may be another's by then, such as a purchase's: it is ended once.
void SocialSignInPresenter::EndHold() {
  // Both leaving the state and the end of the promise come here. The first one clears the flag and
  // releases the hold; the second finds false and leaves the application model alone.
  if (std::exchange(holdsRestart_, false)) Get<IApplicationModel>()->EnableRestart(false);
}

// Sorts failures into three kinds. A cancelled sign-in ends the process at once without a popup,
// another native error is logged and reported to analytics, and anything else is just logged. The
// last two then show the same error.
void SocialSignInPresenter::OnSignInFailed(const Failure& exception) {
  const auto analytics = Get<ISocialSignInAnalyticsModel>();
  // Null for failures that don't come from the native plug-in, so native must be checked before
  // its Type is read.
  const auto native = dynamic_pointer_cast<ISocialAccountNativeError>(exception);
  if (native && native->Type == NativeErrorType::Cancelled) {
    Log::Info(this, "Sign In to {0} was cancelled.", target_);
    analytics->LogSocialConnectCancelled(target_);
    return EndProcess();
  }
  if (native) {
    Log::Info(this, "Sign In to {0} failed with error: {1}.", target_, native->Type);
    analytics->LogSocialConnectFailed(target_, native);
  } else {
    Log::Warn(this, "Sign In failed with exception: {0}", exception->what());
  }
  // EndProcess is handed over as the callback of the error, so IsProcessing stays true until the
  // error calls it.
  ThrowError(SocialSignInError::SocialSignInFailed, {this, &SocialSignInPresenter::EndProcess});
}

void LandingSocialSignInPresenter::Initialize() {
  Get<ISocialSignInModel>()->OnConnectedAccountsUpdated.Add(this,
                                                            &LandingSocialSignInPresenter::OnAccountsUpdated);
}

// The start hasn't waited for a late list: the player is no guest after all.
void LandingSocialSignInPresenter::OnAccountsUpdated(bool) {
  // The argument is ignored and the model is asked instead, because an update may also leave the
  // player without accounts. While a sign-in runs, its own answer decides what happens next.
  if (!IsProcessing().Value() && Get<ISocialSignInModel>()->IsAnyAccountConnected()) Proceed.Fire();
}

std::int64_t LandingSocialSignInPresenter::SocialConnectBonus() {
  return DisplayAmountOf<ISocialConnectBonus>(*Get<IBonusModel>());
}

// Ends the process before firing, so that whatever Proceed sets off no longer finds a sign-in
// marked as running.
void LandingSocialSignInPresenter::GuestSignIn() {
  EndProcess();
  Proceed.Fire();
}

// Picks the name to show. Without connected accounts it is the profile's name, or none if there is
// no profile either. Otherwise Facebook's name wins, and without Facebook the last account's:
// Apple, Facebook, Google gives Facebook's, while Apple, Google gives Google's.
void SettingsSocialSignInPresenter::Initialize() {
  const auto accounts = Get<ISocialSignInModel>()->ConnectedAccounts();
  isAnyAccountConnected_ = accounts && !accounts->empty();
  if (!isAnyAccountConnected_) {
    const auto profile = Get<IProfileModel>()->ProfileInfo();
    userName_ = profile ? profile->Name : Text();
    return;
  }
  for (const auto& account : *accounts) {
    userName_ = account->Name;
    // Stops here so that accounts later in the list can't overwrite Facebook's name.
    if (account->AccountType == AccountType::Facebook) break;
  }
}

Text SettingsSocialSignInPresenter::PlatformAccountId() { return Get<IUserModel>()->PlatformAccountId(); }
std::string SettingsSocialSignInPresenter::Version() { return Lumen::App::About().Version; }
std::string SettingsSocialSignInPresenter::Environment() {
  return ToText(Get<IApplicationConfigurationModel>()->Environment());
}
IBindableProperty<Ref<Lumen::Texture>>& SettingsSocialSignInPresenter::UserAvatar() {
  return Get<IUserAvatarModel>()->UserAvatar();
}

// Waits for the list before asking about accounts, since an earlier question could take a player
// with accounts for a guest. One of the two triggers fires when the list has come.
void SignedInCheckPresenter::OnStartState() {
  const auto accounts = Get<ISocialSignInModel>();
  accounts->Listed()->Then(
      this, [this, accounts] { (accounts->IsAnyAccountConnected() ? SignedIn : NotSignedIn).Fire(); });
}

// The front of the list becomes the current account and the back the other one, so the order of
// AccountsToMigrate matters. With no list or an empty one both stay null.
void AccountConflictPresenter::Initialize() {
  const auto accounts = Get<ISocialSignInModel>()->AccountsToMigrate();
  if (!accounts || accounts->empty()) return;
  currentAccount_ = accounts->front();
  otherAccount_ = accounts->back();
}

std::string AccountConflictPresenter::LanguageCode() {
  return LanguageUtil::GetIETFLangCode(Get<Norvik::ILocaleModel>()->Language());
}

// The success listener captures the application model instead of this, which lets it work without
// the popup. The failure listener is tied to this, as it needs target_ and shows the error.
void AccountConflictPresenter::SelectAccount(const Ref<SocialSignIn::IMigratedAccount>& account) {
  Get<ISocialSignInModel>()
      ->Migrate(account)
      ->Then([application = Get<IApplicationModel>()](std::int64_t) {  // also when the popup has gone
        if (application) application->RestartApplication();
      })
      ->Fail(this, [this](const Failure& exception) {
        Log::Warn(this, "Account Migration Failed for {0} with exception: {1}", target_, exception->what());
        Get<ISocialSignInAnalyticsModel>()->LogSocialMigrationFailed(target_);
        ThrowErrorAndRestart(SocialSignInError::SocialSignInMigrationFailed);
      });
}

// The bool of the answer is ignored; OnFacebookSignInComplete asks the model whether somebody is
// logged in.
void FacebookPresenter::LoginToFacebook() {
  Get<Framework::Analytics::IAnalyticsModel>()->LogFBConnectClicked();
  Get<IFacebookModel>()
      ->Login()
      ->Then(this, [this](bool) { OnFacebookSignInComplete(); })
      ->Fail(this, &FacebookPresenter::OnFacebookSignInFailed);
}

void FacebookPresenter::OnFacebookSignInComplete() {
  // A login can end well and still leave nobody logged in. Then there is nothing to restart for,
  // and the subclass decides through OnCompleted.
  if (Get<IFacebookModel>()->IsLoggedIn()) {
    Get<IApplicationModel>()->RestartApplication();
  } else {
    OnCompleted();
  }
}

// Chooses between the subclass's hooks and an error. A blocked user and a cancelled login go
// straight to their hooks. Known Facebook and backend errors are shown first and then count as
// cancelled, through the callback. Anything else shows an error and restarts, without calling a
// hook.
void FacebookPresenter::OnFacebookSignInFailed(const Failure& exception) {
  using Facebook::FacebookError;
  // Comes first for all failures, because Facebook itself may have let the player in before a
  // later step failed, for example when the backend refused to merge.
  Get<IFacebookModel>()->Logout();
  const Listener<> cancel(this, &FacebookPresenter::OnLoginCancelled);
  if (const auto blocked = dynamic_pointer_cast<const AccountStatusException>(exception)) {
    OnUserBlocked(blocked->AccountStatus());
  } else if (const auto facebook = dynamic_pointer_cast<const FacebookException>(exception)) {
    if (facebook->Error == FacebookError::UserCanceled) return OnLoginCancelled();
    // Two errors have texts of their own; the remaining ones share FacebookLogin.
    ThrowError(facebook->Error == FacebookError::OAuthError        ? Error::FacebookAppDeauthorized
               : facebook->Error == FacebookError::PasswordChanged ? Error::FacebookPasswordChanged
                                                                   : Error::FacebookLogin,
               cancel);
  } else if (dynamic_pointer_cast<const EbrixException>(exception)) {
    ThrowError(Error::FacebookMerge, cancel);
  } else {
    ThrowErrorAndRestart(Error::FacebookLogin);
  }
}

std::int64_t SocialLoginPresenter::FacebookConnectBonusDisplayAmount() {
  return DisplayAmountOf<IFacebookConnectBonus>(*Get<IBonusModel>());
}

}  // namespace Veltro
