#pragma once

#include "backend/routing/IUserService.h"
#include "contracts/player/Player.h"

namespace Veltro {

// Tells later whether the player is still the same, for answers that come after she has changed.
//
//   answer->Then(this, [this, same = SamePlayer(user_)](const Ref<IRewards>& rewards) {
//     if (same()) Take(*rewards);
//   });
inline auto SamePlayer(const Ref<IUserService>& user) {
  return [user, account = user->Player()->GameAccountId] { return user->Player()->GameAccountId == account; };
}

// The same for a whole listener, which then hears nothing.
//
//   answer->Then(this, WhileSamePlayer(user_, [this](const Ref<IRewards>& rewards) { Take(*rewards); }));
template <class Take>
auto WhileSamePlayer(const Ref<IUserService>& user, Take take) {
  return [same = SamePlayer(user), take](const auto&... answer) {
    if (same()) take(answer...);
  };
}

}  // namespace Veltro
