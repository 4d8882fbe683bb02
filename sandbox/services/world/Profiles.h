#pragma once

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

// Whether it is a player, or one of the clubs' people.
bool IsSomebody(BackendWorld& world, std::int64_t userId);

// What everybody may see of them.
void WriteProfile(JsonWriter& json, BackendWorld& world, std::int64_t userId);

// For who has connected an account that has one, unless they have chosen another.
void ShowOwnPicture(BackendWorld::Account& account);

}  // namespace Veltro
