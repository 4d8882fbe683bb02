#pragma once

#include "base/Ref.h"
#include "base/Text.h"
#include "bridges/signin/AccountType.h"

namespace Veltro {

// An account that is signed in on this device, as its network's plug-in tells it.
struct NativeSocialAccount {
  Text Id;
  Text Token;  // a secret: it goes to the backend and nowhere else
  Text FirstName;
  Text LastName;
  Text Email;
  Text PhotoUrl;
  AccountType Type{};
  Text TrackingMode;  // of Facebook on iOS
  std::string Json;   // what it was read from
};
using INativeSocialAccount = const NativeSocialAccount;
std::string ToText(INativeSocialAccount& account);  // for the log: without the token

struct SocialAccountStatus {
  Ref<INativeSocialAccount> Account;  // none when nobody is signed in
  bool IsSignedIn = false;
};
using ISocialAccountStatus = const SocialAccountStatus;

// What the backend wants each network's plug-in to know. Each may be absent.
struct GoogleConfig {
  Text ClientId;
};
using IGoogleConfig = const GoogleConfig;

struct FacebookConfig {
  List<std::string> Permissions;
  Text AppId;
};
using IFacebookConfig = const FacebookConfig;

struct AppleConfig {
  Text AppId;
};
using IAppleConfig = const AppleConfig;

struct SocialAccountConfigs {
  Ref<IGoogleConfig> Google;
  Ref<IFacebookConfig> Facebook;
  Ref<IAppleConfig> Apple;
};
using ISocialAccountConfigs = const SocialAccountConfigs;

}  // namespace Veltro
