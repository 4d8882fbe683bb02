#pragma once

#include <set>

#include "bridges/signin/AccountType.h"
#include "contracts/accounts/SocialNetworks.h"
#include "core/promises/Promise.h"

namespace Veltro {

// An account elsewhere that the backend has tied to the player's game account.
struct SocialAccountDetail {
  Veltro::AccountType AccountType{};
  Text Name;
  Text Image;  // its address
};
using ISocialAccountDetail = const SocialAccountDetail;

// The account belongs to another game account. The player may migrate it, or that one may stay as it is.
class ConflictedAccountsException final : public Exception {
 public:
  ConflictedAccountsException(Ref<IAccountInfo> current, Ref<IAccountInfo> other, Ref<IPlayer> user)
      : CurrentAccount(std::move(current)), OtherAccount(std::move(other)), User(std::move(user)) {}

  const Ref<IAccountInfo> CurrentAccount;  // played on this device now
  const Ref<IAccountInfo> OtherAccount;
  const Ref<IPlayer> User;
};
using IConflictedAccountsException = const ConflictedAccountsException;

enum class SocialAccountErrorType : std::int32_t {
  Unknown,
  IncorrectAccountUsed = 1017,
  AlreadyDisconnected = 1018,
  UserDoesNotHaveNetwork = 1019
};

// Why a network couldn't be cut off.
class SocialAccountException final : public Exception {
 public:
  explicit SocialAccountException(const Failure& inner);

  const SocialAccountErrorType ErrorType;
};

// Ties accounts on this device to the player's game account.
class ISocialAccountService {
 public:
  using Accounts = List<Ref<ISocialAccountDetail>>;
  using Connection = Promise<Ref<SocialAccounts::IBonus>, Ref<IPlayer>>;

  virtual ~ISocialAccountService() = default;

  virtual void SetApiToken(Text token) = 0;
  virtual void ForgetPlayer() = 0;  // another one plays

  virtual bool IsSupported(AccountType type) const = 0;
  virtual std::set<AccountType> UnconnectedSocialNetworks() const = 0;
  virtual Ref<Promise<Accounts>> RefreshConnectedAccounts() = 0;
  virtual const Accounts& ConnectedSocialAccounts() const = 0;  // as far as that is known

  // Fails with a ConflictedAccountsException where the player has to choose; Migrate tells her choice.
  virtual Ref<Connection> Connect(AccountType type) = 0;
  virtual bool IsSignedInOnDevice(AccountType type) const = 0;
  virtual Ref<Connection> Migrate(std::int64_t gameAccountId) = 0;

  virtual Ref<Promise<>> SignOutOnDevice(AccountType type) = 0;
  virtual Ref<Promise<Accounts>> Disconnect(AccountType type) = 0;  // what stays connected
};

}  // namespace Veltro
