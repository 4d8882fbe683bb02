#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

// A record that is also written.
struct WritableRecord : IJsonReadable {
  virtual void Write(JsonWriter& json) const = 0;  // its members, into an open object
  std::string ToJson() const;
  std::string ToString() const { return ToJson(); }
};

// Left out when the field is empty or 0.
template <class T>
void WriteOptional(JsonWriter& json, std::string_view key, const T& field) {
  if (!field) return;
  json.Key(key);
  if constexpr (requires { field->Write(json); }) {
    json.BeginObject();
    field->Write(json);
    json.EndObject();
  } else if constexpr (requires { *field; }) {
    json.Value(*field);
  } else {
    json.Value(field);
  }
}
template <class T>
void WriteOptional(JsonWriter& json, std::string_view key, const List<Ref<T>>& records) {
  if (!records) return;
  json.Key(key).BeginArray();
  for (const auto& record : *records) {
    json.BeginObject();
    record->Write(json);
    json.EndObject();
  }
  json.EndArray();
}
// An enumeration, by its texts.
template <class Enumeration, class Converter>
void WriteOptional(JsonWriter& json, std::string_view key, const std::optional<Enumeration>& field,
                   const Converter& converter) {
  if (field) json.Key(key).Value(converter.ToString(*field));
}

[[noreturn]] void ThrowUnsupportedText(const Text& text);
[[noreturn]] void ThrowUnsupportedValue(std::int64_t value);

// The texts of an enumeration that has no member for the unknown: what isn't in the table is refused.
template <class Enumeration, std::size_t Count>
class Converter {
 public:
  constexpr explicit Converter(const WireNames<Enumeration, Count>& names) : names_(names) {}

  Enumeration FromString(const Text& text) const {
    const auto value = text ? names_.Find(*text) : std::nullopt;
    if (!value) ThrowUnsupportedText(text);
    return *value;
  }
  std::string_view ToString(Enumeration value) const {
    const std::string_view text = names_.Text(value);
    if (text.empty()) ThrowUnsupportedValue(static_cast<std::int64_t>(value));
    return text;
  }

 private:
  WireNames<Enumeration, Count> names_;
};

template <class T, class Enumeration, std::size_t Count>
void ReadValue(const JsonValue& json, T& field, const Converter<Enumeration, Count>& converter) {
  field = converter.FromString(json.AsText());
}

}  // namespace Veltro
