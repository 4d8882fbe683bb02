#pragma once

#include <initializer_list>

#include "contracts/registry/Reading.h"

namespace Veltro::Facebook {

class Parser {
 public:
  // What lies below these names, one inside the other. Where one is missing, or nothing is behind the last,
  // it is the type's own empty value.
  template <class T>
  static T ValueAtPath(const JsonValue& document, std::initializer_list<std::string_view> path) {
    T result{};
    std::optional<JsonValue> value = path.size() > 0 ? document : JsonValue();
    for (const std::string_view name : path) {
      value = value->Find(name);
      if (!value) return result;
    }
    if (!value->IsNull()) ReadValue(*value, result);
    return result;
  }
};

}  // namespace Veltro::Facebook
