/*
 * Keeps a heat for each account, which rises with settled rounds and falls with the time between
 * them. Rounds that reach the threshold are hot and add up their wagers, and enough of them light
 * a lantern, whose coins the player can collect for a minute. The heat follows thermometer.json,
 * the lantern BonusRules.
 */
#include <algorithm>

#include "sandbox/services/world/Bonuses.h"

namespace Veltro {
namespace {

constexpr std::int64_t HeatOfARound = 10;
constexpr std::int64_t PrizeSeconds = 60;
constexpr std::int64_t WagersForACoin = 400;  // in a lantern

struct ThermometerCorner {
  struct Prize {
    std::int64_t Id = 0;
    std::int64_t Until = 0;
    std::int64_t Coins = 0;
    bool IsPaid = false;
  };
  std::int64_t Value = 0;
  std::int64_t Time = 0;     // of the last round
  std::int32_t Rounds = 0;   // hot ones since the latest prize
  std::int64_t Wagered = 0;  // in these
  std::int64_t PrizesSoFar = 0;
  std::vector<Prize> Prizes;  // that can still be collected
};
BOOST_DESCRIBE_STRUCT(ThermometerCorner::Prize, (), (Id, Until, Coins, IsPaid))
BOOST_DESCRIBE_STRUCT(ThermometerCorner, (), (Value, Time, Rounds, Wagered, PrizesSoFar, Prizes))

ThermometerCorner& ThermometerOf(BackendWorld::Account& account, std::int64_t now) {
  auto& corner = account.Keep<ThermometerCorner>();
  // A prize can still be collected in the second of Until itself. Paid ones stay until then too,
  // so that a repeated request finds them.
  std::erase_if(corner.Prizes, [now](const auto& prize) { return prize.Until < now; });
  return corner;
}

void Heat(BackendCall& call, std::int64_t wager) {
  const KeptJson answer = call.World.Sample("thermometer.json");
  const JsonValue rules = (*answer)["thermometer_config"];
  const std::int64_t now = BackendWorld::Now();
  ThermometerCorner& corner = ThermometerOf(call.Account, now);
  // If the clock was set back, the pause is 0, since a negative one would add heat.
  const std::int64_t pause = std::max<std::int64_t>(now - corner.Time, 0);
  // Only whole intervals cool: with an interval of 10 and a decrement of 5, a pause of 29 seconds
  // takes 29 / 10 * 5 = 10.
  const std::int64_t cooled =
      pause / rules["decrement_interval"].AsLong() * rules["decrement_value"].AsLong();
  const std::int64_t left = std::max<std::int64_t>(corner.Value - cooled, 0);
  corner.Value = std::min(left + HeatOfARound, rules["max_value"].AsLong());
  corner.Time = now;
  call.World.Tell(call.Account, "thermometer_update", [&](JsonWriter& json) {
    json.Key("current_value").Value(corner.Value).Key("thermometer_config").Value(rules);
  });
  // A cooler round leaves the count as it is, so hot rounds needn't follow one another.
  if (corner.Value < rules["threshold_value"].AsLong()) return;
  const auto& lantern = call.World.Keep<BonusRules>();
  corner.Wagered += wager;
  if (++corner.Rounds < lantern.HotRoundsToLantern) return;
  // Hot rounds with 100'000 wagered in all bring 250 coins, unless the least is more.
  const std::int64_t coins = std::max(corner.Wagered / WagersForACoin, lantern.LeastInLantern);
  corner.Rounds = 0;
  corner.Wagered = 0;
  // Ids count on from PrizesSoFar, not from the size of the list, which shrinks when prizes
  // expire.
  const auto& prize = corner.Prizes.emplace_back(++corner.PrizesSoFar, now + PrizeSeconds, coins);
  call.World.Tell(call.Account, "thermometer_prize", [&](JsonWriter& json) {
    json.Key("collect_id").Value(prize.Id).Key("expiration_time").Value(prize.Until);
  });
}

const Row<BackendWorld> thermometer(66, [](BackendWorld& world) {
  world.AnswerService("/api/thermometer");
  world.AnswerService("/api/thermometer/collect", [](BackendCall& call) {
    auto& prizes = ThermometerOf(call.Account, BackendWorld::Now()).Prizes;
    const auto id = ParseInteger(call.Request.Field("prize_id").value_or(""));
    // A missing or unreadable number is an empty optional, which equals no id.
    const auto prize = std::ranges::find(prizes, id, &ThermometerCorner::Prize::Id);
    if (prize == prizes.end()) return;
    // Whoever asks again has missed the answer.
    if (!std::exchange(prize->IsPaid, true)) call.Account.Balance.Add(prize->Coins, "lantern");
    JsonWriter& json = call.Member("award").BeginObject().Key("type").Value("coins");
    json.Key("award_data").BeginObject().Key("amount").Value(prize->Coins).EndObject().EndObject();
  });
  world.RoundSettled.Add(
      [](BackendCall& call, const BackendWorld::Round& round) { Heat(call, round.Wager); });
});

}  // namespace
}  // namespace Veltro
