/*
 * Turns values into JSON and back by walking the public members that a struct describes. Lists and
 * tables have overloads of their own, and the general templates take structs and single values.
 * They call each other for what is nested, so a new struct needs only its description. Members'
 * names are the keys, so a renamed member no longer finds what was stored under its old name.
 */
#pragma once

#include <boost/describe.hpp>
#include <boost/mp11.hpp>
#include <concepts>
#include <map>
#include <string>
#include <vector>

#include "base/Json.h"
#include "base/TypeName.h"

// Values of the world as JSON: numbers, flags, texts, lists, tables and described structs of these. Members
// that a text lacks keep their defaults.
namespace Veltro::Stored {

template <class T, class Visit>
void EachMember(Visit&& visit) {
  using Members = boost::describe::describe_members<T, boost::describe::mod_public>;
  boost::mp11::mp_for_each<Members>([&](auto member) { visit(member.name, member.pointer); });
}

// Has to be declared before the overloads for lists and tables, whose items may be structs.
template <class T>
void Write(JsonWriter& json, const T& value);

template <class T>
void Write(JsonWriter& json, const std::vector<T>& list) {
  json.BeginArray();
  for (const T& item : list) Write(json, item);
  json.EndArray();
}

template <class T>
void Write(JsonWriter& json, const std::map<std::string, T>& table) {
  json.BeginObject();
  for (const auto& [key, item] : table) Write(json.Key(key), item);
  json.EndObject();
}

template <class T>
void Write(JsonWriter& json, const T& value) {
  if constexpr (boost::describe::has_describe_members<T>::value) {
    json.BeginObject();
    EachMember<T>([&](const char* name, auto pointer) { Write(json.Key(name), value.*pointer); });
    json.EndObject();
  } else {
    json.Value(value);
  }
}

template <class T>
void Read(const JsonValue& json, T& value);

template <class T>
void Read(const JsonValue& json, std::vector<T>& list) {
  // What the text has replaces the list, defaults included, and isn't appended to it.
  list.clear();
  for (const JsonValue item : json.EachItem()) Read(item, list.emplace_back());
}

template <class T>
void Read(const JsonValue& json, std::map<std::string, T>& table) {
  table.clear();
  for (const auto& [key, item] : json.EachMember()) Read(item, table[std::string(key)]);
}

template <class T>
void Read(const JsonValue& json, T& value) {
  if constexpr (boost::describe::has_describe_members<T>::value) {
    // Null passes as an object does, while a list or a number throws.
    if (!json.IsObject() && !json.IsNull()) throw JsonException(TypeName<T>() + " has to be an object");
    EachMember<T>([&](const char* name, auto pointer) {
      if (const auto member = json.Find(name)) Read(*member, value.*pointer);
    });
  } else if constexpr (std::same_as<T, bool>) {
    value = json.AsBool();
  } else if constexpr (std::integral<T>) {
    value = static_cast<T>(sizeof(T) < sizeof(std::int64_t) ? json.AsInt() : json.AsLong());
  } else if constexpr (std::floating_point<T>) {
    value = static_cast<T>(json.AsDouble());
  } else {
    value = json.AsString();
  }
}

}  // namespace Veltro::Stored
