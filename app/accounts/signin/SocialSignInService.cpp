/*
 * Keeps AccountType::Unknown away from the account service. The two yes-or-no questions answer
 * false for it, and the three actions return a promise that has already failed, so callers meet a
 * bad type where they meet other failures. Other types are passed on, and the service's answer is
 * returned as it comes.
 */
#include "app/accounts/signin/SocialSignInService.h"

#include "core/promises/PromiseFactory.h"

namespace Veltro {

List<AccountType> SocialSignInService::UnconnectedAccounts() const {
  const auto networks = accounts_->UnconnectedSocialNetworks();
  return MakeList(std::vector(networks.begin(), networks.end()));
}

bool SocialSignInService::IsAccountTypeSupported(AccountType type) const {
  // The test for Unknown stands first, so that && skips the call for it.
  return type != AccountType::Unknown && accounts_->IsSupported(type);
}

bool SocialSignInService::IsSignedInOnDevice(AccountType type) const {
  return type != AccountType::Unknown && accounts_->IsSignedInOnDevice(type);
}

Ref<ISocialSignInService::Connection> SocialSignInService::SignIn(AccountType type) {
  if (type != AccountType::Unknown) return accounts_->Connect(type);
  // The failed promise has the two value types of a Connection, bonus and player, so it can stand
  // in for one.
  return PromiseFactory::CreateFailedPromise<Ref<SocialAccounts::IBonus>, Ref<IPlayer>>(
      MakeFailure<InvalidAccountTypeException>("AccountType provided is: Unknown;"));
}

Ref<Promise<>> SocialSignInService::SignOutOnDevice(AccountType type) {
  if (type != AccountType::Unknown) return accounts_->SignOutOnDevice(type);
  return PromiseFactory::CreateFailedPromise(
      MakeFailure<InvalidAccountTypeException>("AccountType provided is: Unknown;"));
}

Ref<Promise<ISocialSignInService::Accounts>> SocialSignInService::SignOut(AccountType type) {
  if (type != AccountType::Unknown) return accounts_->Disconnect(type);
  return PromiseFactory::CreateFailedPromise<Accounts>(
      MakeFailure<InvalidAccountTypeException>("Unknown account type provided"));
}

}  // namespace Veltro
