/*
 * Converts account types, configs and account details between the form of the native plug-ins and
 * that of the backend. One table of names serves both directions, so a type and its network name
 * can't drift apart. Details sent to the backend have one field per network, and the field that is
 * filled tells which network is meant. The adapter keeps no state.
 */
#include "app/accounts/signin/SocialAccountAdapter.h"

#include "core/log/Log.h"

namespace Veltro {
namespace {

// Read from name to type by GetAccountType and from type to name by GetNetworkType. A type without
// an entry has an empty name, which GetNetworkType turns into an exception. A new network needs an
// entry here and a branch in the functions that go through the networks one by one.
constexpr auto NetworkNames = NamesOf<AccountType>(
    {{AccountType::Apple, "apple"}, {AccountType::Google, "google"}, {AccountType::Facebook, "facebook"}});

// A missing part counts as empty, so "Ann" and "Lee" give "Ann Lee".
std::string NameOf(INativeSocialAccount& account) {
  return account.FirstName.value_or("") + " " + account.LastName.value_or("");
}

// Fills the fields that the three kinds of details have in common; the caller adds what is
// particular to its network.
template <class Details>
Ref<Details> DetailsOf(INativeSocialAccount& account) {
  const auto details = MakeRef<Details>();
  details->Id = account.Id;
  details->Name = NameOf(account);
  details->Email = account.Email;
  return details;
}

}  // namespace

// A network that the backend leaves out stays unset in the result as well.
Ref<ISocialAccountConfigs> SocialAccountAdapter::GetSocialAccountConfigs(INetworkConfigs& configs) const {
  const auto result = MakeRef<SocialAccountConfigs>();
  if (const auto& apple = configs.Apple) result->Apple = MakeRef<IAppleConfig>(apple->AppId);
  if (const auto& google = configs.Google) result->Google = MakeRef<IGoogleConfig>(google->ClientId);
  if (const auto& facebook = configs.Facebook) {
    result->Facebook = MakeRef<IFacebookConfig>(facebook->Permissions, facebook->AppId);
  }
  return result;
}

AccountType SocialAccountAdapter::GetAccountType(const Text& network) const {
  return NetworkNames.Create(network);
}

// The first filled field decides, in the order Apple, Google, Facebook. Migration uses this to
// find the network again from details it kept earlier.
Text SocialAccountAdapter::GetNetworkType(INetworkDetails& details) const {
  if (details.Apple) return GetNetworkType(AccountType::Apple);
  if (details.Google) return GetNetworkType(AccountType::Google);
  if (details.Facebook) return GetNetworkType(AccountType::Facebook);
  return std::nullopt;
}

Text SocialAccountAdapter::GetNetworkType(AccountType type) const {
  const std::string_view name = NetworkNames.Text(type);
  if (name.empty()) {
    Log::Warn(this, "Cannot convert to Network type for account type {0}", type);
    throw ArgumentException(Format("accountType is out of range: {0}", type));
  }
  return std::string(name);
}

Ref<ISocialAccountDetail> SocialAccountAdapter::GetSocialAccountDetail(INetworkDetail& detail) const {
  return MakeRef<ISocialAccountDetail>(GetAccountType(detail.Network), detail.Name, detail.Image);
}

Ref<ISocialAccountDetail> SocialAccountAdapter::GetSocialAccountDetail(INativeSocialAccount& account) const {
  return MakeRef<ISocialAccountDetail>(account.Type, NameOf(account), account.PhotoUrl);
}

// Fills exactly one field of the result, chosen by the account's type. The token goes where the
// network expects it: as IdToken for Google and as AuthorisationCode for Apple.
Ref<INetworkDetails> SocialAccountAdapter::RequestNetworkDetails(INativeSocialAccount& account) const {
  const auto result = MakeRef<NetworkDetails>();
  if (account.Type == AccountType::Google) {
    const auto google = DetailsOf<GoogleDetails>(account);
    google->PhotoUrl = account.PhotoUrl;
    google->IdToken = account.Token;
    result->Google = google;
  } else if (account.Type == AccountType::Apple) {
    const auto apple = DetailsOf<AppleDetails>(account);
    apple->AuthorisationCode = account.Token;
    result->Apple = apple;
  } else if (account.Type == AccountType::Facebook) {
    const auto facebook = DetailsOf<FacebookDetails>(account);
    facebook->FirstName = account.FirstName;
    facebook->LastName = account.LastName;
    facebook->Photo = account.PhotoUrl;
    facebook->TrackingMode = account.TrackingMode;
    result->Facebook = facebook;
  } else {
    // Null, and not an empty object, for a type that has no details of its own.
    return nullptr;
  }
  return result;
}

}  // namespace Veltro
