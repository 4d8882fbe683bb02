#pragma once

#include "bridges/signin/AccountType.h"
#include "contracts/accounts/AccountInfo.h"

namespace Veltro::SocialSignIn {

// An account elsewhere that the player has connected.
struct SocialAccount {
  Text Name;
  Text AccountPhotoUrl;
  Veltro::AccountType AccountType{};
};
using ISocialAccount = const SocialAccount;

// One of the two game accounts that the player has to choose from.
struct MigratedAccount {
  Ref<IAccountInfo> AccountInfo;
  bool IsLocalAccount = false;  // played on this device now
};
using IMigratedAccount = const MigratedAccount;

struct SignInResponse {
  bool IsConflicted = false;  // the account belongs to another game account
  std::int64_t BonusAmount = 0;
};
using ISignInResponse = const SignInResponse;

}  // namespace Veltro::SocialSignIn
