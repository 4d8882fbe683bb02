#pragma once

#include <any>
#include <map>
#include <string>

#include "base/TypeName.h"
#include "sandbox/services/world/Stored.h"

namespace Veltro {

// What each feature keeps: one described struct with defaults, stored under its name. Structs that nobody
// asks for stay as they were stored.
class Corners {
 public:
  template <class T>
  T& Keep() {
    Corner& corner = corners_[TypeName<T>()];
    if (!corner.Value.has_value()) {
      T value;
      Stored::Read(*corner.Json, value);
      corner.Value = std::move(value);
      corner.ToText = [](const std::any& kept) {
        JsonWriter json;
        Stored::Write(json, kept.has_value() ? std::any_cast<const T&>(kept) : T());
        return std::move(json).Text();
      };
    }
    return std::any_cast<T&>(corner.Value);
  }

  void Write(JsonWriter& json) const;
  void Read(const KeptJson& document, const JsonValue& json);

 private:
  struct Corner {
    KeptJson Json;  // as it was stored
    std::any Value;
    std::string (*ToText)(const std::any& kept) = nullptr;  // of the defaults, if there is no value
  };
  std::map<std::string, Corner, std::less<>> corners_;
};

}  // namespace Veltro
