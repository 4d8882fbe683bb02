#pragma once

#include <boost/describe.hpp>
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <vector>

#include "base/Format.h"
#include "base/Json.h"
#include "base/Tracked.h"
#include "base/TypeName.h"

namespace Veltro {

// What a field may need beyond its own value while it is read or copied. Rooms below derive from it to find
// objects and assets.
class FieldContext {
 public:
  virtual ~FieldContext() = default;
  // Something is wrong with the data, but the rest of it can still be used.
  virtual void Warn(const std::string& message) = 0;

  // Works on one part of the data. An exception becomes a warning that starts with the steps to that part,
  // and the rest goes on.
  template <class Work>
  void At(std::initializer_list<std::string_view> step, const Work& work) {
    const std::size_t outer = place_.size();
    for (const std::string_view text : step) place_ += text;
    try {
      work();
    } catch (const std::exception& exception) {
      Warn(place_ + ": " + exception.what());
    }
    place_.resize(outer);
  }
  template <class Work>
  void AtEachItem(JsonValue list, const Work& work) {
    if (!list.IsArray()) throw JsonException("a list is written as an array");
    std::size_t index = 0;
    for (const JsonValue item : list.EachItem()) {
      At({"[", std::to_string(index++), "]"}, [&] { work(item); });
    }
  }
  const std::string& Place() const { return place_; }

 private:
  std::string place_;
};

struct ClassInfo;

// Everything that designers' data can do with a value whose type only it knows; there is one for each type of
// field. A type of its own brings ReadField, and where needed CopyField and ToText, beside its definition:
//
//   void ReadField(Vector2& value, Veltro::JsonValue json, Veltro::FieldContext& context);
//   void CopyField(Handle<T>& to, const Handle<T>& from, Veltro::FieldContext& context);
//
// A reference that may be found by its name, where the data leave it out, brings ReferTo too:
//
//   bool ReferTo(Handle<T>& reference, Veltro::Tracked& target);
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

  // What it is, where it is more than a plain value; else none.
  virtual const ClassInfo* Record() const = 0;       // of a described record
  virtual const FieldType* Item() const = 0;         // of a list
  virtual const std::type_info* Target() const = 0;  // of a reference: the class that it leads to

  virtual void Add(void* list, void* item) const = 0;  // moves the item to the end
  // Lets the reference lead to the target, if that fits.
  virtual bool Refer(void* reference, Tracked& target) const = 0;
};

// Keys that no field bears are wrong, unless they are listed as structure.
void ReadRecord(const ClassInfo& info, void* record, JsonValue json, FieldContext& context,
                std::initializer_list<std::string_view> structure = {});
void CopyRecord(const ClassInfo& info, void* to, const void* from, FieldContext& context);

template <class Class>
const ClassInfo& InfoOf();

template <class T>
void ReadField(std::vector<T>& value, JsonValue json, FieldContext& context) {
  std::vector<T> items;
  if (!json.IsNull()) {
    items.reserve(json.Size());
    context.AtEachItem(json, [&](JsonValue item) {
      T one{};
      FieldType::Of<T>().Read(&one, item, context);
      items.push_back(std::move(one));
    });
  }
  value = std::move(items);
}

template <class T>
constexpr bool IsList = false;
template <class T>
constexpr bool IsList<std::vector<T>> = true;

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
    if constexpr (std::is_default_constructible_v<T>) {
      // A plain function as its end spares each type a family of classes.
      return {static_cast<void*>(new T{}), +[](void* value) { delete static_cast<T*>(value); }};
    }
    return nullptr;
  }

  void Read(void* field, JsonValue json, FieldContext& context) const override {
    T& value = *static_cast<T*>(field);
    if constexpr (HasOwnRead) {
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

  const ClassInfo* Record() const override {
    if constexpr (IsRecord && !HasOwnRead) return &InfoOf<T>();
    return nullptr;
  }

  const FieldType* Item() const override {
    if constexpr (IsList<T>) return &FieldType::Of<typename T::value_type>();
    return nullptr;
  }

  const std::type_info* Target() const override {
    if constexpr (HasOwnRead && requires { typename T::element_type; })
      return &typeid(typename T::element_type);
    return nullptr;
  }

  void Add([[maybe_unused]] void* list, [[maybe_unused]] void* item) const override {
    if constexpr (IsList<T>) {
      static_cast<T*>(list)->push_back(std::move(*static_cast<typename T::value_type*>(item)));
    }
  }

  bool Refer([[maybe_unused]] void* reference, [[maybe_unused]] Tracked& target) const override {
    if constexpr (requires(T & value) { ReferTo(value, target); }) {
      return ReferTo(*static_cast<T*>(reference), target);
    }
    return false;
  }

 private:
  static constexpr bool HasOwnRead = requires(T & value, JsonValue json, FieldContext& context) {
    ReadField(value, json, context);
  };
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
