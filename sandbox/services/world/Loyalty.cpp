#include "sandbox/services/world/Loyalty.h"

#include <algorithm>

#include "sandbox/services/world/Languages.h"

namespace Veltro {
namespace {

// Whoever has reached a tier keeps it, also from when a few high bets were enough.
void FindTier(BackendWorld& world, LoyaltyCorner& corner) {
  const KeptJson table = world.Sample("loyalty.json");
  std::int32_t reached = 0;
  for (const JsonValue tier : (*table)["loyalty_levels"].EachItem()) {
    reached += tier["points_to_unlock"].AsLong() <= corner.Points();
  }
  corner.Position = std::max(corner.Position, reached - 1);
}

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
    json.Key("loyalty_level_position").Value(corner.Position).Key("loyalty_points").Value(corner.Points());
  });
  world.RoundSettled.Add([](BackendCall& call, const BackendWorld::Round&) {
    auto& corner = call.Account.Keep<LoyaltyCorner>();
    ++corner.Rounds;
    FindTier(call.World, corner);
  });
});

}  // namespace

std::int64_t LoyaltyTierOf(BackendWorld& world, BackendWorld::Account& account) {
  const KeptJson table = world.Sample("loyalty.json");
  return (*table)["loyalty_levels"][static_cast<std::size_t>(account.Keep<LoyaltyCorner>().Position)]["id"]
      .AsLong();
}

void AddLoyaltyPoints(BackendWorld& world, BackendWorld::Account& account, std::int64_t points) {
  auto& corner = account.Keep<LoyaltyCorner>();
  corner.Bought += points;
  FindTier(world, corner);
}

}  // namespace Veltro
