#pragma once

#include <string>
#include <vector>

#include "sandbox/device/Store.h"

namespace Veltro {

class BackendWorld;

// Names each difference between what the store has sold, what the backend has credited and what players have.
std::vector<std::string> Audit(BackendWorld& world, const std::vector<Store::Order>& orders);

}  // namespace Veltro
