/*
 * Turns the JSON of a progression meter into a record whose class depends on the reward it pays.
 * The factory picks the class by the reward type, the constructor of that class sets RewardType,
 * and Read fills in the rest. Rewards of meters come separately, as a list in a push, and the
 * answer to collecting carries the player.
 */
#pragma once

#include "contracts/registry/Errors.h"
#include "contracts/rewards/Reward.h"

namespace Veltro {

struct Player;

enum class ProgressionMeterStatus : std::int32_t { Unknown, InProgress, Complete };

// What fills a meter.
enum class TargetTrigger : std::int32_t { None, Unknown, CoinsWon, CoinsSpent, SpinsCount };

struct TargetTriggerFactory {
  // An unrecognised text such as "coins_lost" gives Unknown, so None is left to mean that no
  // trigger was sent.
  static TargetTrigger ToTrigger(const Text& text);  // never None
};

// Fills while the player plays and pays a reward when it is full.
struct ProgressionMeter : IJsonReadable {
  // With no default constructor, a meter can't be made before a subclass or caller names its
  // reward type.
  explicit ProgressionMeter(Veltro::RewardType type) : RewardType(type) {}

  ProgressionMeterStatus Status = ProgressionMeterStatus::Unknown;
  Veltro::TargetTrigger TargetTrigger = Veltro::TargetTrigger::None;
  Text MeterIcon;
  std::int64_t AccumulatedTargetValue = 0;
  std::int64_t TargetValue = 0;
  std::int64_t TimeRemaining = 0;  // seconds
  std::int64_t Amount = 0;
  std::int32_t Id = 0;
  Veltro::RewardType RewardType;

  void Read(const JsonValue& json) override;
};
using IProgressionMeter = const ProgressionMeter;

struct CoinsProgressionMeter : ProgressionMeter {
  CoinsProgressionMeter() : ProgressionMeter(Veltro::RewardType::Coins) {}
};

struct AllocatedItemProgressionMeter : ProgressionMeter {
  AllocatedItemProgressionMeter() : ProgressionMeter(Veltro::RewardType::AllocatedItem) {}

  // Read from "allocated_item_info".
  Ref<IAllocatedItem> Reward;

  void Read(const JsonValue& json) override;
};

struct ProgressionMeterFactory {
  // An unknown type such as "gems" also raises a warning; an absent one is silent.
  static Ref<IProgressionMeter> Create(const JsonValue& json);  // none for an absent or unknown type
};

struct ProgressionMeterReward : IJsonReadable {
  std::int32_t ProgressionMeterId = 0;
  std::int32_t UncollectedRewardId = 0;
  std::int64_t Amount = 0;
  Text MeterIcon;
  TargetTrigger Trigger = TargetTrigger::None;
  Veltro::RewardType RewardType = Veltro::RewardType::Unknown;

  void Read(const JsonValue& json) override;
};
using IProgressionMeterReward = const ProgressionMeterReward;

struct ProgressionMeterRewardPush : IJsonReadable {
  List<Ref<IProgressionMeterReward>> Rewards;

  void Read(const JsonValue& json) override;
};
using IProgressionMeterRewardPush = const ProgressionMeterRewardPush;

struct ProgressionMeterCollectedData : ErrorableData {
  // Read from the members of the answer itself, so {"balance": 5} gives a User whose Balance is 5.
  Ref<const Player> User;

  void Read(const JsonValue& json) override;
};
using IProgressionMeterCollectedData = const ProgressionMeterCollectedData;

}  // namespace Veltro
