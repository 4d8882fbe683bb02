#include "app/accounts/signin/ISocialSignInModel.h"

#include <algorithm>

#include "base/Format.h"

namespace Veltro {

Ref<SocialSignIn::ISocialAccount> ISocialSignInModel::FindAccount(AccountType type) const {
  const auto accounts = ConnectedAccounts();
  const auto found = std::ranges::find(*accounts, type, &SocialSignIn::ISocialAccount::AccountType);
  return found == accounts->end() ? nullptr : *found;
}

Text ISocialSignInModel::GetFacebookPicture(std::int32_t width, std::int32_t height) const {
  const auto account = FindAccount(AccountType::Facebook);
  if (!account || !account->AccountPhotoUrl) return {};
  const std::string& url = *account->AccountPhotoUrl;
  const char* separator = url.find('?') == std::string::npos ? "?" : url.ends_with('&') ? "" : "&";
  return Format("{0}{1}width={2}&height={3}", url, separator, width, height);
}

}  // namespace Veltro
