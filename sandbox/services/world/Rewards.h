#pragma once

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

// What a player has earned. `LinkedId` says which of their missions or other sources it comes from.
struct EarnedReward {
  std::string_view Source;
  std::string LinkedId;
  JsonValue Item;
};

// Pays it, or lets it wait until the player collects it. Either way it has a record, which also names an item
// without an id.
KeptJson GrantReward(BackendWorld::Account& account, const EarnedReward& reward, bool waits);

// Records of what waits.
std::vector<KeptJson> WaitingRewards(BackendWorld::Account& account, std::string_view source);

// Whether something that was earned there hasn't been collected yet.
bool HasWaitingReward(BackendWorld::Account& account, std::string_view linkedId);

}  // namespace Veltro
