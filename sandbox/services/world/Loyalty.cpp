/*
 * Counts loyalty points and derives a player's tier from them. Each settled round goes through
 * AddLoyaltyPoints, which updates the points and the position of the tier together in
 * LoyaltyCorner, and both the user data and LoyaltyTierOf read them from there. Thresholds and ids
 * come from loyalty.json, whose tiers must stand in rising order, because a position is an index
 * into that list.
 */
#include "sandbox/services/world/Loyalty.h"

#include <algorithm>

#include "sandbox/services/world/Languages.h"

namespace Veltro {
namespace {

void WriteTable(BackendCall& call) {
  const KeptJson table = call.World.Sample("loyalty.json");
  for (const char* name : {"loyalty_levels", "loyalty_bonus_table"}) {
    const std::string rows = (*table)[name].Compact();
    call.Member(name).Value(*Translate(call.World, call.Account, "loyalty_texts.json", rows));
  }
}

const Row<BackendWorld> loyalty(61, [](BackendWorld& world) {
  world.AnswerService("/api/loyalty", WriteTable);
  world.WritingUser.Add([](BackendWorld::Account& account, JsonWriter& json) {
    const auto& corner = account.Keep<LoyaltyCorner>();
    json.Key("loyalty_level_position").Value(corner.Position).Key("loyalty_points").Value(corner.Points);
  });
  world.RoundSettled.Add(
      [](BackendCall& call, const BackendWorld::Round&) { AddLoyaltyPoints(call.World, call.Account, 1); });
});

}  // namespace

std::int64_t LoyaltyTierOf(BackendWorld& world, BackendWorld::Account& account) {
  const KeptJson table = world.Sample("loyalty.json");
  return (*table)["loyalty_levels"][static_cast<std::size_t>(account.Keep<LoyaltyCorner>().Position)]["id"]
      .AsLong();
}

// Whoever has reached a tier keeps it, also from when a few high bets were enough, and goes on from where it
// begins.
void AddLoyaltyPoints(BackendWorld& world, BackendWorld::Account& account, std::int64_t points) {
  auto& corner = account.Keep<LoyaltyCorner>();
  const KeptJson table = world.Sample("loyalty.json");
  const JsonValue tiers = (*table)["loyalty_levels"];
  const std::int64_t kept = tiers[static_cast<std::size_t>(corner.Position)]["points_to_unlock"].AsLong();
  // If a tier that was reached with 80 points now begins at 500, the next point makes 501 and not
  // 81.
  corner.Points = std::max(corner.Points, kept) + points;
  std::int32_t reached = 0;
  for (const JsonValue tier : tiers.EachItem()) {
    // Counts the tiers that the points reach. With thresholds of 0, 100 and 500, 120 points reach
    // two of them, which gives position 1. The first threshold has to be one that everybody meets,
    // as none reached would give -1.
    reached += tier["points_to_unlock"].AsLong() <= corner.Points;
  }
  corner.Position = reached - 1;
}

}  // namespace Veltro
