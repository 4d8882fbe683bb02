#include "app/accounts/signin/ISocialSignInModel.h"

#include <algorithm>

#include "base/Format.h"

namespace Veltro {

Text ISocialSignInModel::GetFacebookPicture(std::int32_t width, std::int32_t height) const {
  const auto accounts = ConnectedAccounts();
  const auto account =
      std::ranges::find(*accounts, AccountType::Facebook, [](const auto& one) { return one->AccountType; });
  if (account == accounts->end() || !(*account)->AccountPhotoUrl) return {};
  const std::string& url = *(*account)->AccountPhotoUrl;
  const char* separator = url.find('?') == std::string::npos ? "?" : url.ends_with('&') ? "" : "&";
  return Format("{0}{1}width={2}&height={3}", url, separator, width, height);
}

}  // namespace Veltro
