#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {
namespace {

constexpr std::int64_t SpinsToFill = 20;
constexpr std::int64_t SecondsToFill = BackendWorld::Day;
constexpr std::int64_t CoinsOfMeter = 2'000;

struct MeterCorner {
  std::int32_t Id = 1;
  std::int64_t Spins = 0;
  std::int64_t Until = 0;  // 0 before the first spin

  bool IsFull() const { return Spins == SpinsToFill; }
};
BOOST_DESCRIBE_STRUCT(MeterCorner, (), (Id, Spins, Until))

// When the time of one has passed, the next one takes its place.
MeterCorner MeterOf(BackendWorld::Account& account, std::int64_t now) {
  const auto& corner = account.Keep<MeterCorner>();
  return corner.Until == 0 || now < corner.Until ? corner : MeterCorner{corner.Id + 1};
}

void WriteMeter(BackendCall& call) {
  const std::int64_t now = BackendWorld::Now();
  const MeterCorner meter = MeterOf(call.Account, now);
  JsonWriter& json = call.Member("progression_meter").BeginObject().Key("id").Value(meter.Id);
  json.Key("reward_type").Value("coins");
  json.Key("status").Value(meter.IsFull() ? "completed" : "in_progress");
  json.Key("target_trigger").Value("spins_count").Key("accumulated_target_value").Value(meter.Spins);
  json.Key("target_value").Value(SpinsToFill);
  json.Key("time_remaining").Value(meter.Until == 0 ? SecondsToFill : meter.Until - now);
  json.Key("reward_amount").Value(CoinsOfMeter).EndObject();
}

void TurnMeter(BackendCall& call) {
  const std::int64_t now = BackendWorld::Now();
  MeterCorner meter = MeterOf(call.Account, now);
  if (meter.IsFull()) return;
  if (meter.Until == 0) meter.Until = now + SecondsToFill;
  ++meter.Spins;
  if (meter.IsFull()) {
    call.Account.Balance.Add(CoinsOfMeter, "meter");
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

const Row<BackendWorld> meter(69, [](BackendWorld& world) {
  world.Answer("/api/init", WriteMeter);
  world.Answer("/api/game_updates", [](BackendCall& call) {
    if (call.Request.Field("progression_meter") == "true") WriteMeter(call);
  });
  world.RoundSettled.Add([](BackendCall& call, const BackendWorld::Round&) { TurnMeter(call); });
});

}  // namespace
}  // namespace Veltro
