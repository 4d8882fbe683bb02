/*
 * Reads the bonuses that can be collected after a wait. ScheduledBonus::Read turns the seconds
 * left into a point in time; the derived types call it first, then read their own members from the
 * same object. The two tiered bonuses share BonusTier and differ in what they count, visits or
 * friends.
 */
#include "contracts/bonuses/ScheduledBonus.h"

#include "base/Clock.h"
#include "contracts/bonuses/Vault.h"

namespace Veltro {
namespace {

// The member has to be there, but may be null.
void ReadNullable(const JsonValue& json, std::string_view key, std::optional<std::int64_t>& field) {
  const JsonValue value = json[key];
  // A null leaves the field as it was, which is empty in a fresh record.
  if (!value.IsNull()) field = value.AsLong();
}

}  // namespace

void ScheduledBonus::Read(const JsonValue& json) {
  Bonus::Read(json);
  NonNull(json, "time_left", TimeLeft);
  // The JSON carries a span, not a date, so the wait is tied to the moment of reading: 90 seconds
  // left at 12:00:00 expire at 12:01:30. Both fields use one clock reading, so they differ by
  // exactly the time left.
  ReceivedAt = Clock::Current().UtcNow();
  // Without a time left the wait counts as over at once, while TimeLeft itself stays empty.
  ExpirationDate = ReceivedAt + TimeSpan::FromSeconds(TimeLeft.value_or(0));
}

void RewardBonus::Read(const JsonValue& json) {
  ScheduledBonus::Read(json);
  Required(json, "recurrence_interval", RecurrenceInterval);
  EachKnownItem(json, "prizes", Prizes, &CoinRewardPrizeValue::Create, Absent::Fails);
  EachKnownItem(json, "collected_prizes", CollectedPrizes, &CoinRewardPrizeValue::Create);
}

void SpinWheelBonusPrize::Read(const JsonValue& json) {
  Optional(json, "amount", Amount);
  Optional(json, "segment_type", SegmentType);
}

void SpinWheelBonus::Read(const JsonValue& json) {
  ScheduledBonus::Read(json);
  // Here prizes holds plain numbers, not objects as in RewardBonus; the objects come in
  // prizes_array.
  EachItemBy(json, "prizes", Prizes, &JsonValue::AsLong, Absent::Fails);
  EachItem<SpinWheelBonusPrize>(json, "prizes_array", PrizesArray, Absent::Empties);
  Required(json, "selected_prize_index", SelectedPrizeIndex);
}

void TimeBonus::Read(const JsonValue& json) {
  ScheduledBonus::Read(json);
  Required(json, "bars_count", BarsCount);
  Required(json, "recurrence_interval", RecurrenceInterval);
  Optional(json, "collected_amount", CollectedAmount);
}

void BonusTier::Read(const JsonValue& json) {
  Required(json, "start", Start);
  ReadNullable(json, "end", End);
  ReadNullable(json, "total", Total);
  Required(json, "current", Current);
  Required(json, "number", Number);
  NonNull(json, "per_day", PerUnit);
  // One field serves both units. If per_day has a value, per_friend is not looked at.
  if (!PerUnit) NonNull(json, "per_friend", PerUnit);
}

void DailyReturnBonus::Read(const JsonValue& json) {
  ScheduledBonus::Read(json);
  EachItem<BonusTier>(json, "tiers", Tiers, Absent::Fails);
  Required(json, "visits", VisitCount);
}

void FriendsBonus::Read(const JsonValue& json) {
  ScheduledBonus::Read(json);
  EachItem<BonusTier>(json, "tiers", Tiers, Absent::Fails);
  Required(json, "friends", FriendsCount);
}

}  // namespace Veltro
