#pragma once

#include <set>

#include "contracts/player/Player.h"
#include "contracts/session/InitData.h"

namespace Veltro {

// Tells which session is the first one of its player in this run. What the backend hears of a device it keeps
// with whoever plays, so each player has to tell it once.
//
//   router->Subscribe<IInitData>(this, [this, isFirst = FirstSessions()](const auto& session) mutable {
//     if (isFirst(session)) SendDeviceId();
//   });
class FirstSessions {
 public:
  bool operator()(const Ref<IInitData>& session) { return players_.insert(PlayerOf(*session)).second; }
  void Forget(const Ref<IInitData>& session) { players_.erase(PlayerOf(*session)); }  // the next is the first

 private:
  static Text PlayerOf(IInitData& session) { return session.User ? session.User->GameAccountId : Text(); }

  std::set<Text> players_;  // by game account
};

}  // namespace Veltro
