#pragma once

#include "contracts/registry/Registry.h"

namespace Veltro {

// What is wrong with a part that its record can do without costs that part alone, and a warning.

template <class Read>
void Spare(std::string_view part, const Read& read) {
  try {
    read();
  } catch (const std::exception& why) {
    DataContracts::Logger::Warn.Raise(std::string(part), why.what());
  }
}

template <class T, class Interface>
void Spared(const JsonValue& json, std::string_view key, Ref<Interface>& field,
            Absent absent = Absent::Stays) {
  Spare(key, [&] { Nested<T>(json, key, field, absent); });
}

}  // namespace Veltro
