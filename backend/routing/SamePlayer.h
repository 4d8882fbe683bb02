#pragma once

#include "backend/routing/IUserService.h"

namespace Veltro {

// Tells later whether the player is still the same, for answers that come after she has changed.
//
//   answer->Then(this, [this, same = SamePlayer(user_)](const Ref<IRewards>& rewards) {
//     if (same()) Take(*rewards);
//   });
inline auto SamePlayer(const Ref<IUserService>& user) {
  return [user, account = user->PlatformAccountId()] { return user->PlatformAccountId() == account; };
}

}  // namespace Veltro
