#pragma once

#include "base/DateTime.h"
#include "base/Ref.h"
#include "base/Text.h"

namespace Veltro {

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

}  // namespace Veltro
