#pragma once

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

// The next session on the earlier player's device is the kept one's, who gets a new token. Until then, all
// calls with the old one are the earlier player's.
void PlayInstead(BackendWorld& world, const BackendWorld::Account& earlier, BackendWorld::Account& kept);

}  // namespace Veltro
