#pragma once

#include <boost/describe.hpp>
#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <vector>

#include "base/Format.h"
#include "base/Json.h"
#include "base/TypeName.h"

namespace Veltro {

// What a field may need beyond its own value while it is read or copied. Rooms below derive from it to find
// objects and assets.
class FieldContext {
 public:
  virtual ~FieldContext() = default;
  // Something is wrong with the data, but the rest of it can still be used.
  virtual void Warn(const std::string& message) = 0;
};

// Everything that designers' data can do with a value whose type only it knows; there is one for each type of
// field. A type of its own brings ReadField, and where needed CopyField and ToText, beside its definition:
//
//   void ReadField(Vector2& value, Veltro::JsonValue json, Veltro::FieldContext& context);
//   void CopyField(Handle<T>& to, const Handle<T>& from, Veltro::FieldContext& context);
class FieldType {
 public:
  template <class T>
  static const FieldType& Of();

  virtual ~FieldType() = default;

  virtual std::type_index Type() const = 0;
  virtual std::shared_ptr<void> Make() const = 0;
  // Throws where the value doesn't fit.
  virtual void Read(void* value, JsonValue json, FieldContext& context) const = 0;
  virtual void Copy(void* to, const void* from, FieldContext& context) const = 0;
  virtual std::string Text(const void* value) const = 0;
};

struct ClassInfo;
void ReadRecord(const ClassInfo& info, void* record, JsonValue json, FieldContext& context);
void CopyRecord(const ClassInfo& info, void* to, const void* from, FieldContext& context);

template <class Class>
const ClassInfo& InfoOf();

template <class T>
void ReadField(std::vector<T>& value, JsonValue json, FieldContext& context) {
  if (!json.IsArray()) throw JsonException("a list is written as an array");
  std::vector<T> items;
  items.reserve(json.Size());
  for (const JsonValue item : json.EachItem()) {
    T one{};
    FieldType::Of<T>().Read(&one, item, context);
    items.push_back(std::move(one));
  }
  value = std::move(items);
}

template <class T>
void CopyField(std::vector<T>& to, const std::vector<T>& from, FieldContext& context) {
  std::vector<T> items(from.size());
  for (std::size_t i = 0; i < from.size(); ++i) FieldType::Of<T>().Copy(&items[i], &from[i], context);
  to = std::move(items);
}

template <class T>
std::string ToText(const std::vector<T>& value) {
  std::string text;
  for (const T& item : value) text += (text.empty() ? "" : ", ") + FieldType::Of<T>().Text(&item);
  return "[" + text + "]";
}

// Numbers, flags, texts, described enumerations and records, and whatever brings a ReadField. No other type
// can be read from data.
template <class T>
class Field final : public FieldType {
 public:
  std::type_index Type() const override { return typeid(T); }

  std::shared_ptr<void> Make() const override {
    if constexpr (std::is_default_constructible_v<T>) return std::make_shared<T>();
    return nullptr;
  }

  void Read(void* field, JsonValue json, FieldContext& context) const override {
    T& value = *static_cast<T*>(field);
    if constexpr (requires { ReadField(value, json, context); }) {
      ReadField(value, json, context);
    } else if constexpr (std::same_as<T, bool>) {
      value = json.AsBool();
    } else if constexpr (std::integral<T>) {
      const std::int64_t number = json.AsLong();
      if (!std::in_range<T>(number)) throw JsonException(Format("{0} is out of range", number));
      value = static_cast<T>(number);
    } else if constexpr (std::floating_point<T>) {
      value = static_cast<T>(json.AsDouble());
    } else if constexpr (std::same_as<T, std::string>) {
      value = json.AsString();
    } else if constexpr (std::same_as<T, Veltro::Text>) {
      value = json.AsText();
    } else if constexpr (IsEnumeration) {
      const std::string name = json.AsString();
      if (!boost::describe::enum_from_string(name.c_str(), value)) {
        throw JsonException(Format("{0} has no member \"{1}\"", TypeName<T>(), name));
      }
    } else if constexpr (IsRecord) {
      ReadRecord(InfoOf<T>(), &value, json, context);
      if constexpr (requires { value.WhenFilled(); }) value.WhenFilled();
    } else {
      throw JsonException(Format("a {0} can't be read from data", TypeName<T>()));
    }
  }

  void Copy(void* toField, const void* fromField, FieldContext& context) const override {
    T& to = *static_cast<T*>(toField);
    const T& from = *static_cast<const T*>(fromField);
    if constexpr (requires { CopyField(to, from, context); }) {
      CopyField(to, from, context);
    } else if constexpr (IsRecord) {
      CopyRecord(InfoOf<T>(), &to, &from, context);
    } else if constexpr (std::is_copy_assignable_v<T>) {
      to = from;
    }
  }

  std::string Text(const void* field) const override {
    const T& value = *static_cast<const T*>(field);
    if constexpr (IsEnumeration) {
      return boost::describe::enum_to_string(value, "");
    } else if constexpr (requires { ToText(value); }) {
      return ToText(value);
    } else {
      return TypeName<T>();
    }
  }

 private:
  static constexpr bool IsRecord = std::is_class_v<T> && boost::describe::has_describe_members<T>::value;
  static constexpr bool IsEnumeration =
      std::is_enum_v<T> && boost::describe::has_describe_enumerators<T>::value;
};

template <class T>
const FieldType& FieldType::Of() {
  static const Field<T> type;
  return type;
}

}  // namespace Veltro
