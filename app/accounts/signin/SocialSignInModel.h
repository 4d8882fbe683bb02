#pragma once

#include "app/accounts/signin/TestSocialSignInModel.h"
#include "base/Format.h"
#include "core/promises/PromiseFactory.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// No kind of account is supported yet.
class SocialSignInModel final : public Model, public TestSocialSignInModel {
 public:
  bool IsAnyAccountConnected() const override { return false; }
  List<Ref<SocialSignIn::ISocialAccount>> ConnectedAccounts() const override { return EmptyList(); }
  List<Ref<SocialSignIn::IMigratedAccount>> AccountsToMigrate() const override { return EmptyList(); }

  bool IsAccountSupported(AccountType) const override { return false; }
  bool IsConnected(AccountType) const override { return false; }
  Ref<Promise<Ref<SocialSignIn::ISignInResponse>>> SignIn(AccountType type) override {
    return PromiseFactory::CreateFailedPromise<Ref<SocialSignIn::ISignInResponse>>(
        Format("{0} accounts aren't supported", type));
  }
  Ref<Promise<std::int64_t>> Migrate(const Ref<SocialSignIn::IMigratedAccount>&) override {
    return PromiseFactory::CreateFailedPromise<std::int64_t>("There is no account to migrate");
  }
};

}  // namespace Veltro
