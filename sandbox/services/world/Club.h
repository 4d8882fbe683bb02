#pragma once

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

std::string ClubChannel(std::int32_t club);

// An event that the club's members hear of, whose other members the function writes.
void TellClub(BackendWorld& world, std::int32_t club, std::string_view event,
              const std::function<void(JsonWriter&)>& write);

// What the player has brought the club in this round. It begins anew with each club.
std::int64_t ClubPointsOf(BackendWorld::Account& account);
void BeginClubPoints(BackendWorld::Account& account);
void AddClubPoints(BackendWorld::Account& account, std::int64_t points);

// To the player's club: where it and the player stand.
void TellStandings(BackendWorld& world, BackendWorld::Account& account);

}  // namespace Veltro
