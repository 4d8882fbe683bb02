#pragma once

#include "base/Format.h"
#include "contracts/registry/Registry.h"

namespace Veltro {

// One that isn't in the list must not make the whole answer unreadable.
template <class Country, class Converter>
void ReadCountry(const JsonValue& json, std::string_view key, std::optional<Country>& field,
                 const Converter& converter) {
  Text name;
  NonNull(json, key, name);
  if (!name) return;
  try {
    field = converter.FromString(name);
  } catch (const Exception&) {
    DataContracts::Logger::Warn.Raise("Profile", Format("Unknown country [{0}]", name));
  }
}

}  // namespace Veltro
