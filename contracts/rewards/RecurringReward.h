#pragma once

#include "contracts/rewards/Reward.h"

namespace Veltro {

// A reward that comes again and again.
struct RecurringReward : IJsonReadable {
  RewardType Type = RewardType::Unknown;
  bool AutoCollect = false;
  bool Recurring = false;

  void Read(const JsonValue& json) override;

  static Ref<const RecurringReward> Create(const JsonValue& json);  // none for types that never recur

 private:
  virtual void ParseItem(const JsonValue& json) = 0;
};
using IRecurringReward = const RecurringReward;

// What rewards and awards consist of: an amount, a record, or several rewards of which one comes out.
void ReadContents(const JsonValue& json, std::int64_t& amount);
void ReadContents(const JsonValue& json, List<Ref<IRandomisedReward>>& candidates);
template <class T>
void ReadContents(const JsonValue& json, Ref<const T>& record) {
  record = ToObject<T>(json);
}

template <class T>
struct RecurringRewardOf : RecurringReward {
  T Value{};

 private:
  void ParseItem(const JsonValue& json) override { ReadContents(json, Value); }
};

enum class TimeUnit : std::int32_t {
  Unknown,
  Nanoseconds,
  Microseconds,
  Milliseconds,
  Centiseconds,
  Seconds,
  Minutes,
  Hours,
  Days,
  Weeks,
  Fortnights,
  Months,
  Years,
  Decades,
  Centuries,
  Milleniums
};

// What a subscription or drip package of the shop consists of.
struct RecurringRewardPackage : IJsonReadable {
  std::int32_t RecurringRewardId = 0;
  std::int32_t ExpirationPeriod = 0;
  TimeUnit ExpirationType = TimeUnit::Unknown;
  List<Ref<IRecurringReward>> RecurringRewards;

  void Read(const JsonValue& json) override;
};
using IRecurringRewardPackage = const RecurringRewardPackage;

enum class SubscriptionStatus : std::int32_t { NOTHING, ACTIVE, CANCELLED };

namespace DataContracts {

struct Subscription : IJsonReadable {
  std::int32_t UserSubscriptionId = 0;
  Text CatalogId;
  Text ProductId;
  DateTime NextBillingDate;
  SubscriptionStatus Status = SubscriptionStatus::NOTHING;
  std::optional<TimeSpan> TimeToNextReward;
  List<Ref<IRecurringReward>> RecurringRewards;

  void Read(const JsonValue& json) override;
};
using ISubscription = const Subscription;

}  // namespace DataContracts

// A bought package that pays out over time.
struct DripPackage : IJsonReadable {
  std::int32_t UserRecurringRewardId = 0;
  std::int32_t RecurringRewardId = 0;
  DateTime CreatedAt;
  DateTime ExpiryDate;
  List<Ref<IRecurringReward>> RecurringRewards;  // null for types that never recur
  std::optional<TimeSpan> TimeToNextReward;

  void Read(const JsonValue& json) override;
};
using IDripPackage = const DripPackage;

}  // namespace Veltro
