/*
 * Reads single members of a JSON object as text, whole numbers or UTC times. The three readers
 * differ only in the function they hand to one shared template. That template looks the member up,
 * takes its text, and turns a missing member, a refused text or a JsonException into a debug line
 * and an empty value.
 */
#include "app/liveops/events/JsonExtensions.h"

#include "base/Clock.h"
#include "core/log/Log.h"

namespace Veltro {
namespace {

// What the function makes of the member's text.
template <class T, class Parse>
T ParseText(const JsonValue& json, std::string_view key, std::string_view type, const Parse& parse) {
  try {
    const auto value = json.Find(key);
    const Text text = value ? value->AsText() : Text();
    // A null text never reaches parse, so the parsers need no check for it.
    if (const std::optional<T> parsed = text ? parse(*text) : std::nullopt) return *parsed;
  } catch (const JsonException&) {
  }
  LogUnusable(key, type);
  // For a number this is 0, which the caller can't tell from a 0 that was sent.
  return {};
}

}  // namespace

void LogUnusable(std::string_view key, std::string_view type) {
  Log::Debug("LiveOps", "Failed to parse {0} to {1}", key, type);
}

std::int32_t ParseValueToIntByKey(const JsonValue& json, std::string_view key) {
  return ParseText<std::int32_t>(json, key, "int", &ParseInteger<std::int32_t>);
}

Text ParseValueToStringByKey(const JsonValue& json, std::string_view key) {
  return ParseText<Text>(json, key, "string",
                         [](const std::string& text) { return std::optional<Text>(text); });
}

DateTime ParseValueToDateTimeByKey(const JsonValue& json, std::string_view key) {
  return ParseText<DateTime>(json, key, "datetime", [](const std::string& text) {
    bool isUtc = false;
    const auto time = DateTime::Parse(text, &isUtc);
    // Only a time that isn't marked as UTC is converted, so a marked one isn't shifted a second
    // time.
    return time && !isUtc ? Clock::Current().ToUtc(*time) : time;
  });
}

}  // namespace Veltro
