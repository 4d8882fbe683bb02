/*
 * Turns the plug-in's events into promises for login, status and user. Login first asks the
 * plug-in for its status, and asks the player only if the session is refused or missing. Both
 * answers go through Take, which renews token and user and fulfils the promise of Me. Requests
 * under way are shared through status_ and login_; a logout empties both, so a late answer finds
 * no promise and changes neither token nor user.
 */
#include "app/accounts/facebook/FacebookClient.h"

#include "app/accounts/facebook/FacebookExceptionFactory.h"
#include "app/accounts/facebook/Parser.h"
#include "base/Clock.h"
#include "base/Redact.h"
#include "bridges/signin/IFacebookLoginNativeBridge.h"
#include "contracts/accounts/FacebookUser.h"
#include "contracts/configuration/SessionSettings.h"
#include "core/log/Log.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseFactory.h"

namespace Veltro {
namespace {

using Facebook::FacebookError;
using Facebook::Parser;

bool IsEmpty(const Text& text) { return text.value_or("").empty(); }

// A missing promise counts as not pending, so status_ and login_ can be tested before the first
// request.
template <class... T>
bool IsPending(const Ref<Promise<T...>>& promise) {
  return promise && promise->State() == PromiseState::Pending;
}

FacebookLogin::LoginTrackingMode ModeOfPlugin(Facebook::LoginTrackingMode mode) {
  switch (mode) {
    case Facebook::LoginTrackingMode::Enabled:
      return FacebookLogin::LoginTrackingMode::Enabled;
    case Facebook::LoginTrackingMode::Limited:
      return FacebookLogin::LoginTrackingMode::Limited;
  }
  throw ArgumentException("Out of range: loginTrackingMode");
}

std::vector<std::string> PermissionsOf(IFacebookApiConfiguration& config) {
  std::vector<std::string> permissions;
  for (const Text& permission : *config.PermissionsToRequest) {
    // Drops missing entries and the right to publish, and keeps the order: email, publish_actions,
    // user_birthday becomes email, user_birthday.
    if (permission && permission != "publish_actions") permissions.push_back(*permission);
  }
  return permissions;
}

// The fields follow the order of the permissions, and five basic ones close the list: email,
// public_profile gives email, picture, name, id, first_name, last_name. A permission without a
// field of its own adds nothing.
std::vector<std::string> UserFieldsFor(const std::vector<std::string>& permissions) {
  std::vector<std::string> fields;
  for (const std::string& permission : permissions) {
    if (permission == "user_location") fields.push_back("location");
    if (permission == "user_birthday") fields.push_back("birthday");
    if (permission == "email") fields.push_back("email");
  }
  fields.insert(fields.end(), {"picture", "name", "id", "first_name", "last_name"});
  return fields;
}

// Pairs text members with their JSON keys for the loop in ReadUser, so a new top-level text needs
// only a row here.
constexpr std::pair<Text FacebookUser::*, std::string_view> TextsOfUser[] = {
    {&FacebookUser::Id, "id"},
    {&FacebookUser::Name, "name"},
    {&FacebookUser::FirstName, "first_name"},
    {&FacebookUser::LastName, "last_name"},
    {&FacebookUser::Link, "link"},
    {&FacebookUser::Gender, "gender"},
    {&FacebookUser::EMail, "email"},
    {&FacebookUser::Locale, "locale"},
    {&FacebookUser::Bio, "bio"},
    {&FacebookUser::Birthday, "birthday"},
    {&FacebookUser::TrackingMode, "tracking_mode"},
};

}  // namespace

FacebookClient::FacebookClient(Ref<IFacebookLoginNativeBridge> bridge, std::string graphUrl)
    : bridge_(std::move(bridge)), graphUrl_(std::move(graphUrl)) {
  if (!bridge_) return;
  const auto plugin = bridge_->EventNotifier();
  plugin->OnLoginComplete.Add(this, &FacebookClient::OnLoginComplete);
  plugin->OnRequestUserDetailsComplete.Add(this, &FacebookClient::OnRequestUserDetailsComplete);
  plugin->OnAccessTokenChanged.Add(this, &FacebookClient::OnAccessTokenChanged);
  plugin->OnRequestStatusComplete.Add(this, &FacebookClient::OnRequestStatusComplete);
}

void FacebookClient::Initialize(const Ref<IFacebookApiConfiguration>& config,
                                Facebook::LoginTrackingMode loginTrackingMode,
                                bool stayLoggedInOnTrackingModeChange, std::string_view) {
  Log::Debug(this, "Initialising Facebook");
  config_ = config;
  if (!bridge_) return;
  if (bridge_->IsInitialised()) {
    Log::Info(this, "Facebook is initialised");
    return initialized_->Dispatch();
  }
  UnsharingFacebookClient::SetLoginTrackingMode(loginTrackingMode);
  bridge_->Init(ModeOfPlugin(loginTrackingMode), stayLoggedInOnTrackingModeChange);
  // Finally runs on success and failure alike, since being signed out is a normal start. The
  // client thus reports itself ready only after the first status answer, not when Init returns.
  RequestStatus()->Finally(this, [this] { initialized_->Dispatch(); });
}

bool FacebookClient::IsInitialized() const { return bridge_ && bridge_->IsInitialised(); }
bool FacebookClient::IsSignedIn() const { return bridge_ && bridge_->IsLoggedIn(); }

void FacebookClient::SetLoginTrackingMode(Facebook::LoginTrackingMode mode) {
  // Converted first, so that a mode out of range throws before it is stored or sent.
  const auto ofPlugin = ModeOfPlugin(mode);
  UnsharingFacebookClient::SetLoginTrackingMode(mode);
  if (bridge_) bridge_->SetLoginTrackingMode(ofPlugin);
}

std::string FacebookClient::FacebookToken() const {
  // The token ends at the expiry itself: one that expires at 01:00 is still given at 00:59 and
  // reads as "" from 01:00 on.
  return Clock::Current().UtcNow() < tokenExpiry_ ? token_ : "";
}

Ref<Promise<>> FacebookClient::RequestStatus() {
  if (IsPending(status_)) return status_;
  const auto status = MakeRef<Promise<>>();
  // Stored before the plug-in is asked, so that an answer given within the call already finds its
  // promise.
  status_ = status;
  bridge_->RequestStatus();
  return status;
}

Ref<Promise<>> FacebookClient::Login() {
  if (!IsInitialized()) {
    Log::Warn(this, "Facebook is not initialised");
    return PromiseFactory::CreateFailedPromise("Facebook is not initialised");
  }
  const auto login = MakeRef<Promise<>>();
  RequestStatus()
      ->Then(this,
             [this, login] {
               Log::Info(this, "User is already logged in");
               login->Dispatch();
               OnSessionReset();
             })
      ->Fail(this, [this, login](const Failure& why) {
        Log::Debug(this, "Exception: {0}", why);
        // Only an OAuth error or a missing sign-in leads to asking the player. Other failures end
        // the call, among them the "Logged out" of an abort, so a logout can't set off a new
        // login.
        const auto refused = dynamic_pointer_cast<const FacebookException>(why);
        if (!refused || !(refused->IsOAuthException || refused->IsUserNotSignedInError)) {
          return login->ReportFail(why);
        }
        Log::Info(this, "Fail to refresh token. Attempting to login");
        // Clears the old session before asking. When two logins wait on one status, the first
        // handler logs out and asks; if the second logged out too, it would abort that request, so
        // it only joins it.
        if (!IsPending(login_)) Logout();  // else another caller has got here first
        Follow(RequestLogin(), login);
      });
  return login;
}

Ref<Promise<>> FacebookClient::RequestLogin() {
  if (IsPending(login_)) {
    Log::Info(this, "Login in progress");
    return login_;
  }
  const auto login = MakeRef<Promise<>>();
  login_ = login;
  login->Fail(this, [this](const Failure& why) { Log::Warn(this, "{0}", why); });
  if (!config_) {
    login->ReportFail(MakeFailure<Exception>("Login failed as configuration is null"));
    return login;
  }
  // Hangs on the shared promise, so three callers of one login bring one session reset.
  login->Then(this, [this] {
    Log::Info(this, "Login success");
    OnSessionReset();
  });
  const auto permissions = PermissionsOf(*config_);
  bridge_->LoginWithUserFields(permissions, UserFieldsFor(permissions));
  return login;
}

void FacebookClient::Logout() {
  if (!IsInitialized()) return;
  bridge_->LogOut();
  token_.clear();
  user_ = nullptr;
  // A fulfilled promise would go on giving the old user, so a new one takes its place. A pending
  // one stays, or those who wait on it would miss the next user.
  if (!IsPending(me_)) me_ = MakeRef<Promise<Ref<IFacebookUser>>>();
  // Both fields are emptied before either promise is aborted, so a request that a failure handler
  // starts meanwhile isn't caught by this loop.
  for (const auto& request : {std::exchange(status_, nullptr), std::exchange(login_, nullptr)}) {
    if (IsPending(request)) request->Abort("Logged out");
  }
}

// The result holds the player's token, so the log gets the error alone.
void FacebookClient::OnLoginComplete(const Text& result, const Text& error) {
  Log::Debug(this, "OnLoginComplete error: {0}", error);
  OnFacebookAction("log_in_with_read_permissions", result, error);
  // The copy is still needed once login_ is reset below. After a logout it is null, and the answer
  // is dropped before it can set a token.
  const auto login = login_;
  if (!login) return;
  const auto why = Take(result, error);
  if (!why) return login->Dispatch();
  Log::Debug(this, "Login fail with exception: {0}", *why);
  if (why->IsOAuthException) {
    login_ = nullptr;  // its caller hears of this error, not of the logout
    Logout();
  }
  login->ReportFail(why);
}

void FacebookClient::OnRequestStatusComplete(const Text& result, const Text& error) {
  Log::Debug(this, "OnRequestStatusComplete error: {0}", IsEmpty(error) ? "empty" : error);
  // The copy keeps the promise alive: ReportFail runs the handler in Login, whose Logout empties
  // status_ in the middle of the call.
  const auto status = status_;
  if (!status) return;
  const auto why = Take(result, error);
  why ? status->ReportFail(why) : status->Dispatch();
}

void FacebookClient::OnRequestUserDetailsComplete(const Text& result, const Text& error) {
  Log::Debug(this, "OnRequestUserDetailsComplete result: {0}, error: {1}", result, error);
}

void FacebookClient::OnAccessTokenChanged(const Text&, const Text& newToken) {
  Log::Debug(this, "OnAccessTokenChanged");
  OnFacebookAction("refresh_current_access_token", newToken, {});
  // Goes first, so an empty, broken or incomplete new token leaves none at all.
  token_.clear();
  if (IsEmpty(newToken)) return;
  try {
    UpdateToken(*KeptJson::Parse(*newToken));
  } catch (const JsonException& exception) {
    Log::Debug(this, "{0}", exception.what());
  }
}

Ref<const FacebookException> FacebookClient::Take(const Text& result, const Text& error) {
  const auto unknown = [](const char* why) {
    return MakeRef<const FacebookException>(FacebookError::Unknown, why);
  };
  if (!IsEmpty(error)) return FacebookExceptionFactory::Create(*error);
  if (IsEmpty(result)) return unknown("Empty result received");
  // Cleared before parsing, so that a result without a usable accessToken doesn't leave the former
  // token in force.
  token_.clear();
  try {
    UpdateFrom(*KeptJson::Parse(*result));
    return nullptr;
  } catch (const JsonException& exception) {
    Log::Debug(this, "{0}", exception.what());
    return unknown(exception.what());
  }
}

void FacebookClient::UpdateFrom(const JsonValue& result) {
  user_ = ReadUser(result);
  if (const auto token = result.Find("accessToken")) {
    UpdateToken(*token);
  } else {
    Log::Debug(this, "AccessToken doesn't exist");
  }
  // Comes last, when the token is in place for whoever waits on Me. Until a logout renews me_, a
  // second user doesn't replace the first one there, while user_ holds the latest.
  me_->Dispatch(user_);
}

void FacebookClient::UpdateToken(const JsonValue& json) {
  // Both keys are needed. The callers have cleared token_ beforehand, so leaving here means having
  // no token.
  if (!json.Has("token") || !json.Has("expires")) return;
  token_ = Parser::ValueAtPath<std::string>(json, {"token"});
  KeepSecret(token_);
  const auto expires = Parser::ValueAtPath<std::string>(json, {"expires"});
  if (const auto date = DateTime::Parse(expires)) {
    tokenExpiry_ = *date;
  } else {
    Log::Warn(this, "Token's expiration date is invalid. Setting to DateTime.MaxValue. {0}", expires);
    // An unreadable date such as "soon" doesn't cost the player the token, which then counts until
    // it is replaced or cleared.
    tokenExpiry_ = DateTime::FromTicks(INT64_MAX);
  }
}

Ref<IFacebookUser> FacebookClient::ReadUser(const JsonValue& json) const {
  Log::Debug(this, "Read Me response");
  const auto user = MakeRef<FacebookUser>();
  const auto textAt = [&](std::initializer_list<std::string_view> path) {
    return Parser::ValueAtPath<std::string>(json, path);
  };
  try {
    for (const auto& [field, key] : TextsOfUser) (*user).*field = textAt({key});
    if (IsEmpty(user->FirstName)) user->FirstName = user->Name;
    user->ProfileImageUrl = textAt({"picture", "data", "url"});
    // Needs the id, which the loop above has read. For "f1" the address ends in
    // "f1/picture?type=large".
    if (IsEmpty(user->ProfileImageUrl)) user->ProfileImageUrl = PictureOf(*user->Id);
    user->LargeProfileImageUrl = textAt({"large_picture", "data", "url"});
    user->Location = MakeRef<IFacebookLocation>(
        FacebookLocation{textAt({"location", "id"}), textAt({"location", "name"})});
    user->TimeZone = Parser::ValueAtPath<float>(json, {"timezone"});
    Log::Debug(this, "Read Me response - ok");
  } catch (const JsonException& exception) {  // what was read before it stays
    Log::Debug(this, "{0}", exception.what());
  }
  return user;
}

// The id is escaped so that it stays one part of the path: "../f2?" becomes "..%2Ff2%3F". No slash
// is added before it, so graphUrl_ must end with one.
std::string FacebookClient::PictureOf(std::string_view userId) const {
  return graphUrl_ + EscapeUrl(userId) + "/picture?type=large";
}

Text FacebookClient::GetProfileImageUrl() const { return user_ ? user_->ProfileImageUrl : Text(); }

std::string FacebookClient::GetProfileImageUrl(std::string_view userId) const {
  // The picture that came with the user serves only that user's id; for another id, or with nobody
  // known, the address is built without a request.
  const bool isKnown = user_ && user_->Id == userId && !IsEmpty(user_->ProfileImageUrl);
  return isKnown ? *user_->ProfileImageUrl : PictureOf(userId);
}

void FacebookClient::OnFacebookUserData(const Ref<IFacebookUser>& user) {
  if (user) FacebookUserData.Raise(user);
}

void FacebookClient::OnFacebookAction(const std::string& name, const Text& result, const Text& error) {
  IsEmpty(result) ? FacebookAction.Raise(name, {}, {}) : FacebookAction.Raise(name, result, error);
}

}  // namespace Veltro
