#pragma once

#include "contracts/bonuses/Bonus.h"

namespace Veltro {

struct CoinRewardPrizeValue;

// A bonus that can be collected after a while.
struct ScheduledBonus : Bonus {
  std::optional<std::int32_t> TimeLeft;  // seconds
  DateTime ReceivedAt;                   // UTC, by the device's clock
  DateTime ExpirationDate;               // when the waiting ends

  void Read(const JsonValue& json) override;
};
using IScheduledBonus = const ScheduledBonus;

// Pays one of several prizes.
struct RewardBonus : ScheduledBonus {
  std::int32_t RecurrenceInterval = 0;  // seconds
  List<Ref<const CoinRewardPrizeValue>> Prizes;
  List<Ref<const CoinRewardPrizeValue>> CollectedPrizes;

  void Read(const JsonValue& json) override;
};
using IRewardBonus = const RewardBonus;

struct DailyRewardBonus : RewardBonus {};
struct InstantRewardBonus : RewardBonus {};
struct TurboRewardBonus : RewardBonus {};
using IDailyRewardBonus = const DailyRewardBonus;
using IInstantRewardBonus = const InstantRewardBonus;
using ITurboRewardBonus = const TurboRewardBonus;

// A segment of the wheel.
struct SpinWheelBonusPrize : IJsonReadable {
  std::int64_t Amount = 0;
  Text SegmentType;

  void Read(const JsonValue& json) override;
};
using ISpinWheelBonusPrize = const SpinWheelBonusPrize;

struct SpinWheelBonus : ScheduledBonus {
  List<std::int64_t> Prizes;
  List<Ref<ISpinWheelBonusPrize>> PrizesArray;
  std::int32_t SelectedPrizeIndex = 0;

  void Read(const JsonValue& json) override;
};
using ISpinWheelBonus = const SpinWheelBonus;

// Fills bar by bar while the player waits.
struct TimeBonus : ScheduledBonus {
  std::int32_t BarsCount = 0;
  std::int32_t RecurrenceInterval = 0;  // seconds
  std::int64_t CollectedAmount = 0;

  void Read(const JsonValue& json) override;
};
using ITimeBonus = const TimeBonus;

struct BonusTier : IJsonReadable {
  std::int64_t Start = 0;
  std::optional<std::int64_t> End;
  std::optional<std::int64_t> Total;
  bool Current = false;
  std::int32_t Number = 0;
  std::optional<std::int64_t> PerUnit;  // a day or a friend

  void Read(const JsonValue& json) override;
};
using IBonusTier = const BonusTier;

// What the bonuses share that pay more the higher a count is.
struct TieredBonusMembers {
  List<Ref<IBonusTier>> Tiers;
};
using ITieredBonus = const TieredBonusMembers;

struct DailyReturnBonus : ScheduledBonus, TieredBonusMembers {
  std::int32_t VisitCount = 0;

  void Read(const JsonValue& json) override;
};
using IDailyReturnBonus = const DailyReturnBonus;

struct FriendsBonus : ScheduledBonus, TieredBonusMembers {
  std::int32_t FriendsCount = 0;

  void Read(const JsonValue& json) override;
};
using IFriendsBonus = const FriendsBonus;

}  // namespace Veltro
