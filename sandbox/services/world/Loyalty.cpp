#include "sandbox/services/world/Loyalty.h"

namespace Veltro {
namespace {

void FindTier(BackendWorld& world, LoyaltyCorner& corner) {
  const KeptJson table = world.Sample("loyalty.json");
  std::int32_t reached = 0;
  for (const JsonValue tier : (*table)["loyalty_levels"].EachItem()) {
    reached += tier["points_to_unlock"].AsLong() <= corner.Points();
  }
  corner.Position = reached - 1;
}

// The sample has English texts, and a table beside it what they are in other languages.
void WriteTable(BackendCall& call) {
  const KeptJson all = call.World.Sample("loyalty_texts.json");
  const auto texts = all->Find(call.Account.Keep<LoyaltyCorner>().Language);
  if (!texts) return;
  const KeptJson table = call.World.Sample("loyalty.json");
  for (const char* name : {"loyalty_levels", "loyalty_bonus_table"}) {
    std::string rows = (*table)[name].Compact();
    for (const auto& [english, text] : texts->EachMember()) {
      rows = Replace(std::move(rows), '"' + std::string(english) + '"', text.Compact());
    }
    call.Member(name).Value(*KeptJson::Parse(rows));
  }
}

const Row<BackendWorld> loyalty(61, [](BackendWorld& world) {
  world.Answer("/api/init", [](BackendCall& call) {
    if (const auto language = call.Request.Field("language")) {
      call.Account.Keep<LoyaltyCorner>().Language = language->substr(0, language->find('-'));
    }
  });
  world.AnswerService("/api/loyalty", WriteTable);
  world.WritingUser.Add([](BackendWorld::Account& account, JsonWriter& json) {
    const auto& corner = account.Keep<LoyaltyCorner>();
    json.Key("loyalty_level_position").Value(corner.Position).Key("loyalty_points").Value(corner.Points());
  });
  world.RoundSettled.Add([](BackendCall& call, const BackendWorld::Round& round) {
    auto& corner = call.Account.Keep<LoyaltyCorner>();
    corner.Wagered += round.Wager;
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
