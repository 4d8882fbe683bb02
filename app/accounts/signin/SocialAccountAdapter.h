/*
 * Offers the conversions between what the device's sign-in plug-ins use and what the backend
 * expects. The service works with the interface alone and uses it at each step: configs before the
 * native sign-in, network names for the requests, and details afterwards. The implementation has
 * no fields, so its calls don't depend on each other or on their order.
 */
#pragma once

#include "app/accounts/signin/ISocialAccountService.h"
#include "bridges/signin/NativeSocialAccount.h"

namespace Veltro {

// Translates between this device's plug-ins and the backend.
class ISocialAccountAdapter {
 public:
  virtual ~ISocialAccountAdapter() = default;

  virtual Ref<ISocialAccountConfigs> GetSocialAccountConfigs(INetworkConfigs& configs) const = 0;
  virtual AccountType GetAccountType(const Text& network) const = 0;
  virtual Text GetNetworkType(INetworkDetails& details) const = 0;  // none when they are empty
  virtual Text GetNetworkType(AccountType type) const = 0;          // throws for Unknown
  // For an account named by the backend's list. The overload below does the same for one that the
  // device has just signed in.
  virtual Ref<ISocialAccountDetail> GetSocialAccountDetail(INetworkDetail& detail) const = 0;
  virtual Ref<ISocialAccountDetail> GetSocialAccountDetail(INativeSocialAccount& account) const = 0;
  // Null when the type is none of Apple, Google and Facebook.
  virtual Ref<INetworkDetails> RequestNetworkDetails(INativeSocialAccount& account) const = 0;
};

class SocialAccountAdapter final : public ISocialAccountAdapter {
 public:
  Ref<ISocialAccountConfigs> GetSocialAccountConfigs(INetworkConfigs& configs) const override;
  AccountType GetAccountType(const Text& network) const override;
  Text GetNetworkType(INetworkDetails& details) const override;
  Text GetNetworkType(AccountType type) const override;
  Ref<ISocialAccountDetail> GetSocialAccountDetail(INetworkDetail& detail) const override;
  Ref<ISocialAccountDetail> GetSocialAccountDetail(INativeSocialAccount& account) const override;
  Ref<INetworkDetails> RequestNetworkDetails(INativeSocialAccount& account) const override;
};

}  // namespace Veltro
