#pragma once

#include <array>
#include <optional>
#include <set>

#include "contracts/player/Player.h"

namespace Veltro {

// The current player, put together from all records that came. They can come late and carry only some of the
// properties, so each property has its own version.
class PlayerData {
 public:
  // Always the same record. It changes with each newer one.
  Ref<IPlayer> Player() const { return player_; }

  // Whether anything of the record was new.
  bool TryUpdate(const Ref<IPlayer>& record);

 private:
  using Version = std::optional<std::int32_t>;  // none: the property was never set

  void ForgetAllButToken();

  const Ref<Veltro::Player> player_ = MakeRef<Veltro::Player>();
  std::array<Version, 20> versions_;
  std::set<Text> replacedTokens_;  // late answers still carry them
};

}  // namespace Veltro
