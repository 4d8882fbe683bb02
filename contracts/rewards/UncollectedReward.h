/*
 * Holds rewards that were granted but still have to be collected, and the messages around them:
 * lists of them, the push that announces them, the answer to collecting and the updates of
 * recurring ones. UncollectedReward wraps an IReward with its source, times and state, and the
 * other records refer to it or to ids.
 */
#pragma once

#include "contracts/player/Player.h"
#include "contracts/registry/Errors.h"
#include "contracts/rewards/RecurringReward.h"

namespace Veltro {

// A reward that the backend keeps until the player collects it.
struct UncollectedReward : IJsonReadable {
  // None when the backend sends no id, so test it before use.
  std::optional<std::int64_t> UncollectedRewardId;
  RewardSourceType Source = RewardSourceType::Unknown;
  Text LinkedId;
  // The three times are sent as seconds since 1970.
  DateTime CreationTimestamp;
  DateTime ExpirationTimestamp;
  DateTime CollectionTimestamp;
  // Null when nothing was sent; otherwise cast it to the class that fits its Type.
  Ref<IReward> Item;
  bool Collected = false;
  bool Recurring = false;

  void Read(const JsonValue& json) override;
};
using IUncollectedReward = const UncollectedReward;

struct UncollectedRewardsData : ErrorableData {
  List<Ref<IUncollectedReward>> UncollectedRewards;

  void Read(const JsonValue& json) override;
};
using IUncollectedRewardsData = const UncollectedRewardsData;

struct RewardsData : IJsonReadable {
  List<Ref<IUncollectedReward>> Rewarded;

  void Read(const JsonValue& json) override;
};
using IRewardsData = const RewardsData;

// Pushed when rewards are granted.
struct CollectRewardPush : IJsonReadable {
  List<Ref<IUncollectedReward>> Rewards;
  Ref<IPlayer> User;

  void Read(const JsonValue& json) override;
};
using ICollectRewardPush = const CollectRewardPush;

struct RewardCollectedData : IJsonReadable {
  std::int64_t Id = 0;

  void Read(const JsonValue& json) override;
};
using IRewardCollectedData = const RewardCollectedData;

// CollectedRewards can be none even after a successful read, namely when something other than an
// array was sent. User is required.
struct RewardsCollectedData : ErrorableData {
  List<Ref<IRewardCollectedData>> CollectedRewards;
  Ref<IPlayer> User;

  void Read(const JsonValue& json) override;
};
using IRewardsCollectedData = const RewardsCollectedData;

// Brings drip packages, subscriptions and uncollected rewards in one answer, each list under its
// own key.
struct RecurringRewardsUpdatesData : ErrorableData {
  List<Ref<IDripPackage>> DripPackages;
  List<Ref<DataContracts::ISubscription>> Subscriptions;
  List<Ref<IUncollectedReward>> UncollectedRewards;

  void Read(const JsonValue& json) override;
};
using IRecurringRewardsUpdatesData = const RecurringRewardsUpdatesData;

}  // namespace Veltro
