#pragma once

#include <string>
#include <vector>

#include "sandbox/device/Store.h"
#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

// Names each difference between what the store has sold, what the backend has credited and what players have
// got for it. There never is any, whatever happens meanwhile.
std::vector<std::string> Audit(BackendWorld& world, const std::vector<Store::Order>& orders);

// Names what the player has paid, bet or won and not got yet: orders that the app hasn't finished, rounds
// without an end, wins that it hasn't collected. That's normal for a moment, and a loss once the app has
// started anew and has opened each of these games again.
std::vector<std::string> Outstanding(BackendWorld& world, BackendWorld::Account& player,
                                     const std::vector<Store::Order>& orders);

}  // namespace Veltro
