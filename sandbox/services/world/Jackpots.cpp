#include <algorithm>
#include <set>

#include "base/Clock.h"
#include "sandbox/services/world/BackendWorld.h"
#include "sandbox/services/world/Catalogue.h"

namespace Veltro {
namespace {

constexpr std::int64_t WagersPerCoin = 100;  // what has to be wagered for one more coin in each tier

// All players play for the same jackpots.
struct JackpotsCorner {
  std::int64_t Since = 0;                       // when they began to grow, in seconds since 1970
  std::map<std::string, std::int64_t> Wagered;  // by template
};
BOOST_DESCRIBE_STRUCT(JackpotsCorner, (), (Since, Wagered))

std::set<std::string> TemplatesOf(const BackendWorld& world, const std::string& gameId) {
  const KeptJson catalogue = world.Sample(CatalogueFile);
  std::set<std::string> ids;
  for (const JsonValue tile : GameTiles(*catalogue)) {
    if (tile.TextOf("game_id") != gameId || !tile.Has("jackpots_templates")) continue;
    for (const JsonValue jackpot : tile["jackpots_templates"].EachItem()) ids.insert(jackpot.TextOf("id"));
  }
  return ids;
}

// A template also says what its jackpot starts with and how it grows: by itself, or tier by tier.
void WriteStatus(JsonWriter& json, const JsonValue& jackpot, std::int64_t seconds, std::int64_t wagered) {
  const auto writeFund = [&](const JsonValue& fund) {
    const std::int64_t start = fund["starting_fund"].AsLong();
    const std::int64_t grown = fund["growth_per_second"].AsLong() * seconds + wagered / WagersPerCoin;
    json.Key("starting_fund").Value(start).Key("value").Value(start + grown);
  };
  json.BeginObject().Key("template_id").Value(jackpot["id"]);
  if (jackpot.Has("starting_fund")) {
    writeFund(jackpot);
  } else {
    json.Key("instances").BeginArray();
    for (const JsonValue tier :
         jackpot[jackpot.Has("multitiers") ? "multitiers" : "jackpot_tiers"].EachItem()) {
      json.BeginObject().Key("tier_position").Value(tier["tier_position"]);
      json.Key("tier_name").Value(tier["tier_name"]);
      writeFund(tier);
      json.EndObject();
    }
    json.EndArray();
  }
  json.EndObject();
}

void AddJackpots(BackendCall& call) {
  const std::int64_t now = Clock::Current().UtcNow().UnixSeconds();
  auto& [since, wagered] = call.World.Keep<JackpotsCorner>();
  if (since == 0) since = now;
  const std::int64_t seconds = std::max<std::int64_t>(now - since, 0);

  const Text gameId = call.Request.Field("game_id");
  const std::set<std::string> wanted = gameId ? TemplatesOf(call.World, *gameId) : std::set<std::string>();
  const KeptJson session = call.World.Sample("session_start.json");
  call.Member("jackpot_data_timestamp").Value(now);
  JsonWriter& json = call.Member("jackpots").BeginArray();
  for (const JsonValue jackpot : (*session)["jackpots_templates"].EachItem()) {
    const std::string id = jackpot.TextOf("id");
    if (!gameId || wanted.contains(id)) WriteStatus(json, jackpot, seconds, wagered[id]);
  }
  json.EndArray();
}

const Row<BackendWorld> jackpots(50, [](BackendWorld& world) {
  world.Answer("/api/game_updates", [](BackendCall& call) {
    if (call.Request.Field("jackpots") == "true") AddJackpots(call);
  });
  world.RoundSettled.Add([](BackendCall& call, const BackendWorld::Round& round) {
    for (const std::string& id : TemplatesOf(call.World, call.Json->TextOf("game_id"))) {
      call.World.Keep<JackpotsCorner>().Wagered[id] += round.Wager;
    }
  });
});

}  // namespace
}  // namespace Veltro
