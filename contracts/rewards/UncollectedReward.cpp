/*
 * Reads the rewards that wait for the player and the answers and pushes that carry them.
 * UncollectedReward::Read is the shared core: the lists here are built from it, and it hands the
 * reward inside to Reward::Create. Answers derived from ErrorableData let that base read the same
 * JSON object first.
 */
#include "contracts/rewards/UncollectedReward.h"

namespace Veltro {

void UncollectedReward::Read(const JsonValue& json) {
  Optional(json, "uncollected_reward_id", UncollectedRewardId);
  Optional(json, "source", Source, RewardSourceFactory);
  Optional(json, "linked_id", LinkedId);
  EpochDate(json, "creation_timestamp", CreationTimestamp);
  EpochDate(json, "expiration_timestamp", ExpirationTimestamp);
  EpochDate(json, "collection_timestamp", CollectionTimestamp);
  // Follows the rules of Reward::Create: null for a null item, a plain Reward for an unknown type.
  if (const auto item = json.Find("item")) Item = Reward::Create(*item);
  Flag(json, "collected", Collected);
  Flag(json, "recurring", Recurring);
}

void UncollectedRewardsData::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Items<UncollectedReward>(json, "uncollected_rewards", UncollectedRewards);
}

void RewardsData::Read(const JsonValue& json) { Items<UncollectedReward>(json, "rewarded", Rewarded); }

void CollectRewardPush::Read(const JsonValue& json) {
  // The key is "rewarded", as in RewardsData, although the member is called Rewards.
  Items<UncollectedReward>(json, "rewarded", Rewards);
  Nested<Player>(json, "user", User);
}

void RewardCollectedData::Read(const JsonValue& json) { Required(json, "id", Id); }

void RewardsCollectedData::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  EachItem<RewardCollectedData>(json, "collected_rewards", CollectedRewards, Absent::AlsoNoArray);
  // Unlike the push above, this answer must bring the player; reading fails without one.
  Nested<Player>(json, "user", User, Absent::Fails);
}

void RecurringRewardsUpdatesData::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  // These packages may hold null entries in their own reward lists, for types that never recur.
  Items<DripPackage>(json, "drip_packages", DripPackages);
  Items<DataContracts::Subscription>(json, "subscriptions", Subscriptions);
  Items<UncollectedReward>(json, "uncollected_rewards", UncollectedRewards);
}

}  // namespace Veltro
