/*
 * Presents connected accounts to the rest of the app as plain getters, promises and an event, and
 * hides the two services behind them. Initialize subscribes to the session and the user; a session
 * start then creates service_ from the two factories, and the signing methods fail until that has
 * happened. Getters return what the last answer left in the members and send no request
 * themselves.
 */
#pragma once

#include "app/accounts/signin/ISocialSignInModel.h"
#include "app/accounts/signin/SocialAccountServiceFactory.h"
#include "app/accounts/signin/SocialSignInService.h"
#include "framework/mvp/Model.h"

namespace Veltro {

struct AbTest;
struct InitData;

// The experiment with Facebook's limited login.
class FacebookLimitedLoginAbTest {
 public:
  bool StayLoggedInOnTrackingModeChange() const { return stayLoggedInOnTrackingModeChange_; }
  void ParseAbTest(const List<Ref<const AbTest>>& tests);

 private:
  bool stayLoggedInOnTrackingModeChange_ = false;
};

// Its services are made when the first session starts. Until then no account is supported.
class SocialSignInModel final : public Model, public virtual ISocialSignInModel {
 public:
  // The defaults make the real services; a test passes factories of its own instead.
  explicit SocialSignInModel(
      Ref<ISocialAccountServiceFactory> accountServices = MakeRef<Services::SocialAccountServiceFactory>(),
      Ref<ISocialSignInServiceFactory> signInServices = MakeRef<SocialSignInServiceFactory>())
      : accountServices_(std::move(accountServices)), signInServices_(std::move(signInServices)) {}

  void Initialize() override;

  // Fulfilled when a session's first list has come or failed, or after three seconds. A later
  // session may bring a new promise, so ask again instead of keeping one.
  Ref<Promise<>> Listed() const override { return listed_; }
  bool IsAnyAccountConnected() const override { return isAnyAccountConnected_; }
  List<AccountType> UnconnectedAccounts() const override;
  List<Ref<SocialSignIn::ISocialAccount>> ConnectedAccounts() const override { return connectedAccounts_; }
  List<Ref<SocialSignIn::IMigratedAccount>> AccountsToMigrate() const override { return accountsToMigrate_; }

  bool IsAccountSupported(AccountType type) const override;
  bool IsConnected(AccountType type) const override;
  bool IsSignedInOnDevice(AccountType type) const override;

  // A conflict fulfils the promise too, with IsConflicted set and a bonus of 0. AccountsToMigrate
  // then holds the two accounts to choose from.
  Ref<Promise<Ref<SocialSignIn::ISignInResponse>>> SignIn(AccountType type) override;
  // Ends the connection in the backend, whereas SignOutOnDevice signs out of the network on this
  // device.
  Ref<Promise<List<Ref<ISocialAccountDetail>>>> SignOut(AccountType type) override;
  Ref<Promise<>> SignOutOnDevice(AccountType type) override;
  // Takes one of AccountsToMigrate and answers with the bonus, which is 0 when there is none.
  Ref<Promise<std::int64_t>> Migrate(const Ref<SocialSignIn::IMigratedAccount>& account) override;

 private:
  void OnSessionStart(const Ref<const InitData>& session);
  void OnApiTokenRefreshed(const Text& token);
  void OnUserChanged(const Ref<IPlayer>&);

  void RefreshConnectedAccounts();
  void TakeAccounts(const List<Ref<ISocialAccountDetail>>& accounts);
  void OnSignOutFailed(const Failure& why);

  const Ref<ISocialAccountServiceFactory> accountServices_;
  const Ref<ISocialSignInServiceFactory> signInServices_;
  FacebookLimitedLoginAbTest facebookLogin_;
  // Null until the first session starts, and then kept through later sessions and players.
  Ref<ISocialSignInService> service_;
  // Pending from the beginning, so that others can wait for the list before a session exists.
  Ref<Promise<>> listed_ = MakeRef<Promise<>>();
  Ref<Promise<Ref<SocialSignIn::ISignInResponse>>> signIn_;  // the latest of this player
  // Kept apart from the list, because a migration sets it before the new list has arrived.
  bool isAnyAccountConnected_ = false;
  List<Ref<SocialSignIn::ISocialAccount>> connectedAccounts_ = EmptyList();
  List<Ref<SocialSignIn::IMigratedAccount>> accountsToMigrate_ = EmptyList();
};

}  // namespace Veltro
