/*
 * Describes an item that a player holds: its kind, the games it applies to, and how it expires and
 * may be used. The name tables at the end of the struct turn the words of the JSON into the enums,
 * and Read uses them.
 */
#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

enum class AllocatedItemType : std::int32_t {
  Unknown,
  GameUnlock,
  XpMultiplier,
  Label,
  CorrimMultiplier,
  CoinsPurchaseMultiplier,
  BonusUnlock,
  FreeSpins,
  BattlePassTierUnlock
};
// None means that no expiration type was given, while Never is a stated answer. None has no word
// in the table below.
enum class ExpirationType : std::int32_t { None, WithinPeriod, Never };
enum class UsageType : std::int32_t { Unknown, SingleUse, MultiUse };

// Something that the player may use, for a while or for good.
struct AllocatedItem : IJsonReadable {
  Text Id;
  AllocatedItemType ItemType = AllocatedItemType::Unknown;
  Text InternalName;
  Text Description;
  List<std::int32_t> GameIds;  // each once
  Text AssetId;
  std::optional<bool> Active;
  // Unset when missing or null, which is not the same as 0 seconds left.
  std::optional<std::int64_t> SecondsToExpire;
  std::optional<std::int64_t> OriginalExpirationInSeconds;
  // The member hides the enum of the same name within the struct, so the type is written with
  // Veltro in front, here and in the tables below. UsageType needs the same.
  Veltro::ExpirationType ExpirationType = Veltro::ExpirationType::None;
  std::optional<double> Value;
  std::optional<DateTime> ExpirationTime;
  Veltro::UsageType UsageType = Veltro::UsageType::Unknown;

  void Read(const JsonValue& json) override;

  // Unknown is left out, so a new kind reads as Unknown until it has an entry here.
  static constexpr auto AllocatedItemTypeFactory =
      NamesOf<AllocatedItemType>({{AllocatedItemType::GameUnlock, "game_unlock"},
                                  {AllocatedItemType::XpMultiplier, "xp_multiplier"},
                                  {AllocatedItemType::Label, "label"},
                                  {AllocatedItemType::CorrimMultiplier, "corrim_multiplier"},
                                  {AllocatedItemType::CoinsPurchaseMultiplier, "coins_purchase_multiplier"},
                                  {AllocatedItemType::BonusUnlock, "bonus_unlock"},
                                  {AllocatedItemType::FreeSpins, "free_spins"},
                                  {AllocatedItemType::BattlePassTierUnlock, "battle_pass_tier_unlock"}});
  static constexpr auto ExpirationTypeFactory = NamesOf<Veltro::ExpirationType>(
      {{Veltro::ExpirationType::WithinPeriod, "within_period"}, {Veltro::ExpirationType::Never, "never"}});
  static constexpr auto UsageTypeFactory = NamesOf<Veltro::UsageType>(
      {{Veltro::UsageType::SingleUse, "single_use"}, {Veltro::UsageType::MultiUse, "multi_use"}});
};
using IAllocatedItem = const AllocatedItem;

}  // namespace Veltro
