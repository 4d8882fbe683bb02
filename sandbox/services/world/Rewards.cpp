#include <algorithm>

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {
namespace {

// What waits for a player stands in rewards_list.json.
struct RewardsCorner {
  std::vector<std::string> Collected;  // ids
};
BOOST_DESCRIBE_STRUCT(RewardsCorner, (), (Collected))

std::string IdOf(const JsonValue& reward) { return reward.TextOf("uncollected_reward_id"); }

void ListRewards(BackendCall& call) {
  const KeptJson all = call.World.Sample("rewards_list.json");
  const auto& collected = call.Account.Keep<RewardsCorner>().Collected;
  const std::vector<std::string> sources = call.Request.Fields("source_types[]");
  JsonWriter& json = call.Member("uncollected_rewards").BeginArray();
  for (const JsonValue reward : (*all)["uncollected_rewards"].EachItem()) {
    const bool isAskedFor = sources.empty() || std::ranges::count(sources, reward.TextOf("source")) > 0;
    if (isAskedFor && std::ranges::count(collected, IdOf(reward)) == 0) json.Value(reward);
  }
  json.EndArray();
}

// Confirms also what was collected before, since that answer may have got lost.
void CollectRewards(BackendCall& call) {
  const KeptJson all = call.World.Sample("rewards_list.json");
  auto& collected = call.Account.Keep<RewardsCorner>().Collected;
  const std::vector<std::string> ids = call.Request.Fields("uncollected_reward_ids[]");
  JsonWriter& json = call.Member("collected_rewards").BeginArray();
  for (const JsonValue reward : (*all)["uncollected_rewards"].EachItem()) {
    const std::string id = IdOf(reward);
    if (std::ranges::count(ids, id) == 0) continue;
    if (std::ranges::count(collected, id) == 0) {
      collected.push_back(id);
      call.Account.Balance += reward["item"]["value"].AsLong();
    }
    json.BeginObject().Key("id").Value(reward["uncollected_reward_id"]).EndObject();
  }
  json.EndArray();
}

const Row<BackendWorld> rewards(67, [](BackendWorld& world) {
  world.Answer("/api/rewards_list", ListRewards);
  world.Answer("/api/rewards_collect_call", CollectRewards);
});

}  // namespace
}  // namespace Veltro
