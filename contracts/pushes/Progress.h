/*
 * Holds what the backend pushes about battle passes, stashes and an unlocked season. Messages own
 * a list of passes or stashes, and a pass owns its source, tiers and rewards. Current values stand
 * next to previous ones, so a reader can tell what changed without keeping the last push. The
 * resolvers turn the texts of the wire into the enumerations.
 */
#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

// A declaration is enough for the Ref below; code that reads the rewards needs the full type.
struct RewardsData;

// Unknown has to stay member 0, since that is what a resolver gives for null and for texts it
// doesn't list.
enum class BattlePassSourceType : std::int32_t { Unknown, Currency };
enum class BattlePassTierStatus : std::int32_t { Unknown, Locked, Unlocked };

inline constexpr auto BattlePassSourceTypeResolver =
    NamesOf<BattlePassSourceType>({{BattlePassSourceType::Currency, "currency"}});
// A new status needs an entry here as well as a member above, or its text reads as Unknown.
inline constexpr auto BattlePassTierStatusResolver = NamesOf<BattlePassTierStatus>(
    {{BattlePassTierStatus::Locked, "locked"}, {BattlePassTierStatus::Unlocked, "unlocked"}});

struct BattlePassSourceData : IJsonReadable {
  Text Type;

  void Read(const JsonValue& json) override;
};
using IBattlePassSourceData = const BattlePassSourceData;

// What moves a battle pass.
struct BattlePassSource : IJsonReadable {
  BattlePassSourceType Type = BattlePassSourceType::Unknown;
  Ref<IBattlePassSourceData> Data;

  void Read(const JsonValue& json) override;
};
using IBattlePassSource = const BattlePassSource;

struct BattlePassTier : IJsonReadable {
  std::int32_t Id = 0;
  Text DisplayName;
  BattlePassTierStatus Status = BattlePassTierStatus::Unknown;
  // Also Unknown when the push didn't say, so it can't be told apart from an unrecognised text.
  BattlePassTierStatus PreviousStatus = BattlePassTierStatus::Unknown;

  void Read(const JsonValue& json) override;
};
using IBattlePassTier = const BattlePassTier;

struct BattlePass : IJsonReadable {
  std::int32_t Id = 0;
  Ref<IBattlePassSource> Source;
  std::int32_t CurrentAmmount = 0;
  std::int32_t PreviousAmmount = 0;
  std::int32_t CurrentLevel = 0;
  std::int32_t PreviousLevel = 0;
  // Null when the push has no array of tiers, so check it before going through it.
  List<Ref<IBattlePassTier>> Tiers;
  Ref<const RewardsData> Rewards;

  void Read(const JsonValue& json) override;
};
using IBattlePass = const BattlePass;

struct BattlePassProgressMessage : IJsonReadable {
  // In UTC, whatever offset the text had.
  DateTime Timestamp;
  std::int64_t PlatformAccountId = 0;
  Text Event;
  List<Ref<IBattlePass>> BattlePasses;

  void Read(const JsonValue& json) override;
};
using IBattlePassProgressMessage = const BattlePassProgressMessage;

// Its reward grows tier by tier.
struct Stash : IJsonReadable {
  std::int32_t Id = 0;
  std::int32_t CurrentTier = 0;
  // Reward amounts of a stash need 64 bits: 5000000000 is a normal value, and 32 bits end at
  // 2147483647.
  std::int64_t CurrentRewardAmmount = 0;
  std::int32_t PreviousTier = 0;
  std::int64_t PreviousRewardAmount = 0;

  void Read(const JsonValue& json) override;
};
using IStash = const Stash;

struct StashesProgressMessage : IJsonReadable {
  DateTime Timestamp;
  std::int64_t PlatformAccountId = 0;
  Text Event;
  // Holds no null items, but is itself null when no array was sent.
  List<Ref<IStash>> Stashes;

  void Read(const JsonValue& json) override;
};
using IStashesProgressMessage = const StashesProgressMessage;

// Tells nothing but that it happened.
struct SeasonUnlockedPush : IJsonReadable {
  // Reads nothing, so whatever JSON arrives gives a record, and having one is the whole message.
  void Read(const JsonValue&) override {}
};
using ISeasonUnlockedPush = const SeasonUnlockedPush;

}  // namespace Veltro
