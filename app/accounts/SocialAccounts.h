#pragma once

#include "app/accounts/AccountType.h"
#include "base/DateTime.h"
#include "base/Ref.h"
#include "base/Text.h"

namespace Veltro {

// An account elsewhere that the player has connected.
struct SocialAccount {
  Text Name;
  Text AccountPhotoUrl;
  Veltro::AccountType AccountType{};
};
using ISocialAccount = const SocialAccount;

struct Currency {
  Text Type;  // such as "coins"
  std::int64_t Value = 0;
};
using ICurrency = const Currency;

struct AccountResponseExperience {
  std::int32_t Level = 0;
};
using IAccountResponseExperience = const AccountResponseExperience;

// What a game account is worth to its player.
struct AccountResponse {
  Ref<IAccountResponseExperience> Experience;
  DateTime LastVisitAt;
  List<Ref<ICurrency>> Currencies;
};
using IAccountResponse = const AccountResponse;

struct AccountInfo {
  std::int64_t GameAccountId = 0;
  Ref<IAccountResponse> UserSummary;
};
using IAccountInfo = const AccountInfo;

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

}  // namespace Veltro
