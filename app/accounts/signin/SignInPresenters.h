/*
 * Declares the presenters behind the sign-in, settings, account conflict and Facebook login
 * screens. Two families share their work through a base class: the social presenters inherit the
 * whole sign-in with its processing flag and restart hold, and the Facebook ones inherit the login
 * and fill in hooks for its outcome. Triggers carry the result out to the state machine.
 * Presenters with an Initialize depend on it, as it reads their values or subscribes to updates.
 */
#pragma once

#include "app/accounts/signin/ISocialSignInModel.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Lumen {
class Image;
class Texture;
}  // namespace Lumen

namespace Veltro {

struct AccountStatus;
using IAccountStatus = const AccountStatus;

// Connects accounts. The app starts anew afterwards, or the player chooses between two game accounts.
class SocialSignInPresenter : public PresenterBehaviour {
 public:
  Trigger<AccountType> Conflicted;

  // Leaving the state releases the hold even if the sign-in has not been answered, or restarts
  // would stay disabled until it was.
  void OnExitState() override { EndHold(); }

  IBindableProperty<bool>& IsProcessing() { return isProcessOngoing_; }

  bool IsSocialAccountSupported(AccountType type);
  bool IsSocialAccountConnected(AccountType type);
  void SocialSignIn(AccountType type);
  void Translate(Lumen::Image& image, bool embedded);

 protected:
  // For the subclasses too: continuing as a guest ends the process without any answer.
  void EndProcess() { isProcessOngoing_.Set(false); }

 private:
  void OnSignInFailed(const Failure& exception);
  void EndHold();

  // The type asked for last. The listeners read it when the answer arrives, for logs, analytics
  // and the Conflicted trigger.
  AccountType target_{};
  MutableBindableProperty<bool> isProcessOngoing_;
  // True while this presenter has disabled restarts and not yet enabled them again. EndHold must
  // check it so as not to release somebody else's hold.
  bool holdsRestart_ = false;
};

// Goes on with Proceed either when the player chooses to be a guest or when an update of the list
// shows a connected account.
class LandingSocialSignInPresenter final : public SocialSignInPresenter {
 public:
  Trigger<> Proceed;

  void Initialize() override;

  std::int64_t SocialConnectBonus();  // 0 where there is none
  void GuestSignIn();

 private:
  void OnAccountsUpdated(bool);
};

// The name and the flag are read once in Initialize and don't follow later changes of the
// accounts. The remaining values are fetched from the models on each call.
class SettingsSocialSignInPresenter final : public SocialSignInPresenter {
 public:
  void Initialize() override;

  const Text& UserName() const { return userName_; }
  bool IsAnyAccountConnected() const { return isAnyAccountConnected_; }

  Text PlatformAccountId();
  std::string Version();
  std::string Environment();
  IBindableProperty<Ref<Lumen::Texture>>& UserAvatar();

 private:
  Text userName_;
  bool isAnyAccountConnected_ = false;
};

// Leads guests to the screen where they can connect an account.
class SignedInCheckPresenter final : public PresenterBehaviour, public IStateComponentWithStartState {
 public:
  // The list of accounts decides which of the two fires, after it has arrived.
  Trigger<> SignedIn, NotSignedIn;

  void OnStartState() override;
};

// Lets the player choose the game account that she keeps.
class AccountConflictPresenter final : public PresenterBehaviour,
                                       public IStateComponentWithPayload<AccountType> {
 public:
  // Must come before an account is selected, because a failed migration is logged under this type.
  void SetPayload(const AccountType& type) override { target_ = type; }
  void Initialize() override;

  std::string LanguageCode();  // the player's
  // Null when there was nothing to migrate, so check before use; the same goes for OtherAccount.
  const Ref<SocialSignIn::IMigratedAccount>& CurrentAccount() const { return currentAccount_; }
  const Ref<SocialSignIn::IMigratedAccount>& OtherAccount() const { return otherAccount_; }
  void SelectAccount(const Ref<SocialSignIn::IMigratedAccount>& account);

 private:
  AccountType target_{};
  Ref<SocialSignIn::IMigratedAccount> currentAccount_, otherAccount_;
};

// Logs in to Facebook. What follows is the subclass's.
class FacebookPresenter : public PresenterBehaviour {
 public:
  void LoginToFacebook();

 protected:
  // Called directly when the player cancels, and for shown errors only once the error runs its
  // callback.
  virtual void OnLoginCancelled() = 0;
  virtual void OnUserBlocked(const Ref<IAccountStatus>& status) = 0;
  // Called when the login succeeded but nobody is logged in. With somebody logged in the app
  // restarts instead.
  virtual void OnCompleted() = 0;

 private:
  void OnFacebookSignInComplete();
  void OnFacebookSignInFailed(const Failure& exception);
};

// Knows two ways out: a login that ends with nobody logged in counts as cancelled here.
class FacebookSignInPresenter final : public FacebookPresenter {
 public:
  Trigger<> Cancelled;
  Trigger<Ref<IAccountStatus>> UserBlocked;

 protected:
  void OnLoginCancelled() override { Cancelled.Fire(); }
  void OnUserBlocked(const Ref<IAccountStatus>& status) override { UserBlocked.Fire(status); }
  void OnCompleted() override { Cancelled.Fire(); }
};

// Unlike FacebookSignInPresenter, it tells a finished login from a cancelled one. Cancelling
// raises an event and fires no trigger, so it doesn't by itself lead out of the state.
class SocialLoginPresenter final : public FacebookPresenter {
 public:
  Trigger<Ref<IAccountStatus>> UserBlocked;
  Trigger<> CompletedAndSignedIn, Completed;
  Event<> SignInCancelled;

  void TriggerCompleted() { Completed.Fire(); }
  std::int64_t FacebookConnectBonusDisplayAmount();  // 0 where there is none

 protected:
  void OnLoginCancelled() override { SignInCancelled.Raise(); }
  void OnUserBlocked(const Ref<IAccountStatus>& status) override { UserBlocked.Fire(status); }
  void OnCompleted() override { Completed.Fire(); }
};

}  // namespace Veltro
