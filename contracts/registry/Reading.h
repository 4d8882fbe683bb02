#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string_view>
#include <type_traits>
#include <vector>

#include "base/Json.h"
#include "base/WireNames.h"

namespace Veltro {

// Every record of the backend: it starts with its defaults and then reads itself. What is wrong throws, and
// so rejects the whole answer that the record is a part of.
class IJsonReadable {
 public:
  virtual ~IJsonReadable() = default;
  virtual void Read(const JsonValue& json) = 0;
};

// The rules by which members become fields. A record's Read is one line for each key, in the order of the
// backend's contract:
//
//   Required(json, "balance", Balance);
//   Nested<Veltro::Corrim>(json, "corrim", Corrim);

// A number, flag, text or optional value with the conversions of JsonValue.
template <class T>
void ReadValue(const JsonValue& json, T& field) {
  if constexpr (std::same_as<T, bool>) {
    field = json.AsBool();
  } else if constexpr (std::same_as<T, std::int32_t>) {
    field = json.AsInt();
  } else if constexpr (std::same_as<T, std::uint32_t>) {
    field = json.AsUnsigned();
  } else if constexpr (std::same_as<T, std::int64_t>) {
    field = json.AsLong();
  } else if constexpr (std::same_as<T, std::uint64_t>) {
    field = json.AsUnsignedLong();
  } else if constexpr (std::same_as<T, float>) {
    field = json.AsFloat();
  } else if constexpr (std::same_as<T, double>) {
    field = json.AsDouble();
  } else if constexpr (std::same_as<T, Text>) {
    field = json.AsText();
  } else if constexpr (std::same_as<T, std::string>) {
    field = json.AsString();
  } else {
    typename T::value_type value{};  // of an optional
    ReadValue(json, value);
    field = value;
  }
}

// An enumeration, by its texts. Null and unrecognised ones give member 0.
template <class T, class Enumeration, std::size_t Count>
void ReadValue(const JsonValue& json, T& field, const WireNames<Enumeration, Count>& names) {
  field = names.Create(json.AsText());
}

// Set when the member is present; else the field keeps what it has.
template <class T, class... Names>
void Optional(const JsonValue& json, std::string_view key, T& field, const Names&... names) {
  if (const auto value = json.Find(key)) ReadValue(*value, field, names...);
}

// Without the member the read fails.
template <class T, class... Names>
void Required(const JsonValue& json, std::string_view key, T& field, const Names&... names) {
  ReadValue(json[key], field, names...);
}

// Null counts as absent.
template <class T, class... Names>
void NonNull(const JsonValue& json, std::string_view key, T& field, const Names&... names) {
  const auto value = json.Find(key);
  if (value && !value->IsNull()) ReadValue(*value, field, names...);
}

// Set by every read: an absent member is false.
void Flag(const JsonValue& json, std::string_view key, bool& field);

// Seconds since 1970, or a text; both give UTC. A text that is no date gives the smallest one and a warning.
template <class T>
void EpochDate(const JsonValue& json, std::string_view key, T& field) {
  if (const auto value = json.Find(key)) field = value->AsUnixTime();
}
DateTime ToDateTime(const JsonValue& json);
template <class T>
void TextDate(const JsonValue& json, std::string_view key, T& field) {
  if (const auto value = json.Find(key)) field = ToDateTime(*value);
}

// A length that no TimeSpan can hold fails the read.
TimeSpan ToTimeSpan(double seconds);
// In whole seconds; null counts as absent.
template <class T>
void Duration(const JsonValue& json, std::string_view key, T& field) {
  const auto value = json.Find(key);
  if (value && !value->IsNull()) field = ToTimeSpan(static_cast<double>(value->AsLong()));
}

template <class T>
Ref<T> ToObject(const JsonValue& json) {
  const auto record = MakeRef<T>();
  record->Read(json);
  return record;
}

// What happens when a record or list isn't there; can be combined.
enum class Absent : std::uint8_t {
  Stays = 0,       // the field keeps what it has
  Fails = 1,       // the read fails
  Empties = 2,     // a list becomes an empty one
  AlsoNull = 4,    // null counts as absent
  AlsoNoArray = 8  // so does whatever is no array
};
constexpr Absent operator|(Absent a, Absent b) {
  return static_cast<Absent>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool Has(Absent all, Absent one) { return (static_cast<int>(all) & static_cast<int>(one)) != 0; }

// The member that a rule asks for, if there is one.
std::optional<JsonValue> FindMember(const JsonValue& json, std::string_view key, Absent absent);

// A record within the record.
template <class T, class Interface>
void Nested(const JsonValue& json, std::string_view key, Ref<Interface>& field,
            Absent absent = Absent::Stays) {
  if (const auto value = FindMember(json, key, absent)) field = ToObject<T>(*value);
}

// A list of whatever a function makes of each item. No item is left out, null ones neither. An object gives
// the values of its members, and anything else fails.
template <class Item, class Make>
void EachItemBy(const JsonValue& json, std::string_view key, List<Item>& field, Make make,
                Absent absent = Absent::Stays) {
  const auto value = FindMember(json, key, absent);
  if (!value && !Has(absent, Absent::Empties)) return;
  std::vector<Item> items;
  if (value) {
    items.reserve(value->Size());
    for (const JsonValue item : value->EachItem()) items.push_back(std::invoke(make, item));
  }
  field = MakeList(std::move(items));
}
// Without those that the function makes nothing of, be it null or 0.
template <class Item, class Make>
void EachKnownItem(const JsonValue& json, std::string_view key, List<Item>& field, Make make,
                   Absent absent = Absent::Stays) {
  List<Item> all;
  EachItemBy(json, key, all, make, absent);
  if (!all) return;
  std::vector<Item> known(*all);
  std::erase(known, Item{});
  field = MakeList(std::move(known));
}
template <class T, class Interface>
void EachItem(const JsonValue& json, std::string_view key, List<Ref<Interface>>& field,
              Absent absent = Absent::Stays) {
  EachItemBy(json, key, field, &ToObject<T>, absent);
}

// The items of an array that aren't null. Without an array the list is absent.
template <class Item, class Make>
void ItemsBy(const JsonValue& json, std::string_view key, List<Item>& field, Make make) {
  const auto value = json.Find(key);
  field = nullptr;
  if (!value || !value->IsArray()) return;
  std::vector<Item> items;
  items.reserve(value->Size());
  for (const JsonValue item : value->EachItem()) {
    if (!item.IsNull()) items.push_back(make(item));
  }
  field = MakeList(std::move(items));
}
template <class T, class Interface>
void Items(const JsonValue& json, std::string_view key, List<Ref<Interface>>& field) {
  ItemsBy(json, key, field, &ToObject<T>);
}
template <class T>
void Values(const JsonValue& json, std::string_view key, List<T>& field) {
  ItemsBy(json, key, field, [](const JsonValue& item) {
    T value{};
    ReadValue(item, value);
    return value;
  });
}

// Classes that a "type" text chooses between.
//
//   constexpr std::array Kinds{KindOf<IRequirement, WinRequirement>("win"), ...};
template <class Base>
struct Kind {
  std::string_view Text;
  Ref<Base> (*Read)(const JsonValue& json);
};
template <class Base, class T>
constexpr Kind<Base> KindOf(std::string_view text) {
  return {text, [](const JsonValue& json) { return Ref<Base>(ToObject<T>(json)); }};
}
// None when no kind has that text.
template <class Kinds>
auto ReadKind(const Kinds& kinds, const Text& text, const JsonValue& json) -> decltype(kinds[0].Read(json)) {
  for (const auto& kind : kinds) {
    if (text == kind.Text) return kind.Read(json);
  }
  return nullptr;
}

}  // namespace Veltro
