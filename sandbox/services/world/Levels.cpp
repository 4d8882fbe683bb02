/*
 * Turns what players wager into experience, levels and bonuses. Only the experience is kept; the
 * level is worked out from it by LevelsCorner, whose table clients get with a new session or on
 * request. Experience from the older table is brought over before a call uses it.
 */
#include "sandbox/services/world/Levels.h"

#include <algorithm>
#include <cmath>

#include "sandbox/services/world/BackendWorld.h"
#include "sandbox/services/world/Bonuses.h"

namespace Veltro {
namespace {

constexpr std::int64_t LevelsAhead = 100;  // which clients know
constexpr std::int64_t LevelsToPopup = 5;  // the others are told by a card

constexpr std::int64_t WelcomeLevels = 5;      // which come quickly, and pay a lot
constexpr std::int64_t WagersALevel = 25'000;  // times its number, and it pays a hundredth of that

std::int64_t RewardOf(std::int64_t level) {
  if (level <= WelcomeLevels) return 500 * level;
  // Levels 6 to 10 would pay less than level 5, so they pay its 2,500 too; level 11 pays 2,750.
  return std::max(RewardOf(WelcomeLevels), level * WagersALevel / 100);
}

// Whether players have the experience that their levels take today. Once, all levels were like the first
// ones.
struct LevelTableCorner {
  bool IsCurrent = false;
};
BOOST_DESCRIBE_STRUCT(LevelTableCorner, (), (IsCurrent))

std::int64_t BeginOfWelcome(std::int64_t level) { return 500 * level * (level - 1); }

// Each player keeps their level, and how much of the next one they have.
void BringOver(LevelsCorner& corner) {
  std::int64_t level = 1;
  while (BeginOfWelcome(level + 1) <= corner.Xp) ++level;
  const auto lengthBy = [level](const auto& beginOf) { return beginOf(level + 1) - beginOf(level); };
  const std::int64_t part = corner.Xp - BeginOfWelcome(level);
  corner.Xp =
      LevelsCorner::BeginOf(level) + part * lengthBy(&LevelsCorner::BeginOf) / lengthBy(&BeginOfWelcome);
}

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
  world.Keep<LevelTableCorner>().IsCurrent = true;
  world.BeforeCall.Add([&world] {
    // Sets the flag as it reads it, since bringing players over twice would stretch their
    // experience again.
    if (std::exchange(world.Keep<LevelTableCorner>().IsCurrent, true)) return;
    for (BackendWorld::Account& account : world.Accounts) BringOver(account.Keep<LevelsCorner>());
  });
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
    // A big bet can pass several levels: 6,000 from nothing reach level 4, and pay 1,000 + 1,500 +
    // 2,000 in one bonus.
    for (std::int64_t level = corner.Level(); level > before; --level) coins += RewardOf(level);
    if (coins > 0) GrantBonus(call.World, call.Account, LevelUpBonusType, coins);
  });
});

}  // namespace

// Up to level 5 the wagers cancel out. Level 6 begins at 10,000 + 6 * 25,000 = 160,000.
std::int64_t LevelsCorner::BeginOf(std::int64_t level) {
  const auto wagers = [](std::int64_t last) { return WagersALevel * last * (last + 1) / 2; };
  const std::int64_t welcome = std::min(level, WelcomeLevels);
  return BeginOfWelcome(welcome) + wagers(level) - wagers(welcome);
}

std::int64_t LevelsCorner::Level() const {
  // Only a guess, which the loops put right in whole numbers: 160,000 gives 4 at first, and then
  // 6.
  auto level = static_cast<std::int64_t>(1 + std::sqrt(2 * static_cast<double>(Xp) / WagersALevel));
  while (BeginOf(level + 1) <= Xp) ++level;
  while (level > 1 && BeginOf(level) > Xp) --level;
  return level;
}

}  // namespace Veltro
