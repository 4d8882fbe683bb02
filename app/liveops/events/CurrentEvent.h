/*
 * Holds the server's answer about the events a player has now, along with the settings for two
 * push channels. Each record can be read from JSON and written again, and nested ones are held by
 * reference to const, so whoever gets the answer cannot change them. An optional without a value,
 * a null text or a null reference stands for something the server left out, which differs from 0,
 * false or an empty object.
 */
#pragma once

#include "contracts/registry/Writing.h"

// The live-operations server's own records.
namespace Veltro::LiveOps {

// What the player collects during an event.
struct Balance : WritableRecord {
  std::optional<bool> Enabled;
  Text Name;
  // 64 bits, because amounts go beyond 32: 5000000000 is above the 2147483647 that an int32 can
  // hold.
  std::optional<std::int64_t> Amount;
  std::optional<std::int64_t> MaxLimit;
  Text ImageUrl;
  std::optional<std::int32_t> ImageWidth;
  std::optional<std::int32_t> ImageHeight;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IBalance = const Balance;

struct Progress : WritableRecord {
  std::optional<bool> Enabled;
  // Takes fractions such as 12.5, unlike ProgressPercentage in ActiveEvents, which is whole.
  std::optional<float> Percent;
  Text ImageUrl;
  std::optional<bool> ResetOnCompletion;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IProgress = const Progress;

enum class StatusEnum : std::int32_t { REQUIRES_OPT_IN, IN_PROGRESS, COMPLETED, COMPLETED_REPLAYABLE };

// Turns names into values when reading and back when writing. A new status needs an entry here
// too, as a name without one makes reading fail.
inline constexpr Converter StatusEnumConverter(
    NamesOf<StatusEnum>({{StatusEnum::REQUIRES_OPT_IN, "requires_opt_in"},
                         {StatusEnum::IN_PROGRESS, "in_progress"},
                         {StatusEnum::COMPLETED, "completed"},
                         {StatusEnum::COMPLETED_REPLAYABLE, "completed_replayable"}}));

struct ActiveEvents : WritableRecord {
  std::optional<std::int32_t> Id;
  Text InternalName;
  std::optional<StatusEnum> Status;
  std::optional<std::int32_t> ProgressPercentage;
  std::optional<std::int32_t> CompletedAmount;
  std::optional<std::int32_t> OverallAmount;
  std::optional<bool> FirstOpen;
  Text EventInstance;
  Text EventButtonUrl;
  std::optional<std::int32_t> EventButtonWidth;
  std::optional<std::int32_t> EventButtonHeight;
  Text EventNotificationUrl;
  std::optional<std::int32_t> EventNotificationWidth;
  std::optional<std::int32_t> EventNotificationHeight;
  std::optional<DateTime> EndDate;
  std::optional<std::int32_t> UncollectedRewards;
  // Null if the server sent none, so test it before going through the tags.
  List<Text> Tags;
  std::optional<std::int32_t> UnseenCollectibles;
  Text EventRewardUrl;
  std::optional<std::int32_t> EventRewardHeight;
  std::optional<std::int32_t> EventRewardWidth;
  Ref<IBalance> Balance;
  Ref<IProgress> Progress;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;  // EndDate in ticks, for people only
};
using IActiveEvents = const ActiveEvents;

struct ModelEvent : WritableRecord {
  List<Ref<IActiveEvents>> ActiveEvents;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IModelEvent = const ModelEvent;

// Where changes are pushed.
struct PushSettings : WritableRecord {
  Text Url;
  Text SecureUrl;
  Text Channel;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IPushSettings = const PushSettings;

struct CurrentEvent : WritableRecord {
  // Null unless the server sent an object under its key; the same holds for both push settings.
  Ref<IModelEvent> Events;
  Ref<IPushSettings> Faye;
  Ref<IPushSettings> WsChannel;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ICurrentEvent = const CurrentEvent;

}  // namespace Veltro::LiveOps
