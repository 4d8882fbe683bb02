#pragma once

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

// Ten coins that a player wagers are a point. Others come with what they buy.
struct LoyaltyCorner {
  std::int64_t Wagered = 0;
  std::int64_t Bought = 0;    // points
  std::int32_t Position = 0;  // of their tier in loyalty.json

  std::int64_t Points() const { return Wagered / 10 + Bought; }
};
BOOST_DESCRIBE_STRUCT(LoyaltyCorner, (), (Wagered, Bought, Position))

std::int64_t LoyaltyTierOf(BackendWorld& world, BackendWorld::Account& account);  // its id
void AddLoyaltyPoints(BackendWorld& world, BackendWorld::Account& account, std::int64_t points);

}  // namespace Veltro
