#pragma once

#include <variant>

#include "contracts/registry/Writing.h"

namespace Veltro {

struct Reward;
enum class RewardSourceType : std::int32_t;

// What an event tells beside its fixed members. An absent text is null.
using EventArgument = std::variant<Text, bool, std::int32_t, std::uint32_t, std::int64_t, std::uint64_t,
                                   float, double, DateTime, TimeSpan>;

// An event of the app's analytics. Its sender fills it, and it is written once.
struct EventData : WritableRecord {
  static constexpr DateTime NoTime = DateTime::FromUnixSeconds(0);

  DateTime Timestamp = NoTime;  // UTC, as its text says
  Text Location;
  Text ActionType;
  Text ItemType;
  Text ItemId;
  Text ArgumentType;
  std::int64_t ArgumentChange = 0;
  std::int64_t ArgumentNewValue = 0;
  Text DeviceOs;
  Text Network;
  Text DeviceHighLevel;
  std::vector<std::pair<std::string, EventArgument>> CustomArguments;  // each name once

  // Adds it if it isn't there: event->Argument("success") = true;
  EventArgument& Argument(std::string_view name);

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IEventData = EventData;

// Pushed when an event of the backend has granted a reward.
struct EventActionTriggered : IJsonReadable {
  DateTime Timestamp;
  std::int64_t PlatformAccountId = 0;
  Text Event;
  RewardSourceType Source{};
  Ref<const Reward> CollectedReward;

  void Read(const JsonValue& json) override;
};
using IEventActionTriggered = const EventActionTriggered;

}  // namespace Veltro
