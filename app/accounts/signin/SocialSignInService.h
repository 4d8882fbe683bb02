/*
 * Puts a small interface for social sign-in in front of ISocialAccountService. SocialSignInService
 * has no state of its own but the reference to that service: calls without an account type are
 * forwarded as they are, and those with one are checked for Unknown first. The factory wraps
 * whichever account service its caller hands in.
 */
#pragma once

#include "app/accounts/signin/ISocialAccountService.h"

namespace Veltro {

// Travels inside a failed promise and isn't thrown, so a try block around SignIn or SignOut won't
// see it.
class InvalidAccountTypeException final : public Exception {
 public:
  using Exception::Exception;
};

// The app's way to the player's accounts elsewhere. An Unknown type is refused before anybody is asked.
class ISocialSignInService {
 public:
  using Accounts = ISocialAccountService::Accounts;
  using Connection = ISocialAccountService::Connection;

  virtual ~ISocialSignInService() = default;

  virtual void SetApiToken(Text token) = 0;
  virtual void ForgetPlayer() = 0;

  virtual List<AccountType> UnconnectedAccounts() const = 0;
  // Asks for a refresh, so the answer comes by promise; ConnectedAccounts answers at once with
  // what is known already.
  virtual Ref<Promise<Accounts>> GetConnectedAccounts() = 0;
  virtual Accounts ConnectedAccounts() const = 0;  // as far as they are known
  virtual bool IsAccountTypeSupported(AccountType type) const = 0;
  virtual Ref<Connection> SignIn(AccountType type) = 0;
  virtual Ref<Promise<>> SignOutOnDevice(AccountType type) = 0;
  virtual Ref<Promise<Accounts>> SignOut(AccountType type) = 0;
  // Takes an account id and not a type, so the check for Unknown doesn't apply and the id is
  // passed on as it is.
  virtual Ref<Connection> Migrate(std::int64_t gameAccountId) = 0;
  virtual bool IsSignedInOnDevice(AccountType type) const = 0;
};

class SocialSignInService final : public ISocialSignInService {
 public:
  explicit SocialSignInService(Ref<ISocialAccountService> accounts) : accounts_(std::move(accounts)) {}

  void SetApiToken(Text token) override { accounts_->SetApiToken(std::move(token)); }
  void ForgetPlayer() override { accounts_->ForgetPlayer(); }

  List<AccountType> UnconnectedAccounts() const override;
  Ref<Promise<Accounts>> GetConnectedAccounts() override { return accounts_->RefreshConnectedAccounts(); }
  Accounts ConnectedAccounts() const override { return accounts_->ConnectedSocialAccounts(); }
  bool IsAccountTypeSupported(AccountType type) const override;
  Ref<Connection> SignIn(AccountType type) override;
  Ref<Promise<>> SignOutOnDevice(AccountType type) override;
  Ref<Promise<Accounts>> SignOut(AccountType type) override;
  Ref<Connection> Migrate(std::int64_t gameAccountId) override { return accounts_->Migrate(gameAccountId); }
  bool IsSignedInOnDevice(AccountType type) const override;

 private:
  // Set once by the constructor and used without a test for null, so a service has to be passed
  // in.
  const Ref<ISocialAccountService> accounts_;
};

class ISocialSignInServiceFactory {
 public:
  virtual ~ISocialSignInServiceFactory() = default;
  virtual Ref<ISocialSignInService> CreateService(Ref<ISocialAccountService> accounts) = 0;
};

class SocialSignInServiceFactory final : public ISocialSignInServiceFactory {
 public:
  // Each call makes a new wrapper; those given the same accounts work on the same account service.
  Ref<ISocialSignInService> CreateService(Ref<ISocialAccountService> accounts) override {
    return MakeRef<SocialSignInService>(std::move(accounts));
  }
};

}  // namespace Veltro
