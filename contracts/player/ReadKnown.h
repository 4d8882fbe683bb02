#pragma once

#include "base/Format.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

// One word that this version doesn't know must not make the whole answer unreadable.
template <class Enumeration, class Converter>
void ReadKnown(const JsonValue& json, std::string_view key, std::optional<Enumeration>& field,
               const Converter& converter, std::string_view kind) {
  Text name;
  NonNull(json, key, name);
  if (!name) return;
  try {
    field = converter.FromString(name);
  } catch (const Exception&) {
    DataContracts::Logger::Warn.Raise("Profile", Format("Unknown {0} [{1}]", kind, name));
  }
}

// For fields that always have a value.
template <class Enumeration, class Converter>
Enumeration KnownOr(Enumeration otherwise, const JsonValue& json, std::string_view key,
                    const Converter& converter, std::string_view kind) {
  std::optional<Enumeration> known;
  ReadKnown(json, key, known, converter, kind);
  return known.value_or(otherwise);
}

template <class Country, class Converter>
void ReadCountry(const JsonValue& json, std::string_view key, std::optional<Country>& field,
                 const Converter& converter) {
  ReadKnown(json, key, field, converter, "country");
}

}  // namespace Veltro
