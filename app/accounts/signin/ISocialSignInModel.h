#pragma once

#include "app/accounts/signin/SocialAccounts.h"
#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

struct SocialAccountDetail;
using ISocialAccountDetail = const SocialAccountDetail;

// Connects the player's accounts elsewhere with her game account.
class ISocialSignInModel : public virtual IModel {
 public:
  Event<bool> OnConnectedAccountsUpdated;  // whether they could be had

  // Fulfilled once the session's list of accounts has come or failed, after 3 seconds at the latest.
  virtual Ref<Promise<>> Listed() const = 0;
  virtual bool IsAnyAccountConnected() const = 0;
  virtual List<AccountType> UnconnectedAccounts() const = 0;
  virtual List<Ref<SocialSignIn::ISocialAccount>> ConnectedAccounts() const = 0;
  Ref<SocialSignIn::ISocialAccount> FindAccount(AccountType type) const;  // none unless it is connected
  // The two game accounts of the last conflict, this device's first.
  virtual List<Ref<SocialSignIn::IMigratedAccount>> AccountsToMigrate() const = 0;

  virtual bool IsAccountSupported(AccountType type) const = 0;  // on this device
  virtual bool IsConnected(AccountType type) const = 0;
  virtual bool IsSignedInOnDevice(AccountType type) const = 0;
  // The address of the connected account's picture in that size, or none.
  Text GetFacebookPicture(std::int32_t width, std::int32_t height) const;

  virtual Ref<Promise<Ref<SocialSignIn::ISignInResponse>>> SignIn(AccountType type) = 0;
  virtual Ref<Promise<List<Ref<ISocialAccountDetail>>>> SignOut(
      AccountType type) = 0;  // what stays connected
  virtual Ref<Promise<>> SignOutOnDevice(AccountType type) = 0;
  // Keeps one of the two, and brings a bonus.
  virtual Ref<Promise<std::int64_t>> Migrate(const Ref<SocialSignIn::IMigratedAccount>& account) = 0;
};

}  // namespace Veltro
