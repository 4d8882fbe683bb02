#pragma once

#include <map>
#include <memory>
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
    if (!corner.Value) {
      const auto value = std::make_shared<T>();
      Stored::Read(*corner.Json, *value);
      corner.Value = value;
      corner.ToText = [](const void* kept) {
        JsonWriter json;
        if (kept) {
          Stored::Write(json, *static_cast<const T*>(kept));
        } else {
          Stored::Write(json, T());
        }
        return std::move(json).Text();
      };
    }
    return *static_cast<T*>(corner.Value.get());
  }

  void Write(JsonWriter& json) const;
  void Read(const KeptJson& document, const JsonValue& json);

 private:
  struct Corner {
    KeptJson Json;  // as it was stored
    std::shared_ptr<void> Value;
    std::string (*ToText)(const void* kept) = nullptr;  // of the defaults, if there is no value
  };
  std::map<std::string, Corner, std::less<>> corners_;
};

}  // namespace Veltro
