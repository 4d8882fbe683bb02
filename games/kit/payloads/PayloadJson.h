#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

// The parameters of a call that takes one value.
template <class T>
std::string ToJSon(T value) {
  return JsonWriter().BeginArray().Value(value).EndArray().Text();
}

// Whether a game says yes. Where there is no answer, it doesn't.
bool FromJSonToBool(const Text& answer);

// A member, or something else where it can't be read.
template <class T>
T ReadOr(const JsonValue& json, std::string_view key, T otherwise) {
  try {
    ReadValue(json[key], otherwise);
  } catch (const JsonException&) {
  }
  return otherwise;
}

// All items of an array, or something else where one of them can't be read.
template <class T>
List<T> ReadListOr(const JsonValue& json, List<T> otherwise) {
  if (!json.IsArray()) return otherwise;
  std::vector<T> items;
  try {
    for (const JsonValue item : json.EachItem()) ReadValue(item, items.emplace_back());
  } catch (const JsonException&) {
    return otherwise;
  }
  return MakeList(std::move(items));
}

}  // namespace Veltro
