/*
 * Turns analytics events into flat JSON objects and back: fixed members first, in a set order,
 * then the custom arguments with a prefix before each name. WriteValue picks the form of an
 * argument by the type the variant holds. Reading stores such arguments as text, so a number 13
 * that is read comes out as "13" when written again. EventActionTriggered has only a reading side.
 */
#include "contracts/analytics/EventData.h"

#include <charconv>
#include <cmath>
#include <cstdio>

#include "contracts/rewards/Reward.h"

namespace Veltro {
namespace {

constexpr std::string_view ArgumentPrefix = "arg_";

// "-1.02:03:04.0050000"; days and fraction only where there are any.
std::string SpanText(TimeSpan span) {
  // The parts of a negative span are negative too, so the sign is written once here and each part
  // goes in without it.
  std::string text = span < TimeSpan() ? "-" : "";
  if (const int days = std::abs(span.Days())) text += std::to_string(days) + ".";
  char part[16];
  std::snprintf(part, sizeof part, "%02d:%02d:%02d", std::abs(span.Hours()), std::abs(span.Minutes()),
                std::abs(span.Seconds()));
  text += part;
  // Zeros on the left are kept since the place counts: 50 ticks give ".0000050".
  if (const int fraction = std::abs(static_cast<int>(span.Ticks() % TimeSpan::TicksPerSecond))) {
    std::snprintf(part, sizeof part, ".%07d", fraction);
    text += part;
  }
  return text;
}

template <class T>
void WriteValue(JsonWriter& json, const T& value) {
  if constexpr (std::same_as<T, DateTime>) {
    json.Value(value.UniversalText());
  } else if constexpr (std::same_as<T, TimeSpan>) {
    json.Value(SpanText(value));
  } else if constexpr (std::floating_point<T>) {
    // The backend is used to this many digits, and to a capital E.
    constexpr int digits = std::same_as<T, float> ? 7 : 15;
    char text[32];
    const auto end = std::to_chars(text, std::end(text), value, std::chars_format::general, digits);
    // Parsing the finished text lets it go out as a bare number, so 1e20 becomes 1E+20 without
    // quotes. JSON has no infinity or NaN; they become null, and their text is never parsed.
    std::isfinite(value) ? json.Value(*KeptJson::Parse(ToUpper({text, end.ptr}))) : json.Null();
  } else {
    json.Value(value);
  }
}

// Seconds since 1970, or the text that Write gives.
DateTime ReadTime(const JsonValue& json) {
  const bool isDate = json.IsString() && DateTime::Parse(json.StringView());
  return isDate ? ToDateTime(json) : json.AsUnixTime();
}

}  // namespace

EventArgument& EventData::Argument(std::string_view name) {
  // A new name goes to the end, which fixes its place in the written text. Adding one may move the
  // list, so a reference from an earlier call must not be kept across it.
  const auto found = std::ranges::find(CustomArguments, name, &std::pair<std::string, EventArgument>::first);
  return found == CustomArguments.end() ? CustomArguments.emplace_back(name, Text()).second : found->second;
}

void EventData::Read(const JsonValue& json) {
  // Network, DeviceHighLevel and the custom arguments aren't reset, so they outlast a second Read
  // unless the new JSON sets them.
  Timestamp = NoTime;
  Location = ActionType = ItemType = ItemId = ArgumentType = DeviceOs = std::nullopt;
  ArgumentChange = ArgumentNewValue = 0;
  if (const auto time = json.Find("timestamp")) Timestamp = ReadTime(*time);
  Optional(json, "location", Location);
  Optional(json, "action_type", ActionType);
  Optional(json, "item_type", ItemType);
  Optional(json, "item_id", ItemId);
  Optional(json, "argument_type", ArgumentType);
  Optional(json, "argument_change", ArgumentChange);
  Optional(json, "argument_new_value", ArgumentNewValue);
  Optional(json, "device_os", DeviceOs);
  Optional(json, "network", Network);
  Optional(json, "device_high_level", DeviceHighLevel);
  for (const auto& [name, value] : json.EachMember()) {
    if (name.starts_with(ArgumentPrefix)) Argument(name.substr(ArgumentPrefix.size())) = value.AsText();
  }
}

void EventData::Write(JsonWriter& json) const {
  // NoTime is second 0, so an event whose time was never set has no timestamp member.
  if (Timestamp.UnixSeconds() != 0) json.Key("timestamp").Value(Timestamp.UniversalText());
  WriteOptional(json, "location", Location);
  WriteOptional(json, "action_type", ActionType);
  WriteOptional(json, "item_type", ItemType);
  WriteOptional(json, "item_id", ItemId);
  WriteOptional(json, "argument_type", ArgumentType);
  WriteOptional(json, "argument_change", ArgumentChange);
  WriteOptional(json, "argument_new_value", ArgumentNewValue);
  WriteOptional(json, "device_os", DeviceOs);
  WriteOptional(json, "network", Network);
  WriteOptional(json, "device_high_level", DeviceHighLevel);
  for (const auto& [name, argument] : CustomArguments) {
    json.Key(std::string(ArgumentPrefix) + name);
    std::visit([&json](const auto& value) { WriteValue(json, value); }, argument);
  }
}

void EventActionTriggered::Read(const JsonValue& json) {
  TextDate(json, "timestamp", Timestamp);
  Optional(json, "platform_account_id", PlatformAccountId);
  Optional(json, "event", Event);
  Optional(json, "source", Source, RewardSourceFactory);
  if (const auto reward = json.Find("reward")) CollectedReward = Reward::Create(*reward);
}

}  // namespace Veltro
