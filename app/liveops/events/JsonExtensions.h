#pragma once

#include "contracts/registry/Reading.h"

// These read what the live-operations server pushes and its page says. A member that is missing or no good
// leaves a line in the log and gives its type's empty value.
namespace Veltro {

void LogUnusable(std::string_view key, std::string_view type);

std::int32_t ParseValueToIntByKey(const JsonValue& json, std::string_view key);
Text ParseValueToStringByKey(const JsonValue& json, std::string_view key);
DateTime ParseValueToDateTimeByKey(const JsonValue& json, std::string_view key);  // UTC

template <class T>
Ref<const T> ParseValueToObjectByKey(const JsonValue& json, std::string_view key) {
  try {
    const auto value = json.Find(key);
    if (value && value->IsObject()) return ToObject<T>(*value);
  } catch (const std::exception&) {
  }
  LogUnusable(key, "object");
  return nullptr;
}

}  // namespace Veltro
