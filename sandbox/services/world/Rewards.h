#pragma once

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

// What a player has earned. `LinkedId` says which of their missions or other sources it comes from.
struct EarnedReward {
  std::string_view Source;
  std::string LinkedId;
  JsonValue Item;
};

// Pays it, or lets it wait until the player collects it. Either way it has a record.
KeptJson GrantReward(BackendWorld::Account& account, const EarnedReward& reward, bool waits);

}  // namespace Veltro
