/*
 * Reads the bonuses that pay rewards, with their results, sources and settings. The bonus types
 * run the Read of their base on the same object first, then take their own members and hand nested
 * objects to the records declared for them. Reward::Create builds the single rewards throughout.
 * The Absent argument of a list or nested record says how a missing value is treated.
 */
#include "contracts/bonuses/RewardingBonus.h"

#include "base/Format.h"
#include "contracts/rewards/Reward.h"

namespace Veltro {
namespace {

// Unwraps a source that is sent as a type beside a value, and returns the value. A type other than
// allocated_item throws instead of giving null, so it cannot pass unnoticed.
Ref<IAllocatedItem> ReadSource(const JsonValue& json) {
  const Text type = json["type"].AsText();
  if (type != "allocated_item") {
    throw ArgumentException(Format("No support exists UnlockedBonus source with type id: {0}", type));
  }
  return ToObject<AllocatedItem>(json["value"]);
}

}  // namespace

void MiniBonusResultData::Read(const JsonValue& json) {
  // A null item becomes an empty optional, which keeps the positions: 5, null, 7 gives three
  // entries with the middle one empty.
  const auto readPrize = [](const JsonValue& item) {
    return item.IsNull() ? std::nullopt : std::optional(item.AsInt());
  };
  EachItemBy(json, "reel_rewards", ReelRewards, &Reward::Create, Absent::AlsoNoArray);
  EachItemBy(json, "reel_prizes", ReelPrizes, readPrize, Absent::AlsoNoArray);
  EachItemBy(json, "full_reel_set_rewards", FullReelSetRewards, &Reward::Create, Absent::AlsoNoArray);
}

void MiniBonus::Read(const JsonValue& json) {
  ScheduledBonus::Read(json);
  Required(json, "ready_to_collect", ReadyToCollect);
  Nested<MiniBonusResultData>(json, "result_data", ResultData);
  Optional(json, "recurrence_interval", RecurrenceInterval);
}

void ItemUnlockBonusSource::Read(const JsonValue& json) {
  Required(json, "id", Id);
  Required(json, "type", SourceType, ItemUnlockBonusSourceTypeResolver);
}

void ItemUnlockBonusItemReward::Read(const JsonValue& json) {
  Nested<ItemUnlockBonusSource>(json, "source", Source, Absent::Fails);
  EachItemBy(json, "rewards", Rewards, &Reward::Create, Absent::Fails);
}

void ItemUnlockBonusResultData::Read(const JsonValue& json) {
  EachItemBy(json, "base_rewards", BaseRewards, &Reward::Create, Absent::Fails);
  // The key has to be there, but may be null. A null leaves ItemRewards unset, which AllRewards
  // checks for.
  if (!json["item_rewards"].IsNull()) Items<ItemUnlockBonusItemReward>(json, "item_rewards", ItemRewards);
}

void ItemUnlockBonus::Read(const JsonValue& json) {
  ScheduledBonus::Read(json);
  EachItemBy(json, "sources", AllocatedItemSources, &ReadSource);
  Nested<ItemUnlockBonusResultData>(json, "result_data", ResultData, Absent::AlsoNull);
}

// Flattens the result into one list and gives an empty one when there is no result. With base
// rewards A and B and two items that bring C and D, it returns A, B, C, D.
std::vector<Ref<IReward>> ItemUnlockBonus::AllRewards() const {
  std::vector<Ref<IReward>> all;
  // Dereferences the list without a check. This relies on base_rewards and the rewards of each
  // item being read with Absent::Fails; if either becomes optional, a check is needed here.
  const auto add = [&all](const List<Ref<IReward>>& rewards) {
    all.insert(all.end(), rewards->begin(), rewards->end());
  };
  if (!ResultData) return all;
  add(ResultData->BaseRewards);
  if (!ResultData->ItemRewards) return all;
  for (const auto& item : *ResultData->ItemRewards) add(item->Rewards);
  return all;
}

void RangeRewardBonusRange::Read(const JsonValue& json) {
  Required(json, "from", From);
  EachItemBy(json, "rewards", Rewards, &Reward::Create);
}

void RangeRewardBonusSourceData::Read(const JsonValue& json) { Required(json, "type", Type); }

void RangeRewardBonusSource::Read(const JsonValue& json) {
  Required(json, "min_amount", MinAmount);
  Required(json, "source_type", SourceType, BonusSourceTypeResolver);
  Nested<RangeRewardBonusSourceData>(json, "source_data", SourceData, Absent::Fails);
}

void RangeRewardBonus::Read(const JsonValue& json) {
  Bonus::Read(json);
  // The type needs its namespace because the field AllocatedItem hides it inside this struct.
  Nested<Veltro::AllocatedItem>(json, "allocated_item", AllocatedItem, Absent::Fails);
  Nested<RangeRewardBonusSource>(json, "reward_source", Source, Absent::Fails);
  Items<RangeRewardBonusRange>(json, "reward_ranges", Ranges);
  EachItemBy(json, "collected_prizes", CollectedRewards, &Reward::Create, Absent::AlsoNoArray);
}

void OutOfCoinsAttempt::Read(const JsonValue& json) {
  Optional(json, "attempt_count", AttemptCount);
  Optional(json, "chance", Chance);
}

void OutOfCoinsConfiguration::Read(const JsonValue& json) {
  Items<OutOfCoinsAttempt>(json, "attempts", Attempts);
  EachItemBy(json, "rewards", Rewards, &Reward::Create, Absent::Empties | Absent::AlsoNoArray);
}

void OutOfCoinsBonus::Read(const JsonValue& json) {
  Bonus::Read(json);
  Optional(json, "ready_to_collect", ReadyToCollect);
  // The default goes in first, so that a configuration exists even when the key is missing. With
  // the two lines swapped, it would replace what was just read.
  Configuration = MakeRef<OutOfCoinsConfiguration>();
  Nested<OutOfCoinsConfiguration>(json, "configuration", Configuration);
  EachItemBy(json, "collected_prizes", CollectedRewards, &Reward::Create, Absent::AlsoNoArray);
}

}  // namespace Veltro
