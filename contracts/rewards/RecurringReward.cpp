#include "contracts/rewards/RecurringReward.h"

namespace Veltro {
namespace {

constexpr auto ExpirationUnits = NamesOf<TimeUnit>({{TimeUnit::Days, "days"}, {TimeUnit::Months, "months"}});

std::int64_t ReadAmount(const JsonValue& json) { return json["amount"].AsLong(); }

List<Ref<IRandomisedReward>> ReadCandidates(const JsonValue& json) {
  List<Ref<IRandomisedReward>> candidates;
  Items<RandomisedReward>(json, "value", candidates);
  return candidates;
}

// The reward's own object is also its value.
template <class T>
Ref<const T> ReadItself(const JsonValue& json) {
  return ToObject<T>(json);
}

template <class T>
Ref<IRecurringReward> Make(T (*parse)(const JsonValue&), const JsonValue& json) {
  const auto reward = MakeRef<RecurringRewardOf<T>>(parse);
  reward->Read(json);
  return reward;
}

// Of an array only. Those that never recur are null entries.
List<Ref<IRecurringReward>> ReadAll(const JsonValue& json, bool keepNulls) {
  const auto value = json.Find("recurring_rewards");
  if (!value || !value->IsArray()) return nullptr;
  std::vector<Ref<IRecurringReward>> rewards;
  for (const JsonValue item : value->EachItem()) {
    if (auto reward = RecurringReward::Create(item); reward || keepNulls)
      rewards.push_back(std::move(reward));
  }
  return MakeList(std::move(rewards));
}

}  // namespace

void RecurringReward::Read(const JsonValue& json) {
  Required(json, "type", Type, RewardTypeResolver);
  Flag(json, "auto_collect", AutoCollect);
  Flag(json, "recurring", Recurring);
  ParseItem(json);
}

Ref<IRecurringReward> RecurringReward::Create(const JsonValue& json) {
  switch (RewardTypeResolver.Create(json["type"].AsText())) {
    case RewardType::Coins:
    case RewardType::Corrim:
    case RewardType::ExtraCorrimBonus:
    case RewardType::Energy:
    case RewardType::Gems:
      return Make(&ReadAmount, json);
    case RewardType::AllocatedItem:
      return Make(&ReadItself<AllocatedItem>, json);
    case RewardType::Badge:
      return Make(&ReadItself<Badge>, json);
    case RewardType::Tokens:
      return Make(&ReadItself<Tokens>, json);
    case RewardType::Random:
      return Make(&ReadCandidates, json);
    case RewardType::LiveOpsCollectible:
      return Make(&ReadItself<LiveOpsCollectible>, json);
    case RewardType::RewardPack:
      return Make(&ReadItself<RewardPack>, json);
    default:
      return nullptr;
  }
}

void RecurringRewardPackage::Read(const JsonValue& json) {
  Required(json, "recurring_reward_id", RecurringRewardId);
  Required(json, "expiration_period", ExpirationPeriod);
  Required(json, "expiration_type", ExpirationType, ExpirationUnits);
  const auto rewards = ReadAll(json, false);
  RecurringRewards = rewards ? rewards : MakeList<Ref<IRecurringReward>>({});
}

void DataContracts::Subscription::Read(const JsonValue& json) {
  Optional(json, "user_subscription_id", UserSubscriptionId);
  Optional(json, "catalog_id", CatalogId);
  Optional(json, "product_id", ProductId);
  EpochDate(json, "next_billing_date", NextBillingDate);
  if (const auto status = json.Find("status")) {
    const std::int32_t number = status->AsInt();
    Status =
        number == 1 || number == 2 ? static_cast<SubscriptionStatus>(number) : SubscriptionStatus::NOTHING;
  }
  Duration(json, "seconds_to_next_reward", TimeToNextReward);
  RecurringRewards = ReadAll(json, false);
}

void DripPackage::Read(const JsonValue& json) {
  Optional(json, "user_recurring_reward_id", UserRecurringRewardId);
  Optional(json, "recurring_reward_id", RecurringRewardId);
  EpochDate(json, "expiry_date", ExpiryDate);
  EpochDate(json, "created_at", CreatedAt);
  RecurringRewards = ReadAll(json, true);
  Duration(json, "seconds_to_next_reward", TimeToNextReward);
}

}  // namespace Veltro
