/*
 * Runs a meter that fills with settled rounds and earns coins when it is full. TurnMeter counts
 * the rounds and notes the coins in Earned, and PayMeter turns them into a bonus later, when a
 * client starts or asks for bonuses. MeterOf decides which meter is the current one, so reading
 * and counting agree on when one has run out.
 */
#include "base/Format.h"
#include "sandbox/services/world/Bonuses.h"

namespace Veltro {
namespace {

constexpr std::int64_t SpinsToFill = 20;
constexpr std::int64_t SecondsToFill = BackendWorld::Day;
constexpr std::int64_t CoinsOfMeter = 2'000;

struct MeterCorner {
  std::int32_t Id = 1;
  std::int64_t Spins = 0;
  std::int64_t Until = 0;   // 0 before the first spin
  std::int64_t Earned = 0;  // coins that the player hasn't heard of yet

  // Equality is enough, because TurnMeter adds one spin at a time and stops at a full meter.
  bool IsFull() const { return Spins == SpinsToFill; }
};
BOOST_DESCRIBE_STRUCT(MeterCorner, (), (Id, Spins, Until, Earned))

// When the time of one has passed, the next one takes its place.
MeterCorner MeterOf(BackendWorld::Account& account, std::int64_t now) {
  const auto& corner = account.Keep<MeterCorner>();
  if (corner.Until == 0 || now < corner.Until) return corner;
  return {.Id = corner.Id + 1, .Earned = corner.Earned};
}

void WriteMeter(BackendCall& call) {
  const std::int64_t now = BackendWorld::Now();
  const MeterCorner meter = MeterOf(call.Account, now);
  JsonWriter& json = call.Member("progression_meter").BeginObject().Key("id").Value(meter.Id);
  json.Key("reward_type").Value("coins");
  json.Key("status").Value(meter.IsFull() ? "completed" : "in_progress");
  json.Key("target_trigger").Value("spins_count").Key("accumulated_target_value").Value(meter.Spins);
  json.Key("target_value").Value(SpinsToFill);
  // Never 0 or less, as MeterOf has replaced a meter whose end has come. Before the first spin it
  // shows the whole time.
  json.Key("time_remaining").Value(meter.Until == 0 ? SecondsToFill : meter.Until - now);
  json.Key("reward_amount").Value(CoinsOfMeter).EndObject();
}

void TurnMeter(BackendCall& call) {
  const std::int64_t now = BackendWorld::Now();
  MeterCorner meter = MeterOf(call.Account, now);
  // A full meter stays as it is until its time has passed, and further rounds are not counted
  // towards the next one.
  if (meter.IsFull()) return;
  if (meter.Until == 0) meter.Until = now + SecondsToFill;
  ++meter.Spins;
  if (meter.IsFull()) {
    // The coins are just noted here. The message tells of them, but the bonus comes with PayMeter.
    meter.Earned += CoinsOfMeter;
    call.World.Tell(call.Account, "coins_award", [&](JsonWriter& json) {
      json.Key("progression_meter_rewards").BeginArray().BeginObject();
      json.Key("progression_meter_id").Value(meter.Id).Key("uncollected_reward_id").Value(meter.Id);
      json.Key("amount").Value(CoinsOfMeter).Key("meter_icon").Value("");
      json.Key("target_trigger").Value("spins_count").Key("reward_type").Value("coins");
      json.EndObject().EndArray();
    });
  }
  call.Account.Keep<MeterCorner>() = meter;
}

// On the way to the lobby: in a game, the message would lie over turning reels. A lost one comes again.
void PayMeter(BackendCall& call) {
  // Sets the sum to 0 as it is read, so that a second call can't pay the same coins again.
  const std::int64_t coins = std::exchange(call.Account.Keep<MeterCorner>().Earned, 0);
  GrantBonus(call.World, call.Account, MeterBonusType, coins);
}

// Before the bonuses, with which each session begins.
const Row<BackendWorld> meter(59, [](BackendWorld& world) {
  world.Answer("/api/init", [](BackendCall& call) {
    WriteMeter(call);
    PayMeter(call);
  });
  world.Answer("/api/game_updates", [](BackendCall& call) {
    if (call.Request.Field("progression_meter") == "true") WriteMeter(call);
    if (call.Request.Field("bonuses") == "true") PayMeter(call);
  });
  world.ListingDebts.Add([](BackendWorld::Account& account, std::vector<std::string>& debts) {
    const std::int64_t coins = account.Keep<MeterCorner>().Earned;
    if (coins > 0) debts.push_back(Format("Unpaid spins: {0} coins", coins));
  });
  world.RoundSettled.Add([](BackendCall& call, const BackendWorld::Round&) { TurnMeter(call); });
});

}  // namespace
}  // namespace Veltro
