#pragma once

#include "backend/routing/IUserService.h"
#include "contracts/player/Player.h"

namespace Veltro {

// Tells later whether the player is still the same, for answers that come after she has changed.
//
//   answer->Then(this, [result, same = SamePlayer(user_)](const Ref<IRewards>& rewards) {
//     if (!same()) return FailForAnother(result);
//     result->Dispatch(rewards);
//   });
class SamePlayer {
 public:
  explicit SamePlayer(Ref<IUserService> user)
      : user_(std::move(user)), account_(user_->Player()->GameAccountId) {}

  bool operator()() const { return user_->Player()->GameAccountId == account_; }

 private:
  Ref<IUserService> user_;
  Text account_;
};

// A listener that hears nothing once she has changed.
//
//   answer->Then(this, WhileSamePlayer(user_, [this](const Ref<IRewards>& rewards) { Take(*rewards); }));
template <class Take>
auto WhileSamePlayer(const Ref<IUserService>& user, Take take) {
  return [same = SamePlayer(user), take](const auto&... answer) {
    if (same()) take(answer...);
  };
}

}  // namespace Veltro
