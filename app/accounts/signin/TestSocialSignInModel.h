/*
 * Gives tests a sign-in model with fixed answers, from which they override what they need. Listed
 * is already fulfilled, so code that waits for it can go on without a backend.
 */
#pragma once

#include "app/accounts/signin/ISocialSignInModel.h"
#include "core/promises/PromiseFactory.h"

namespace Veltro {

// Nobody has an account elsewhere, unless a test that derives from it says so.
class TestSocialSignInModel : public virtual ISocialSignInModel {
 public:
  Ref<Promise<>> Listed() const override { return PromiseFactory::CreateFulfilledPromise(); }
  bool IsAnyAccountConnected() const override { return false; }
  List<AccountType> UnconnectedAccounts() const override { return EmptyList(); }
  List<Ref<SocialSignIn::ISocialAccount>> ConnectedAccounts() const override { return EmptyList(); }
  List<Ref<SocialSignIn::IMigratedAccount>> AccountsToMigrate() const override { return EmptyList(); }

  // The type isn't looked at, so even Unknown counts as supported here.
  bool IsAccountSupported(AccountType) const override { return true; }
  bool IsConnected(AccountType) const override { return false; }
  bool IsSignedInOnDevice(AccountType) const override { return false; }

  // The four actions return null and not a promise, so a test whose code chains on the result has
  // to override the action.
  Ref<Promise<Ref<SocialSignIn::ISignInResponse>>> SignIn(AccountType) override { return nullptr; }
  Ref<Promise<List<Ref<ISocialAccountDetail>>>> SignOut(AccountType) override { return nullptr; }
  Ref<Promise<>> SignOutOnDevice(AccountType) override { return nullptr; }
  Ref<Promise<std::int64_t>> Migrate(const Ref<SocialSignIn::IMigratedAccount>&) override { return nullptr; }
};

}  // namespace Veltro
