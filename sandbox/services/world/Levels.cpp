#include "sandbox/services/world/Levels.h"

#include <cmath>

#include "sandbox/services/world/BackendWorld.h"
#include "sandbox/services/world/Bonuses.h"

namespace Veltro {
namespace {

constexpr std::int64_t LevelsAhead = 100;  // which clients know
constexpr std::int64_t LevelsToPopup = 5;  // the others are told by a card

std::int64_t RewardOf(std::int64_t level) { return 500 * level; }

void AddLevels(BackendCall& call) {
  const std::int64_t last = call.Account.Keep<LevelsCorner>().Level() + LevelsAhead;
  JsonWriter& json = call.Member("levels").BeginArray();
  for (std::int64_t level = 1; level <= last; ++level) {
    json.BeginObject().Key("number").Value(level).Key("xp").Value(LevelsCorner::BeginOf(level));
    json.Key("reward").Value(RewardOf(level));
    if (level % LevelsToPopup == 0) json.Key("level_up_pop_up").Value(true);
    json.EndObject();
  }
  json.EndArray();
}

const Row<BackendWorld> levels(40, [](BackendWorld& world) {
  world.WritingUser.Add([](BackendWorld::Account& account, JsonWriter& json) {
    const auto& corner = account.Keep<LevelsCorner>();
    json.Key("xp").Value(corner.Xp).Key("level").Value(corner.Level());
  });
  world.Answer("/api/init", AddLevels);
  world.Answer("/api/game_updates", [](BackendCall& call) {
    if (call.Request.Field("levels") == "true") AddLevels(call);
  });
  world.RoundSettled.Add([](BackendCall& call, const BackendWorld::Round& round) {
    auto& corner = call.Account.Keep<LevelsCorner>();
    const std::int64_t before = corner.Level();
    corner.Xp += round.Wager;
    std::int64_t coins = 0;
    for (std::int64_t level = corner.Level(); level > before; --level) coins += RewardOf(level);
    if (coins > 0) GrantBonus(call.World, call.Account, LevelUpBonusType, coins);
  });
});

}  // namespace

std::int64_t LevelsCorner::Level() const {
  auto level = static_cast<std::int64_t>((1 + std::sqrt(1 + static_cast<double>(Xp) / 125)) / 2);
  while (BeginOf(level + 1) <= Xp) ++level;
  while (level > 1 && BeginOf(level) > Xp) --level;
  return level;
}

}  // namespace Veltro
