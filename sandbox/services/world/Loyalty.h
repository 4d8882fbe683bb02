#pragma once

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

// Each round is a point, whatever the bet, since that grows with the level. Others come with what players
// buy.
struct LoyaltyCorner {
  std::int64_t Points = 0;
  std::int32_t Position = 0;  // of their tier in loyalty.json
};
BOOST_DESCRIBE_STRUCT(LoyaltyCorner, (), (Points, Position))

std::int64_t LoyaltyTierOf(BackendWorld& world, BackendWorld::Account& account);  // its id
void AddLoyaltyPoints(BackendWorld& world, BackendWorld::Account& account, std::int64_t points);

}  // namespace Veltro
