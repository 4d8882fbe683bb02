/*
 * Declares the bonuses whose payout is a list of rewards, together with the records nested in
 * them. MiniBonus and ItemUnlockBonus extend ScheduledBonus and so have a waiting time;
 * RangeRewardBonus and OutOfCoinsBonus extend Bonus directly. Read fills all of them, and
 * ItemUnlockBonus can also gather its rewards into one list. Reward and AllocatedItem are merely
 * declared here, so code that looks inside them needs their own headers.
 */
#pragma once

#include "contracts/bonuses/ScheduledBonus.h"

namespace Veltro {

struct AllocatedItem;
struct Reward;

// Bonuses that pay rewards in place of an amount. Their lists of rewards hold null where a null was sent.

struct MiniBonusResultData : IJsonReadable {
  List<Ref<const Reward>> ReelRewards;
  // An empty optional stands for a null in the array, so an index here matches the index that was
  // sent.
  List<std::optional<std::int32_t>> ReelPrizes;
  List<Ref<const Reward>> FullReelSetRewards;

  void Read(const JsonValue& json) override;
};
using IMiniBonusResultData = const MiniBonusResultData;

struct MiniBonus : ScheduledBonus {
  bool ReadyToCollect = false;
  // Stays null when no result_data is sent, so check it before use.
  Ref<IMiniBonusResultData> ResultData;
  std::int32_t RecurrenceInterval = 0;  // seconds

  void Read(const JsonValue& json) override;
};

// Unknown is the value before reading and has no name in the resolver below. A new source type
// needs an entry in both places.
enum class ItemUnlockBonusSourceType : std::int32_t { Unknown, AllocatedItem };

inline constexpr auto ItemUnlockBonusSourceTypeResolver =
    NamesOf<ItemUnlockBonusSourceType>({{ItemUnlockBonusSourceType::AllocatedItem, "allocated_item"}});

struct ItemUnlockBonusSource : IJsonReadable {
  Text Id;
  ItemUnlockBonusSourceType SourceType = ItemUnlockBonusSourceType::Unknown;

  void Read(const JsonValue& json) override;
};
using IItemUnlockBonusSource = const ItemUnlockBonusSource;

// What one unlocked item brings.
struct ItemUnlockBonusItemReward : IJsonReadable {
  Ref<IItemUnlockBonusSource> Source;
  // AllRewards walks this list without checking it, which holds as long as Read demands the key.
  List<Ref<const Reward>> Rewards;

  void Read(const JsonValue& json) override;
};
using IItemUnlockBonusItemReward = const ItemUnlockBonusItemReward;

struct ItemUnlockBonusResultData : IJsonReadable {
  List<Ref<const Reward>> BaseRewards;
  // Unset when item_rewards was sent as null; AllRewards then stops after the base rewards.
  List<Ref<IItemUnlockBonusItemReward>> ItemRewards;

  void Read(const JsonValue& json) override;
};
using IItemUnlockBonusResultData = const ItemUnlockBonusResultData;

struct ItemUnlockBonus : ScheduledBonus {
  List<Ref<const AllocatedItem>> AllocatedItemSources;
  // Null when no result is there yet to read, in which case AllRewards returns an empty vector.
  Ref<IItemUnlockBonusResultData> ResultData;

  void Read(const JsonValue& json) override;
  // Null entries are carried over, so callers have to check each reward before using it.
  std::vector<Ref<const Reward>> AllRewards() const;  // the base rewards, then those of each item
};

// What the bonus pays from an amount on.
struct RangeRewardBonusRange : IJsonReadable {
  // A lower bound; the record holds no upper one.
  std::int32_t From = 0;
  List<Ref<const Reward>> Rewards;

  void Read(const JsonValue& json) override;
};
using IRangeRewardBonusRange = const RangeRewardBonusRange;

struct RangeRewardBonusSourceData : IJsonReadable {
  Text Type;

  void Read(const JsonValue& json) override;
};
using IRangeRewardBonusSourceData = const RangeRewardBonusSourceData;

enum class BonusSourceType : std::int32_t { Unknown, Currency };

inline constexpr auto BonusSourceTypeResolver =
    NamesOf<BonusSourceType>({{BonusSourceType::Currency, "currency"}});

struct RangeRewardBonusSource : IJsonReadable {
  std::int32_t MinAmount = 0;
  BonusSourceType SourceType = BonusSourceType::Unknown;
  Ref<IRangeRewardBonusSourceData> SourceData;

  void Read(const JsonValue& json) override;
};
using IRangeRewardBonusSource = const RangeRewardBonusSource;

struct RangeRewardBonus : Bonus {
  Ref<const Veltro::AllocatedItem> AllocatedItem;
  Ref<IRangeRewardBonusSource> Source;
  List<Ref<IRangeRewardBonusRange>> Ranges;
  // Read from the key collected_prizes, in OutOfCoinsBonus too. The list may be unset, since a
  // missing key is no error.
  List<Ref<const Reward>> CollectedRewards;

  void Read(const JsonValue& json) override;
};

struct OutOfCoinsAttempt : IJsonReadable {
  std::int32_t AttemptCount = 0;
  std::int32_t Chance = 0;

  void Read(const JsonValue& json) override;
};
using IOutOfCoinsAttempt = const OutOfCoinsAttempt;

struct OutOfCoinsConfiguration : IJsonReadable {
  List<Ref<IOutOfCoinsAttempt>> Attempts;
  List<Ref<const Reward>> Rewards;

  void Read(const JsonValue& json) override;
};
using IOutOfCoinsConfiguration = const OutOfCoinsConfiguration;

struct OutOfCoinsBonus : Bonus {
  bool ReadyToCollect = false;
  // Read keeps this promise by putting in a default first, so it does not cover an object that was
  // constructed but not read.
  Ref<IOutOfCoinsConfiguration> Configuration;  // never absent
  List<Ref<const Reward>> CollectedRewards;

  void Read(const JsonValue& json) override;
};

}  // namespace Veltro
