/*
 * Reads recurring rewards and the packages and subscriptions that list them. Create picks the
 * class by "type"; the object then reads its common members and leaves the content to ParseItem.
 * The three owners get their lists from ReadAll but treat gaps differently: packages and
 * subscriptions drop entries without a class, while drip packages keep them as none.
 */
#include "contracts/rewards/RecurringReward.h"

namespace Veltro {
namespace {

constexpr auto ExpirationUnits = NamesOf<TimeUnit>({{TimeUnit::Days, "days"}, {TimeUnit::Months, "months"}});

// Of an array only. Those that never recur are null entries.
List<Ref<IRecurringReward>> ReadAll(const JsonValue& json, bool keepNulls) {
  // An absent key and a value that is no array both give none, which differs from the empty list
  // that an empty array gives.
  const auto value = json.Find("recurring_rewards");
  if (!value || !value->IsArray()) return nullptr;
  std::vector<Ref<IRecurringReward>> rewards;
  for (const JsonValue item : value->EachItem()) {
    // Of three entries whose second has no class, keepNulls gives three with none in the middle,
    // so positions still match the JSON; otherwise two are left. An entry that throws ends the
    // whole read.
    if (auto reward = RecurringReward::Create(item); reward || keepNulls)
      rewards.push_back(std::move(reward));
  }
  return MakeList(std::move(rewards));
}

}  // namespace

// Serves AwardOf<std::int64_t> as well. A missing amount throws instead of counting as 0.
void ReadContents(const JsonValue& json, std::int64_t& amount) { Required(json, "amount", amount); }

void ReadContents(const JsonValue& json, List<Ref<IRandomisedReward>>& candidates) {
  Items<RandomisedReward>(json, "value", candidates);
}

void RecurringReward::Read(const JsonValue& json) {
  Required(json, "type", Type, RewardTypeResolver);
  Flag(json, "auto_collect", AutoCollect);
  Flag(json, "recurring", Recurring);
  // Gets the whole object, unlike an award, whose content stands apart under "award_data".
  ParseItem(json);
}

Ref<IRecurringReward> RecurringReward::Create(const JsonValue& json) {
  switch (RewardTypeResolver.Create(json["type"].AsText())) {
    case RewardType::Coins:
    case RewardType::Corrim:
    case RewardType::ExtraCorrimBonus:
    case RewardType::Energy:
    case RewardType::Gems:
      return ToObject<RecurringRewardOf<std::int64_t>>(json);
    case RewardType::AllocatedItem:
      return ToObject<RecurringRewardOf<Ref<IAllocatedItem>>>(json);
    case RewardType::Badge:
      return ToObject<RecurringRewardOf<Ref<IBadge>>>(json);
    case RewardType::Tokens:
      return ToObject<RecurringRewardOf<Ref<ITokens>>>(json);
    case RewardType::Random:
      return ToObject<RecurringRewardOf<List<Ref<IRandomisedReward>>>>(json);
    case RewardType::LiveOpsCollectible:
      return ToObject<RecurringRewardOf<Ref<ILiveOpsCollectible>>>(json);
    case RewardType::RewardPack:
      return ToObject<RecurringRewardOf<Ref<IRewardPack>>>(json);
    // Also takes in types that are known but have no recurring class. ReadAll decides whether the
    // none is kept.
    default:
      return nullptr;
  }
}

void RecurringRewardPackage::Read(const JsonValue& json) {
  Required(json, "recurring_reward_id", RecurringRewardId);
  Required(json, "expiration_period", ExpirationPeriod);
  Required(json, "expiration_type", ExpirationType, ExpirationUnits);
  const auto rewards = ReadAll(json, false);
  // Never none, so a package's list can be walked without a check. The other two owners keep none
  // when no array was sent.
  RecurringRewards = rewards ? rewards : EmptyList();
}

void DataContracts::Subscription::Read(const JsonValue& json) {
  Optional(json, "user_subscription_id", UserSubscriptionId);
  Optional(json, "catalog_id", CatalogId);
  Optional(json, "product_id", ProductId);
  EpochDate(json, "next_billing_date", NextBillingDate);
  if (const auto status = json.Find("status")) {
    const std::int32_t number = status->AsInt();
    // Only 1 and 2 are cast; another number, such as 7, becomes NOTHING instead of a value without
    // a name.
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
