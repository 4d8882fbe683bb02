#pragma once

#include "contracts/player/Player.h"

namespace Veltro {

// Answers can overtake each other, so only a newer record of the player passes. One without a version always
// does.
class VersionGate {
 public:
  // Nothing up to the first version passes.
  explicit VersionGate(std::int32_t first) : first_(first), latest_(first) {}

  bool Pass(const IPlayer& player) {
    if (!player.UpdateVersion) return true;
    if (*player.UpdateVersion <= latest_) return false;
    latest_ = *player.UpdateVersion;
    return true;
  }
  void Reset() { latest_ = first_; }  // versions of another player begin anew

 private:
  const std::int32_t first_;
  std::int32_t latest_;
};

}  // namespace Veltro
