/*
 * Looks up one connected account by type and derives a sized picture address from the Facebook
 * one, with an empty result where either is lacking.
 */
#include "app/accounts/signin/ISocialSignInModel.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Query.h"

namespace Veltro {

Ref<SocialSignIn::ISocialAccount> ISocialSignInModel::FindAccount(AccountType type) const {
  // Kept in a local so that found and end() belong to the same list.
  const auto accounts = ConnectedAccounts();
  const auto found = std::ranges::find(*accounts, type, &SocialSignIn::ISocialAccount::AccountType);
  return found == accounts->end() ? nullptr : *found;
}

Text ISocialSignInModel::GetFacebookPicture(std::int32_t width, std::int32_t height) const {
  const auto account = FindAccount(AccountType::Facebook);
  if (!account || !account->AccountPhotoUrl) return {};
  return WithQuery(*account->AccountPhotoUrl, Format("width={0}&height={1}", width, height));
}

}  // namespace Veltro
