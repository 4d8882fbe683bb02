/*
 * Lists, pays and records what players have earned. What waits comes from two places,
 * rewards_list.json and the records that GrantReward leaves in the account's corner, and is read
 * as one list without the ids that were collected. Collecting notes the id, drops the earned
 * record and pays the item's value into the balance. The two public lookups see earned records
 * alone, not those of the sample.
 */
#include "sandbox/services/world/Rewards.h"

#include <algorithm>

namespace Veltro {
namespace {

constexpr std::int64_t ItemIdOffset = 1'000'000'000;  // no item with an id of its own has such a number

struct RewardsCorner {
  std::vector<std::string> Collected;  // ids
  std::vector<std::string> Earned;     // records that wait beside those of rewards_list.json
  std::int64_t LastId = 100;           // of what was earned; those in rewards_list.json are smaller
};
BOOST_DESCRIBE_STRUCT(RewardsCorner, (), (Collected, Earned, LastId))

std::string IdOf(const KeptJson& reward) { return reward->TextOf("uncollected_reward_id"); }

std::vector<KeptJson> WaitingRewards(BackendCall& call) {
  const auto& corner = call.Account.Keep<RewardsCorner>();
  const KeptJson all = call.World.Sample("rewards_list.json");
  std::vector<KeptJson> rewards;
  for (const JsonValue reward : (*all)["uncollected_rewards"].EachItem()) rewards.push_back(all.Keep(reward));
  for (const std::string& reward : corner.Earned) rewards.push_back(KeptJson::Parse(reward));
  // Nothing is taken out of the sample itself, so what was collected from it is left out by its
  // id.
  std::erase_if(rewards, [&](const KeptJson& reward) {
    return std::ranges::count(corner.Collected, IdOf(reward)) > 0;
  });
  return rewards;
}

void ListRewards(BackendCall& call) {
  const std::vector<std::string> sources = call.Request.Fields("source_types[]");
  JsonWriter& json = call.Member("uncollected_rewards").BeginArray();
  for (const KeptJson& reward : WaitingRewards(call)) {
    // A request that names no source types gets all that waits.
    if (sources.empty() || std::ranges::count(sources, reward->TextOf("source")) > 0) json.Value(*reward);
  }
  json.EndArray();
}

// Puts the given id in front of the item's members, unless it has one, so that there are never
// two.
KeptJson WithId(const JsonValue& item, std::int64_t id) {
  JsonWriter json;
  json.BeginObject();
  if (!item.Has("id")) json.Key("id").Value(id);
  return KeptJson::Parse(std::move(json.Members(item).EndObject()).Text());
}

void PayReward(BackendWorld::Account& account, const JsonValue& item) {
  account.Balance.Add(item["value"].AsLong(), "reward");
}

// Confirms also what was collected before, since that answer may have got lost.
void CollectRewards(BackendCall& call) {
  const std::vector<std::string> ids = call.Request.Fields("uncollected_reward_ids[]");
  auto& corner = call.Account.Keep<RewardsCorner>();
  // The list is complete before the loop starts, so the loop may change Collected and Earned, from
  // which it was made.
  for (const KeptJson& reward : WaitingRewards(call)) {
    if (std::ranges::count(ids, IdOf(reward)) == 0) continue;
    corner.Collected.push_back(IdOf(reward));
    // Found by its text, so Compact has to give exactly what GrantReward stored. If it didn't,
    // HasWaitingReward would go on seeing the record.
    std::erase(corner.Earned, reward->Compact());
    PayReward(call.Account, (*reward)["item"]);
  }
  JsonWriter& json = call.Member("collected_rewards").BeginArray();
  for (const std::string& id : corner.Collected) {
    if (std::ranges::count(ids, id) > 0) json.BeginObject().Key("id").Value(*ParseInteger(id)).EndObject();
  }
  json.EndArray();
}

const Row<BackendWorld> rewards(67, [](BackendWorld& world) {
  world.Answer("/api/rewards_list", ListRewards);
  world.Answer("/api/rewards_collect_call", CollectRewards);
  world.Answer("/api/game_updates", [](BackendCall& call) {
    if (call.Request.Field("uncollected_rewards") == "true") ListRewards(call);
  });
});

}  // namespace

// The first reward of an account gets the id 101, and its item, if it has none, 1'000'000'101.
// What is paid at once isn't stored, but uses up an id all the same.
KeptJson GrantReward(BackendWorld::Account& account, const EarnedReward& reward, bool waits) {
  auto& corner = account.Keep<RewardsCorner>();
  JsonWriter json;
  json.BeginObject().Key("uncollected_reward_id").Value(++corner.LastId);
  json.Key("source").Value(reward.Source).Key("linked_id").Value(reward.LinkedId);
  json.Key("item").Value(*WithId(reward.Item, corner.LastId + ItemIdOffset));
  json.Key("collected").Value(!waits).EndObject();
  if (waits) {
    corner.Earned.push_back(json.Text());
  } else {
    PayReward(account, reward.Item);
  }
  return KeptJson::Parse(json.Text());
}

std::vector<KeptJson> WaitingRewards(BackendWorld::Account& account, std::string_view source) {
  std::vector<KeptJson> rewards;
  for (const std::string& reward : account.Keep<RewardsCorner>().Earned) {
    const KeptJson record = KeptJson::Parse(reward);
    if (record->TextOf("source") == source) rewards.push_back(record);
  }
  return rewards;
}

// Compares the link alone, whatever the source, so links have to differ between sources.
bool HasWaitingReward(BackendWorld::Account& account, std::string_view linkedId) {
  return std::ranges::any_of(account.Keep<RewardsCorner>().Earned, [&](const std::string& reward) {
    return KeptJson::Parse(reward)->TextOf("linked_id") == linkedId;
  });
}

}  // namespace Veltro
