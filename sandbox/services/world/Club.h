#pragma once

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

inline constexpr std::int32_t ClubId = 1;  // of the club that all players are in

// An event that its members hear of, whose other members the function writes.
void TellClub(BackendWorld& world, std::string_view event, const std::function<void(JsonWriter&)>& write);

}  // namespace Veltro
