/*
 * Reads progression meters, their rewards and the answer to collecting one.
 * ProgressionMeterFactory::Create chooses the class by "reward_type", and that class reads the
 * fields shared through ProgressionMeter plus its own. Meters and rewards share
 * TargetTriggerFactory, which answers Unknown for a word it doesn't know instead of failing.
 */
#include "contracts/progress/ProgressionMeter.h"

#include "base/Format.h"
#include "contracts/player/Player.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

TargetTrigger TargetTriggerFactory::ToTrigger(const Text& text) {
  static constexpr auto Names = NamesOf<TargetTrigger>({{TargetTrigger::CoinsWon, "coins_won"},
                                                        {TargetTrigger::CoinsSpent, "coins_spent"},
                                                        {TargetTrigger::SpinsCount, "spins_count"}});
  // A null text takes the same way as an unlisted word: neither is found in the table, and both
  // end as Unknown.
  return Names.Find(text.value_or("")).value_or(TargetTrigger::Unknown);
}

void ProgressionMeter::Read(const JsonValue& json) {
  static constexpr auto Names = NamesOf<ProgressionMeterStatus>(
      {{ProgressionMeterStatus::InProgress, "in_progress"}, {ProgressionMeterStatus::Complete, "completed"}});
  Optional(json, "status", Status, Names);
  // Without the key the trigger keeps its earlier value, while an unlisted word sets it to
  // Unknown.
  if (const auto trigger = json.Find("target_trigger")) {
    TargetTrigger = TargetTriggerFactory::ToTrigger(trigger->AsText());
  }
  Optional(json, "meter_icon", MeterIcon);
  Optional(json, "accumulated_target_value", AccumulatedTargetValue);
  Optional(json, "target_value", TargetValue);
  Optional(json, "time_remaining", TimeRemaining);
  Optional(json, "reward_amount", Amount);
  Optional(json, "id", Id);
}

void AllocatedItemProgressionMeter::Read(const JsonValue& json) {
  ProgressionMeter::Read(json);
  // Adds the item to what the base has read, so the coin amount and the item can both be present.
  Nested<AllocatedItem>(json, "allocated_item_info", Reward);
}

Ref<IProgressionMeter> ProgressionMeterFactory::Create(const JsonValue& json) {
  static constexpr std::array Kinds{
      KindOf<IProgressionMeter, CoinsProgressionMeter>("coins"),
      KindOf<IProgressionMeter, AllocatedItemProgressionMeter>("allocated_item")};
  const auto type = json.Find("reward_type");
  // A meter without a reward type gives null silently. An unknown type gives null too, but with a
  // warning: "gems" logs "Unknown reward type gems". Callers must expect null in both cases.
  if (!type) return nullptr;
  const Text text = type->AsText();
  const auto meter = ReadKind(Kinds, text, json);
  if (!meter) {
    DataContracts::Logger::Warn.Raise("ProgressionMeterFactory", Format("Unknown reward type {0}", text));
  }
  return meter;
}

void ProgressionMeterReward::Read(const JsonValue& json) {
  Required(json, "progression_meter_id", ProgressionMeterId);
  Required(json, "uncollected_reward_id", UncollectedRewardId);
  Required(json, "amount", Amount);
  Required(json, "meter_icon", MeterIcon);
  // Here the key is read without the Find check that ProgressionMeter::Read makes.
  Trigger = TargetTriggerFactory::ToTrigger(json["target_trigger"].AsText());
  Required(json, "reward_type", RewardType, RewardTypeResolver);
}

void ProgressionMeterRewardPush::Read(const JsonValue& json) {
  EachItem<ProgressionMeterReward>(json, "progression_meter_rewards", Rewards,
                                   Absent::Empties | Absent::AlsoNoArray);
}

// The answer is the player's record itself.
void ProgressionMeterCollectedData::Read(const JsonValue& json) {
  // Both steps take the same json, so the fields of ErrorableData and those of the player lie side
  // by side in one object, not under a key of their own.
  ErrorableData::Read(json);
  User = ToObject<Player>(json);
}

}  // namespace Veltro
