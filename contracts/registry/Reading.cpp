/*
 * Holds the reading rules that need no template: flags, the lookup of members, dates and lengths
 * of time.
 */
#include "contracts/registry/Reading.h"

#include <cmath>

#include "base/Clock.h"
#include "base/Format.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

void Flag(const JsonValue& json, std::string_view key, bool& field) {
  const auto value = json.Find(key);
  field = value && value->AsBool();
}

std::optional<JsonValue> FindMember(const JsonValue& json, std::string_view key, Absent absent) {
  // Comes first, so Fails overrides the other rules: a null member is then handed on even with
  // AlsoNull.
  if (Has(absent, Absent::Fails)) return json[key];
  const auto value = json.Find(key);
  const bool counts = value && !(Has(absent, Absent::AlsoNull) && value->IsNull()) &&
                      !(Has(absent, Absent::AlsoNoArray) && !value->IsArray());
  return counts ? value : std::nullopt;
}

DateTime ToDateTime(const JsonValue& json) {
  const Text text = json.AsText();
  bool isUtc = false;
  if (const auto date = text ? DateTime::Parse(*text, &isUtc) : std::nullopt) {
    // A text that doesn't say it is UTC is converted by the current clock.
    return isUtc ? *date : Clock::Current().ToUtc(*date);
  }
  // A bad date only warns, so it doesn't cost the whole answer.
  DataContracts::Logger::Warn.Raise("Json", Format("Failed to parse: {0}", json.Compact()));
  return {};
}

TimeSpan ToTimeSpan(double seconds) {
  constexpr double longest = TimeSpan::FromTicks(INT64_MAX).TotalSeconds();
  // Written as a negation so that NaN, which fails every comparison, is thrown out too.
  if (!(std::abs(seconds) < longest)) throw JsonException("A length of time is out of range");
  return TimeSpan::FromSeconds(seconds);
}

}  // namespace Veltro
