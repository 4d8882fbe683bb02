#include "sandbox/services/world/Missions.h"

#include <algorithm>

#include "sandbox/services/world/Club.h"
#include "sandbox/services/world/Rewards.h"

namespace Veltro {
namespace {

// How far a player has come on one day. What there is to do stands in missions/list.json.
struct MissionsCorner {
  std::int64_t Day = 0;
  std::map<std::string, std::int64_t> Values;  // by objective

  std::int64_t ValueOf(const JsonValue& objective) const {
    const auto found = Values.find(objective.TextOf("instance_id"));
    return found == Values.end() ? 0 : found->second;
  }
  std::string IdOf(const JsonValue& instance) const {
    return std::to_string(Day) + "/" + instance.TextOf("instance_id");
  }
};
BOOST_DESCRIBE_STRUCT(MissionsCorner, (), (Day, Values))

std::int64_t TargetOf(const JsonValue& objective) { return objective["targets"][0]["target_value"].AsLong(); }

bool IsCompleted(const MissionsCorner& today, const JsonValue& objective) {
  return today.ValueOf(objective) >= TargetOf(objective);
}

std::int64_t CountCompleted(const MissionsCorner& today, const JsonValue& mission) {
  std::int64_t count = 0;
  for (const JsonValue objective : mission["objectives"].EachItem()) count += IsCompleted(today, objective);
  return count;
}

// ---- What clients hear

const char* StatusOf(bool isCompleted) { return isCompleted ? "completed" : "in_progress"; }

void WriteObjective(JsonWriter& json, const MissionsCorner& today, const JsonValue& objective, bool isWhole) {
  json.BeginObject().Key("instance_id").Value(today.IdOf(objective));
  json.Key("status").Value(StatusOf(IsCompleted(today, objective)));
  if (isWhole) {
    for (const char* name : {"type", "description", "rewards"}) json.Key(name).Value(objective[name]);
  }
  json.Key("targets").BeginArray().BeginObject().Key("type").Value("incremental");
  json.Key("value").Value(today.ValueOf(objective)).Key("target_value").Value(TargetOf(objective));
  json.EndObject().EndArray().EndObject();
}

void WriteObjectives(JsonWriter& json, const MissionsCorner& today, const std::vector<JsonValue>& objectives,
                     bool isWhole) {
  json.Key("objectives").BeginArray();
  for (const JsonValue& objective : objectives) WriteObjective(json, today, objective, isWhole);
  json.EndArray();
}

void WriteMission(JsonWriter& json, const MissionsCorner& today, const JsonValue& mission) {
  const auto all = mission["objectives"].EachItem();
  std::vector<JsonValue> objectives(all.begin(), all.end());
  // What is done goes to the end, since clients may show no more than the first one.
  std::ranges::stable_partition(objectives,
                                [&](const JsonValue& objective) { return !IsCompleted(today, objective); });
  const std::int64_t start = today.Day * BackendWorld::Day;
  json.BeginObject().Key("instance_id").Value(today.IdOf(mission));
  json.Key("status").Value(StatusOf(CountCompleted(today, mission) == std::ssize(objectives)));
  json.Key("start_time").Value(start).Key("end_time").Value(start + BackendWorld::Day);
  WriteObjectives(json, today, objectives, true);
  for (const auto& [name, value] : mission.EachMember()) {
    if (name != "instance_id" && name != "status" && name != "objectives") json.Key(name).Value(value);
  }
  json.EndObject();
}

void ListMissions(BackendCall& call) {
  const auto& today = call.Account.KeepToday<MissionsCorner>();
  const KeptJson all = call.World.Sample("missions/list.json");
  JsonWriter& json = call.Member("missions").BeginArray();
  for (const JsonValue mission : (*all)["missions"].EachItem()) WriteMission(json, today, mission);
  json.EndArray();
}

// ---- Play

bool Includes(const JsonValue& mission, const std::string& game) {
  return mission.TextOf("game_assignment") == "all" ||
         std::ranges::count(mission["game_ids"].EachItem(), game, &JsonValue::AsString) > 0;
}

std::int64_t GainOf(const JsonValue& objective, const BackendWorld::Round& round) {
  const std::string type = objective.TextOf("type");
  if (type == "bet_amount") return round.Wager;
  if (type == "win_amount") return round.Win;
  return type == "total_spins" ? 1 : 0;
}

void Advance(BackendCall& call, const BackendWorld::Round& round) {
  const MissionRules rules = call.World.Keep<MissionRules>();
  if (rules.AreOff) return;
  const KeptJson all = call.World.Sample("missions/list.json");
  auto& today = call.Account.KeepToday<MissionsCorner>();
  std::vector<JsonValue> moved;
  std::vector<KeptJson> rewards;
  const auto grant = [&](std::string_view source, const JsonValue& instance, const JsonValue& items) {
    for (const JsonValue item : items.EachItem()) {
      rewards.push_back(GrantReward(call.Account, {source, today.IdOf(instance), item}, rules.Wait));
    }
  };

  for (const JsonValue mission : (*all)["missions"].EachItem()) {
    if (!Includes(mission, call.Json->TextOf("game_id"))) continue;
    std::int64_t completed = CountCompleted(today, mission);
    for (const JsonValue objective : mission["objectives"].EachItem()) {
      const std::int64_t gain = GainOf(objective, round);
      if (gain == 0 || IsCompleted(today, objective)) continue;
      std::int64_t& value = today.Values[objective.TextOf("instance_id")];
      value = std::min(value + gain, TargetOf(objective));
      moved.push_back(objective);
      if (!IsCompleted(today, objective)) continue;
      grant("objective", objective, objective["rewards"]);
      ++completed;
      for (const JsonValue milestone : mission["objective_count_rewards"].EachItem()) {
        if (milestone["count"].AsLong() == completed) grant("objective_count", mission, milestone["rewards"]);
      }
      if (completed == static_cast<std::int64_t>(mission["objectives"].Size())) {
        grant("mission", mission, mission["rewards"]);
      }
    }
  }
  if (moved.empty()) return;
  TellClub(call.World, "missions_progress", [&](JsonWriter& json) {
    WriteObjectives(json.Key("club_id").Value(ClubId), today, moved, false);
  });
  if (rewards.empty()) return;  // the other event makes clients ask for what waits, which costs a call
  call.World.Tell(call.Account, "missions_progress", [&](JsonWriter& json) {
    WriteObjectives(json, today, moved, true);
    json.Key("user").Value("$player").Key("rewards").BeginObject().Key("rewarded").BeginArray();
    for (const KeptJson& reward : rewards) json.Value(*reward);
    json.EndArray().EndObject();
  });
}

const Row<BackendWorld> missions(90, [](BackendWorld& world) {
  world.Answer("/api/missions/list", ListMissions);
  world.RoundSettled.Add(Advance);
});

}  // namespace
}  // namespace Veltro
